import { depurar } from '#/base/depurar';
import { AppException, GeneralException } from '#/base/falhas';
import { inteiroDe } from '#/base/modelo';
import type { ArquivoDaCaixa } from './ArquivoDaCaixa';
import type { Cifra } from './Cifra';
import { Decodificador } from './Decodificador';
import { Escritor } from './Escritor';
import { ConteudoInvalidoException } from './Leitor';
import { type Chave, chaveQueCabe, escreverQuadros, lerQuadros, type QuadrosLidos } from './quadros';
import type { TabelaDeTipos } from './TabelaDeTipos';

/** The box was written under another key than the device has now. Its file stays as it is. */
export class ChaveErradaException extends AppException {
  override name = 'ChaveErradaException';
}

interface Entrada {
  /** Nothing as long as nobody has asked for it. */
  valor: unknown;
  /** What the file has, until then. */
  bytes?: Uint8Array | undefined;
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
  #fila: Promise<unknown> = Promise.resolve();
  #fechada = false;

  constructor(
    private readonly arquivo: ArquivoDaCaixa,
    private readonly tipos: TabelaDeTipos,
    /** Nothing for a box that isn't encrypted. */
    private cifra: Cifra | undefined,
    private readonly boxCipher: () => Promise<Cifra>,
    private readonly relatar: (erro: AppException) => void,
  ) {
    this.#escritor = new Escritor(tipos);
  }

  abrir(): Promise<void> {
    return this.#naVez(async () => {
      const bytes = await this.arquivo.abrir();
      const { cifra } = this;
      let lidos = lerQuadros(bytes, cifra?.conferencia);
      if (lidos.fim === 0 && lidos.naoConfere) {
        // Another version of the app may have decided otherwise about encrypting this box.
        this.cifra = cifra ? undefined : await this.boxCipher();
        lidos = lerQuadros(bytes, this.cifra?.conferencia);
        if (cifra && lidos.fim === 0) throw new ChaveErradaException('A chave não é a desta caixa');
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
      await this.arquivo.anexar(escreverQuadros(valores, this.#escritor, this.cifra));
      for (const [chave, valor] of valores) this.#por(chave, { valor });
      this.#compactarSePreciso();
    });
  }

  /** Makes these the whole content, in one step. */
  substituir(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    return this.#naVez(async () => {
      const valores = this.#comChaves(pares);
      await this.#substituir(valores);
      this.#entradas.clear();
      this.#emOrdem = undefined;
      for (const [chave, valor] of valores) this.#por(chave, { valor });
    });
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

  async #receber(bytes: Uint8Array, { quadros, fim }: QuadrosLidos): Promise<void> {
    for (const { chave, valor } of quadros) {
      if (chave === undefined) continue;
      if (valor) this.#por(chave, { valor: undefined, bytes: bytes.subarray(...valor) });
      else this.#tirar(chave);
    }
    if (fim < bytes.length) {
      depurar('Recovering corrupted box.');
      await this.arquivo.abandonarDesde(fim, bytes.slice(fim));
      this.relatar(new ConteudoInvalidoException(`Danificada desde o byte ${fim} de ${bytes.length}`));
    }
    if (quadros.some(({ chave }) => chave === undefined)) {
      const motivo = 'Unsupported key type. Frame might be corrupted.';
      await this.#separar([], new ConteudoInvalidoException(motivo));
    }
  }

  async #converter(cifra: Cifra | undefined): Promise<void> {
    await this.#decodificar(this.#entradas, true);
    this.cifra = cifra;
    const valores = [...this.#entradas].map(([chave, { valor }]) => [chave, valor] as const);
    await this.#substituir(valores);
  }

  async #substituir(valores: Iterable<readonly [Chave, unknown]>): Promise<void> {
    const [bytes] = escreverQuadros(valores, this.#escritor, this.cifra, Number.POSITIVE_INFINITY);
    await this.arquivo.substituir(bytes ?? new Uint8Array());
    this.#inuteis = 0;
  }

  #naVez<R>(operacao: () => R | Promise<R>): Promise<R> {
    const resultado = this.#fila.then(() => {
      if (this.#fechada) throw new GeneralException('Box has already been closed.');
      return operacao();
    });
    this.#fila = resultado.catch(() => {});
    return resultado;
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
        if (bytes)
          entrada.valor = decodificador.comeco(bytes, () => this.#resto(chave, bytes, decodificador));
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
  #resto(chave: Chave, bytes: Uint8Array, decodificador: Decodificador): unknown {
    try {
      return decodificador.valor(bytes);
    } catch (erro) {
      // Makes no sense: asked for it, the box finds out too.
      this.ler(chave).catch((erro) => depurar(`O registro não pôde ser separado: ${erro}`));
      throw erro;
    }
  }

  /** What can't be read leaves the box, which goes on with the rest. The file as it was is kept beside it. */
  async #separar(invalidas: readonly Chave[], motivo: AppException): Promise<void> {
    await this.arquivo.separar(await this.arquivo.ler());
    for (const chave of invalidas) this.#tirar(chave);
    await this.#compactar();
    this.relatar(motivo);
  }

  /** Nobody waits for it but the operations that follow. */
  #compactarSePreciso(): void {
    if (!boxCompactionStrategy(this.#inuteis)) return;
    this.#naVez(async () => {
      if (boxCompactionStrategy(this.#inuteis)) await this.#compactar();
    }).catch((erro) => depurar(`A caixa não pôde ser compactada: ${erro}`));
  }

  /** Copies the frames that count, as they are. */
  async #compactar(): Promise<void> {
    const bytes = await this.arquivo.ler();
    const { quadros, fim } = lerQuadros(bytes, this.cifra?.conferencia);
    if (fim < bytes.length) throw new GeneralException('Could not compact box: Unexpected EOF.');
    const ultimos = new Map(quadros.map((quadro) => [quadro.chave, quadro]));
    const vivos = quadros.filter(
      (quadro) =>
        quadro.chave !== undefined &&
        this.#entradas.has(quadro.chave) &&
        ultimos.get(quadro.chave) === quadro,
    );
    const copia = new Uint8Array(vivos.reduce((total, { inicio, fim }) => total + fim - inicio, 0));
    let onde = 0;
    for (const { inicio, fim } of vivos) {
      copia.set(bytes.subarray(inicio, fim), onde);
      onde += fim - inicio;
    }
    await this.arquivo.substituir(copia);
    this.#inuteis = 0;
  }
}

/** Numbers come first, then texts. */
function compararChaves(a: Chave, b: Chave): number {
  if (typeof a !== typeof b) return typeof a === 'number' ? -1 : 1;
  return a < b ? -1 : 1;
}
