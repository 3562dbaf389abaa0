import { aosPoucos, depoisDoInicio } from '#/base/aosPoucos';
import { depurar } from '#/base/depurar';
import { Fila } from '#/base/Fila';
import { AppException, GeneralException } from '#/base/falhas';
import { inteiroDe } from '#/base/modelo';
import type { ArquivoDaCaixa } from './ArquivoDaCaixa';
import type { Cifra } from './Cifra';
import { type Conteudo, PARTE, type Trecho } from './Conteudo';
import { Decodificador, QuadroDanificadoException } from './Decodificador';
import { Escritor } from './Escritor';
import { ConteudoInvalidoException } from './Leitor';
import { lerQuadros } from './lerQuadros';
import { type Chave, chaveQueCabe, escreverQuadros, type Quadro, quadroEm } from './quadros';
import type { TabelaDeTipos } from './TabelaDeTipos';

/** The box seems to be encrypted with another key than that of the device. Its file stays unchanged. */
class ChaveErradaException extends AppException {
  override name = 'ChaveErradaException';
}

interface Entrada {
  /** The decoded value; undefined until it is first read. */
  valor: unknown;
  lida: boolean;
  quadro: Quadro;
}
type Falha = readonly [Quadro, AppException];

/** What a box needs of its store. */
interface DonoDaCaixa {
  readonly boxCipher: () => Promise<Cifra>;
  /** Whether another box can be read with this key, so that the key is right. */
  readonly confirmarChave: (cifra: Cifra) => Promise<boolean>;
  /** Called when something was damaged or can't be read. */
  readonly relatar: (erro: AppException) => void;
  /** The most bytes that the box may have. If there are more, the oldest values are deleted. */
  readonly limite: number | undefined;
}

/** A larger file takes seconds to copy. */
const GRANDE = 16 << 20;
/** So many obsolete bytes don't matter. */
const POUCOS = 1 << 20;

/**
 * Decides when to rewrite the file without its replaced and deleted values. Rewriting takes longer the larger the file
 * is, so a large file must have more of them.
 */
const boxCompactionStrategy = (inuteis: number, bytesInuteis: number, bytesVivos: number): boolean =>
  (inuteis > 50 && bytesVivos <= POUCOS) || bytesInuteis > Math.max(POUCOS, bytesVivos / 2);

/** An open box. Its operations run one after the other. If one fails, the box is as before. */
export class Caixa<T> {
  readonly #escritor: Escritor;
  readonly #entradas = new Map<Chave, Entrada>();
  /** The keys in their order, until one is added or removed. */
  #emOrdem: Chave[] | undefined;
  #inuteis = 0;
  #bytesVivos = 0;
  /** How many obsolete bytes the file had when there was no room to rewrite it. */
  #semEspaco = 0;
  #maiorNumero = -1;
  readonly #fila = new Fila();
  #fechada = false;

  constructor(
    private readonly arquivo: ArquivoDaCaixa,
    private readonly tipos: TabelaDeTipos,
    /** Undefined for boxes that aren't encrypted. */
    private cifra: Cifra | undefined,
    private readonly dono: DonoDaCaixa,
  ) {
    this.#escritor = new Escritor(tipos);
  }

  abrir(): Promise<void> {
    return this.naVez(async () => this.indexar(await this.arquivo.abrir()));
  }

  ler(dada: Chave): Promise<T | undefined> {
    return this.naVez(async () => {
      const chave = chaveQueCabe(dada);
      if (this.#entradas.has(chave)) await this.decodificar(() => [chave], true);
      return this.#entradas.get(chave)?.valor as T | undefined;
    });
  }

  /** The values with these keys, as far as there are any. */
  lerAlguns(dadas: readonly Chave[]): Promise<T[]> {
    return this.naVez(async () => {
      const presentes = () => dadas.map(chaveQueCabe).filter((chave) => this.#entradas.has(chave));
      await this.decodificar(presentes);
      return presentes().map((chave) => this.#entradas.get(chave)?.valor as T);
    });
  }

  lerTudo(): Promise<T[]> {
    return this.naVez(async () => {
      await this.decodificar(() => this.#entradas.keys());
      this.#emOrdem ??= [...this.#entradas.keys()].sort(compararChaves);
      return this.#emOrdem.map((chave) => this.#entradas.get(chave)?.valor as T);
    });
  }

  /** Stores all values or none. A value without a key gets the next number. */
  gravar(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    return this.naVez(async () => {
      const valores = this.comChaves(pares);
      const tamanhos: number[] = [];
      const inicio = await this.arquivo.anexar(
        escreverQuadros(valores, this.#escritor, this.cifra, tamanhos),
      );
      this.porTodos(valores, inicio, tamanhos);
      await this.aliviar(valores.keys());
      this.compactarSePreciso();
    });
  }

  /** Replaces the whole content in one step. */
  substituir(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    return this.naVez(() => this.gravarTudo(this.comChaves(pares)));
  }

  excluir(dada: Chave): Promise<void> {
    return this.naVez(async () => {
      const chave = chaveQueCabe(dada);
      if (!this.#entradas.has(chave)) return;
      await this.arquivo.anexar(escreverQuadros([[chave, undefined]], this.#escritor, this.cifra));
      this.tirar(chave);
      this.compactarSePreciso();
    });
  }

  /** Closes the box after all earlier operations. */
  fechar(): Promise<void> {
    return this.naVez(() => {
      this.#fechada = true;
    });
  }

  /** Finds out which values the file contains. If one turned out to be damaged, it checks all of it (`tudo`). */
  private async indexar(conteudo: Conteudo, tudo = false): Promise<void> {
    const antes = this.cifra;
    let lidos = lerQuadros(conteudo, antes?.conferencia, tudo);
    if (lidos.alheios) {
      // Another version of the app may have encrypted this box, or not, other than this one does.
      const outra = antes ? undefined : await this.dono.boxCipher();
      const comOutra = lerQuadros(conteudo, outra?.conferencia, tudo);
      if (comOutra.quadros.length) {
        lidos = comOutra;
        this.cifra = outra;
      } else if (antes && !(await this.dono.confirmarChave(antes))) {
        throw new ChaveErradaException('A chave não é a desta caixa');
      }
    }
    const { quadros, danos } = lidos;
    this.esquecer();
    for (const quadro of quadros) {
      if (quadro.valor[0] === quadro.valor[1]) this.tirar(quadro.chave);
      else this.por({ valor: undefined, lida: false, quadro });
    }
    this.arquivo.abandonar(danos, quadros.at(-1)?.fim ?? 0);
    if (danos.length) await this.tirarDanos(danos, conteudo.tamanho);
    if (antes !== this.cifra) await this.converter(antes);
  }

  private async tirarDanos(danos: readonly Trecho[], tamanho: number): Promise<void> {
    depurar('Recovering corrupted box.');
    const onde = danos.map(([de, ate]) => `${de} a ${ate}`).join(', ');
    this.dono.relatar(new ConteudoInvalidoException(`Bytes danificados: ${onde}, de ${tamanho}`));
    // Don't let people wait at the start until hundreds of photos are copied.
    if (tamanho <= GRANDE) await this.compactarSePuder();
    else this.compactarDepois(depoisDoInicio());
  }

  private async converter(cifra: Cifra | undefined): Promise<void> {
    await this.decodificar(() => this.#entradas.keys(), true);
    const valores = new Map([...this.#entradas].map(([chave, { valor }]) => [chave, valor as T]));
    const antes = this.cifra;
    this.cifra = cifra;
    try {
      await this.gravarTudo(valores);
    } catch (erro) {
      // If the disk is full, the box stays as it was, and the next start tries again.
      this.cifra = antes;
      depurar(`A caixa não pôde ser convertida: ${erro}`);
    }
  }

  private async gravarTudo(valores: ReadonlyMap<Chave, T>): Promise<void> {
    const tamanhos: number[] = [];
    if (valores.size) {
      await this.arquivo.substituir(escreverQuadros(valores, this.#escritor, this.cifra, tamanhos));
    } else await this.arquivo.esvaziar();
    this.esquecer();
    this.porTodos(valores, 0, tamanhos);
    await this.aliviar(valores.keys());
  }

  private naVez<R>(operacao: () => R | Promise<R>): Promise<R> {
    return this.#fila.naVez(() => {
      if (this.#fechada) throw new GeneralException('Box has already been closed.');
      return operacao();
    });
  }

  private comChaves(pares: readonly (readonly [Chave | undefined, T])[]): Map<Chave, T> {
    const valores = new Map<Chave, T>();
    let maior = this.#maiorNumero;
    for (const [dada, valor] of pares) {
      const chave = chaveQueCabe(dada ?? maior + 1);
      if (typeof chave === 'number') maior = Math.max(maior, chave);
      valores.set(chave, valor);
    }
    return valores;
  }

  /** Frees memory and disk space after a write. If that fails, the new values are stored all the same. */
  private async aliviar(escritas: Iterable<Chave>): Promise<void> {
    try {
      await this.deixarNoDisco(escritas);
      await this.deixarAsMaisVelhas();
    } catch (erro) {
      depurar(`A caixa ocupa mais do que precisa: ${erro}`);
    }
  }

  /** If the box is larger than its limit, deletes the oldest values. The last one always stays. */
  private async deixarAsMaisVelhas(): Promise<void> {
    const { limite = Number.POSITIVE_INFINITY } = this.dono;
    let sobram = this.#bytesVivos - limite;
    if (sobram <= 0) return;
    const velhas: Chave[] = [];
    for (const { chave, inicio, fim } of this.vivos().slice(0, -1)) {
      if (sobram <= 0) break;
      velhas.push(chave);
      sobram -= fim - inicio;
    }
    const saidas = velhas.map((chave) => [chave, undefined] as const);
    await this.arquivo.anexar(escreverQuadros(saidas, this.#escritor, this.cifra));
    for (const chave of velhas) this.tirar(chave);
  }

  /** The frames of the present values in the order of the file, so the oldest come first. */
  private vivos(): Quadro[] {
    return [...this.#entradas.values()].map(({ quadro }) => quadro).sort((a, b) => a.inicio - b.inicio);
  }

  /** Registers values that were just written, one frame after the other. */
  private porTodos(valores: ReadonlyMap<Chave, T>, inicio: number, tamanhos: readonly number[]): void {
    let de = inicio;
    let i = 0;
    for (const [chave, valor] of valores) {
      const fim = de + (tamanhos[i++] ?? 0);
      this.por({
        valor,
        lida: true,
        quadro: { chave, inicio: de, fim, valor: [0, 0], desde: 0, conferido: true },
      });
      de = fim;
    }
  }

  /** Releases photos from the memory once they are written. They are read from the disk when they are needed. */
  private async deixarNoDisco(chaves: Iterable<Chave>): Promise<void> {
    if (this.cifra) return;
    const longas = [...chaves].flatMap((chave) => {
      const entrada = this.#entradas.get(chave);
      return entrada && entrada.quadro.fim - entrada.quadro.inicio > PARTE ? entrada : [];
    });
    const conteudo = longas.length ? await this.arquivo.ler() : undefined;
    if (!conteudo) return;
    const decodificador = this.decodificador();
    for (const entrada of longas) {
      // The end includes the witness, which follows the frame.
      const { chave, inicio, fim } = entrada.quadro;
      const quadro = quadroEm(conteudo, inicio);
      if (quadro?.chave !== chave) continue;
      entrada.quadro = Object.assign(quadro, { fim, conferido: true });
      decodificador.deixarNoDisco(entrada.valor, quadro);
    }
    lerDe(conteudo, this.vivos());
    conteudo.soltar();
  }

  private esquecer(): void {
    this.#entradas.clear();
    this.#emOrdem = undefined;
    this.#inuteis = 0;
    this.#bytesVivos = 0;
  }

  private por(entrada: Entrada): void {
    const { chave, inicio, fim } = entrada.quadro;
    if (!this.deixar(chave)) {
      this.#emOrdem = undefined;
      if (typeof chave === 'number' && chave > this.#maiorNumero) this.#maiorNumero = chave;
    }
    this.#entradas.set(chave, entrada);
    this.#bytesVivos += fim - inicio;
  }

  private tirar(chave: Chave): void {
    if (!this.deixar(chave)) return;
    this.#entradas.delete(chave);
    this.#emOrdem = undefined;
  }

  /** Counts the frame that the file has for this key as obsolete. */
  private deixar(chave: Chave): boolean {
    const quadro = this.#entradas.get(chave)?.quadro;
    if (!quadro) return false;
    this.#inuteis++;
    this.#bytesVivos -= quadro.fim - quadro.inicio;
    return true;
  }

  /** Decodes values that nobody has used yet. Of large ones, only the beginning, unless `inteiros`. */
  private async decodificar(chaves: () => Iterable<Chave>, inteiros = false): Promise<void> {
    const decodificador = this.decodificador();
    const falhas: Falha[] = [];
    const respirar = aosPoucos();
    for (const chave of chaves()) {
      // Other operations wait for this one, so nobody changes the box meanwhile.
      const pausa = respirar();
      if (pausa) await pausa;
      const entrada = this.#entradas.get(chave);
      if (!entrada) continue;
      try {
        if (!entrada.lida) {
          entrada.valor = decodificador.ler(entrada.quadro, inteiros);
          entrada.lida = true;
        }
        if (!inteiros) continue;
        decodificador.conferir(entrada.quadro);
        entrada.valor = inteiroDe(entrada.valor);
      } catch (erro) {
        if (!(erro instanceof AppException)) throw erro;
        falhas.push([entrada.quadro, erro]);
      }
    }
    if (await this.separar(falhas)) await this.decodificar(chaves, inteiros);
  }

  private decodificador(): Decodificador {
    return new Decodificador(this.tipos, this.cifra, (...falha) => {
      this.naVez(() => this.separar([falha])).catch((erro) => depurar(`Não pôde ser separado: ${erro}`));
    });
  }

  /**
   * Takes unreadable values out of the box, and keeps a copy of them beside the file. A damaged value may also have a
   * wrong length or key, so the file is searched again. In that case this gives true.
   */
  private async separar(falhas: readonly Falha[]): Promise<boolean> {
    const atuais = falhas.filter(([quadro]) => this.#entradas.get(quadro.chave)?.quadro === quadro);
    if (atuais.some(([, erro]) => erro instanceof QuadroDanificadoException)) {
      await this.indexar(await this.arquivo.ler(), true);
      return true;
    }
    for (const [{ chave, inicio, fim }] of atuais) {
      this.arquivo.abandonar([[inicio, fim]]);
      this.tirar(chave);
    }
    for (const [, erro] of atuais.slice(0, 1)) this.dono.relatar(erro);
    if (atuais.length) await this.compactarSePuder();
    return false;
  }

  /** Rewrites the file if that is worth it, after the present operation. */
  private compactarSePreciso(): void {
    const valeAPena = () =>
      boxCompactionStrategy(this.#inuteis, this.bytesInuteis - this.#semEspaco, this.#bytesVivos);
    if (valeAPena()) this.compactarDepois(Promise.resolve(), valeAPena);
  }

  private get bytesInuteis(): number {
    return this.arquivo.tamanho - this.#bytesVivos;
  }

  private compactarDepois(espera: Promise<void>, valeAPena = () => true): void {
    espera
      .then(() => this.naVez(() => (valeAPena() ? this.compactarSePuder() : undefined)))
      .catch((erro) => depurar(`A caixa não foi compactada: ${erro}`));
  }

  /** Rewriting needs room. If there is none, the box can still be read and written. */
  private async compactarSePuder(): Promise<void> {
    try {
      await this.compactar();
      this.#semEspaco = 0;
    } catch (erro) {
      this.#semEspaco = this.bytesInuteis;
      depurar(`A caixa não pôde ser compactada: ${erro}`);
    }
  }

  /** Rewrites the file with only the frames of present values, which are copied unchanged. */
  private async compactar(): Promise<void> {
    const vivas = this.vivos();
    const conteudo = await this.arquivo.ler();
    if (vivas.some(({ fim }) => fim > conteudo.tamanho)) {
      throw new GeneralException('Could not compact box: Unexpected EOF.');
    }
    if (vivas.length) {
      await this.arquivo.substituir(conteudo.copiar(vivas.map(({ inicio, fim }) => [inicio, fim])));
    } else await this.arquivo.esvaziar();
    let inicio = 0;
    for (const quadro of vivas) {
      const fim = inicio + quadro.fim - quadro.inicio;
      Object.assign(quadro, { inicio, fim });
      inicio = fim;
    }
    this.#inuteis = 0;
    if (vivas.some((quadro) => quadro.conteudo)) lerDe(await this.arquivo.ler(), vivas);
  }
}

/** Lets all values that are still on the disk share the present file, so that the former one needs no room there. */
function lerDe(conteudo: Conteudo, quadros: readonly Quadro[]): void {
  for (const quadro of quadros) {
    if (quadro.conteudo) Object.assign(quadro, { conteudo, desde: quadro.inicio });
  }
}

/** Sorts keys: numbers before texts. */
function compararChaves(a: Chave, b: Chave): number {
  if (typeof a !== typeof b) return typeof a === 'number' ? -1 : 1;
  return a < b ? -1 : 1;
}
