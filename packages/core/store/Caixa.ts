import { depurar } from '#/base/depurar';
import { Fila } from '#/base/Fila';
import { AppException, GeneralException } from '#/base/falhas';
import { juntar } from '#/base/juntar';
import { inteiroDe } from '#/base/modelo';
import type { ArquivoDaCaixa } from './ArquivoDaCaixa';
import type { Cifra } from './Cifra';
import { Decodificador } from './Decodificador';
import { Escritor } from './Escritor';
import { ConteudoInvalidoException } from './Leitor';
import {
  type Chave,
  chaveQueCabe,
  escreverQuadros,
  lerQuadros,
  type QuadrosLidos,
  type Trecho,
} from './quadros';
import type { TabelaDeTipos } from './TabelaDeTipos';

/** As far as one can tell, the box was written under another key than the device has now. Its file stays as it is. */
class ChaveErradaException extends AppException {
  override name = 'ChaveErradaException';
}

interface Entrada {
  /** Nothing as long as nobody has asked for it. */
  valor: unknown;
  /** What the file has, until then. */
  bytes?: Uint8Array | undefined;
  /** Where its frame lies in the file. */
  quadro: Trecho;
}

/** What a box asks of its store. */
export interface DonoDaCaixa {
  readonly boxCipher: () => Promise<Cifra>;
  /** Whether this key has written anything that is still there. */
  readonly confirmarChave: (cifra: Cifra) => Promise<boolean>;
  /** Is told what was damaged, or can't be read. */
  readonly relatar: (erro: AppException) => void;
}

/** Replaced and deleted values take room in the file until it is written anew. */
const boxCompactionStrategy = (inuteis: number): boolean => inuteis > 50;

/** One open box. Its operations run one after the other, and each leaves the box as it was when it fails. */
export class Caixa<T> {
  readonly #escritor: Escritor;
  readonly #entradas = new Map<Chave, Entrada>();
  /** The keys, as long as none comes or goes. */
  #emOrdem: Chave[] | undefined;
  #inuteis = 0;
  #maiorNumero = -1;
  readonly #fila = new Fila();
  #fechada = false;

  constructor(
    private readonly arquivo: ArquivoDaCaixa,
    private readonly tipos: TabelaDeTipos,
    /** Nothing for a box that isn't encrypted. */
    private cifra: Cifra | undefined,
    private readonly dono: DonoDaCaixa,
  ) {
    this.#escritor = new Escritor(tipos);
  }

  abrir(): Promise<void> {
    return this.#naVez(async () => {
      const bytes = await this.arquivo.abrir();
      const { cifra } = this;
      let lidos = lerQuadros(bytes, cifra?.conferencia);
      if (lidos.alheios) {
        // Another version of the app may have decided otherwise about encrypting this box.
        const outra = cifra ? undefined : await this.dono.boxCipher();
        const comOutra = lerQuadros(bytes, outra?.conferencia);
        if (!comOutra.alheios) {
          lidos = comOutra;
          this.cifra = outra;
        } else if (cifra && !(await this.dono.confirmarChave(cifra))) {
          throw new ChaveErradaException('A chave não é a desta caixa');
        }
      }
      await this.#receber(bytes, lidos);
      if (cifra !== this.cifra) await this.#converter(cifra);
    });
  }

  ler(dada: Chave): Promise<T | undefined> {
    return this.#naVez(async () => {
      const chave = chaveQueCabe(dada);
      const entrada = this.#entradas.get(chave);
      if (entrada) await this.#decodificar([[chave, entrada]], true);
      return this.#entradas.get(chave)?.valor as T | undefined;
    });
  }

  lerTudo(): Promise<T[]> {
    return this.#naVez(async () => {
      await this.#decodificar(this.#entradas);
      this.#emOrdem ??= [...this.#entradas.keys()].sort(compararChaves);
      return this.#emOrdem.map((chave) => this.#entradas.get(chave)?.valor as T);
    });
  }

  /** Keeps all or none. A value without a key gets the next number. */
  gravar(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    return this.#naVez(async () => {
      const valores = this.#comChaves(pares);
      const tamanhos: number[] = [];
      const inicio = await this.arquivo.anexar(
        escreverQuadros(valores, this.#escritor, this.cifra, tamanhos),
      );
      this.#porTodos(valores, inicio, tamanhos);
      this.#compactarSePreciso();
    });
  }

  /** Makes these the whole content, in one step. */
  substituir(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    return this.#naVez(() => this.#substituir(this.#comChaves(pares)));
  }

  excluir(dada: Chave): Promise<void> {
    return this.#naVez(async () => {
      const chave = chaveQueCabe(dada);
      if (!this.#entradas.has(chave)) return;
      await this.arquivo.anexar(escreverQuadros([[chave, undefined]], this.#escritor, this.cifra));
      this.#tirar(chave);
      this.#compactarSePreciso();
    });
  }

  /** Once everything before is done. */
  fechar(): Promise<void> {
    return this.#naVez(() => {
      this.#fechada = true;
    });
  }

  async #receber(bytes: Uint8Array, { quadros, danos, consertados, fim }: QuadrosLidos): Promise<void> {
    for (const { chave, valor, inicio, fim } of quadros) {
      const quadro = [inicio, fim] as const;
      if (valor) this.#por(chave, { valor: undefined, bytes: bytes.subarray(...valor), quadro });
      else this.#tirar(chave);
    }
    this.arquivo.abandonar(danos, fim);
    if (danos.length || consertados) {
      depurar('Recovering corrupted box.');
      const perdidos = danos.map(([de, ate]) => `${de} a ${ate}`).join(', ') || 'nenhum';
      const motivo = `Bytes danificados: ${perdidos}, de ${bytes.length}; quadros consertados: ${consertados}`;
      this.dono.relatar(new ConteudoInvalidoException(motivo));
      await this.#compactarSePuder(bytes);
    }
  }

  async #converter(cifra: Cifra | undefined): Promise<void> {
    await this.#decodificar(this.#entradas, true);
    const valores = new Map([...this.#entradas].map(([chave, { valor }]) => [chave, valor as T]));
    const antes = this.cifra;
    this.cifra = cifra;
    try {
      await this.#substituir(valores);
    } catch (erro) {
      // On a full disk it stays as it was, and the next start tries again.
      this.cifra = antes;
      depurar(`A caixa não pôde ser convertida: ${erro}`);
    }
  }

  async #substituir(valores: ReadonlyMap<Chave, T>): Promise<void> {
    const tamanhos: number[] = [];
    const quadros = escreverQuadros(valores, this.#escritor, this.cifra, tamanhos, Number.POSITIVE_INFINITY);
    const [bytes = new Uint8Array()] = quadros;
    await this.arquivo.substituir(bytes);
    this.#entradas.clear();
    this.#emOrdem = undefined;
    this.#porTodos(valores, 0, tamanhos);
    this.#inuteis = 0;
  }

  #naVez<R>(operacao: () => R | Promise<R>): Promise<R> {
    return this.#fila.naVez(() => {
      if (this.#fechada) throw new GeneralException('Box has already been closed.');
      return operacao();
    });
  }

  #comChaves(pares: readonly (readonly [Chave | undefined, T])[]): Map<Chave, T> {
    const valores = new Map<Chave, T>();
    let maior = this.#maiorNumero;
    for (const [dada, valor] of pares) {
      const chave = chaveQueCabe(dada ?? maior + 1);
      if (typeof chave === 'number') maior = Math.max(maior, chave);
      valores.set(chave, valor);
    }
    return valores;
  }

  /** What was just written, one frame behind the other. */
  #porTodos(valores: ReadonlyMap<Chave, T>, inicio: number, tamanhos: readonly number[]): void {
    let de = inicio;
    let i = 0;
    for (const [chave, valor] of valores) {
      const ate = de + (tamanhos[i++] ?? 0);
      this.#por(chave, { valor, quadro: [de, ate] });
      de = ate;
    }
  }

  #por(chave: Chave, entrada: Entrada): void {
    if (this.#entradas.has(chave)) this.#inuteis++;
    else {
      this.#emOrdem = undefined;
      if (typeof chave === 'number' && chave > this.#maiorNumero) this.#maiorNumero = chave;
    }
    this.#entradas.set(chave, entrada);
  }

  #tirar(chave: Chave): void {
    if (!this.#entradas.delete(chave)) return;
    this.#inuteis++;
    this.#emOrdem = undefined;
  }

  /** Reads the values that nobody has asked for yet: of large ones the beginning, unless they are wanted whole. */
  async #decodificar(entradas: Iterable<readonly [Chave, Entrada]>, inteiros = false): Promise<void> {
    const decodificador = new Decodificador(this.tipos, this.cifra);
    const invalidas: Chave[] = [];
    let motivo: AppException | undefined;
    for (const [chave, entrada] of entradas) {
      const { bytes } = entrada;
      try {
        if (bytes) entrada.valor = decodificador.comeco(bytes, (ler) => this.#resto(chave, ler));
        if (inteiros) entrada.valor = inteiroDe(entrada.valor);
        entrada.bytes = undefined;
      } catch (erro) {
        if (!(erro instanceof AppException)) throw erro;
        motivo = erro;
        invalidas.push(chave);
      }
    }
    if (motivo) await this.#separar(invalidas, motivo);
  }

  /** All of a record that somebody holds the beginning of. */
  #resto(chave: Chave, ler: () => unknown): unknown {
    try {
      return ler();
    } catch (erro) {
      // Makes no sense: asked for it, the box finds out too.
      this.ler(chave).catch((erro) => depurar(`O registro não pôde ser separado: ${erro}`));
      throw erro;
    }
  }

  /** What can't be read leaves the box, which goes on with the rest. A copy of it is kept beside the file. */
  async #separar(invalidas: readonly Chave[], motivo: AppException): Promise<void> {
    for (const chave of invalidas) {
      const entrada = this.#entradas.get(chave);
      if (entrada) this.arquivo.abandonar([entrada.quadro]);
      this.#tirar(chave);
    }
    this.dono.relatar(motivo);
    await this.#compactarSePuder();
  }

  /** Nobody waits for it but the operations that follow. */
  #compactarSePreciso(): void {
    if (!boxCompactionStrategy(this.#inuteis)) return;
    this.#naVez(async () => {
      if (boxCompactionStrategy(this.#inuteis)) await this.#compactarSePuder();
    }).catch((erro) => depurar(`A caixa não foi compactada: ${erro}`));
  }

  /** It needs room. On a full disk the box is read and written all the same. */
  async #compactarSePuder(bytes?: Uint8Array): Promise<void> {
    try {
      await this.#compactar(bytes ?? (await this.arquivo.ler()));
    } catch (erro) {
      depurar(`A caixa não pôde ser compactada: ${erro}`);
    }
  }

  /** Copies the frames that count, as they are. */
  async #compactar(bytes: Uint8Array): Promise<void> {
    const vivas = [...this.#entradas.values()].sort((a, b) => a.quadro[0] - b.quadro[0]);
    if (vivas.some(({ quadro: [, fim] }) => fim > bytes.length)) {
      throw new GeneralException('Could not compact box: Unexpected EOF.');
    }
    await this.arquivo.substituir(juntar(vivas.map(({ quadro }) => bytes.subarray(...quadro))));
    let inicio = 0;
    for (const entrada of vivas) {
      const [de, ate] = entrada.quadro;
      entrada.quadro = [inicio, inicio + ate - de];
      inicio += ate - de;
    }
    this.#inuteis = 0;
  }
}

/** Numbers come first, then texts. */
function compararChaves(a: Chave, b: Chave): number {
  if (typeof a !== typeof b) return typeof a === 'number' ? -1 : 1;
  return a < b ? -1 : 1;
}
