import { depurar } from '#/base/depurar';
import type { Arquivos } from '#/platform/arquivos.tipos';

interface NomesDosArquivos {
  readonly dados: string;
  /** Left by earlier versions of the app that were killed while they compacted. */
  readonly compactado: string;
}

/** One box's file. Whatever fails, what was written before stays, and nothing is written behind a damage. */
export class ArquivoDaCaixa {
  /** How far the file is whole. */
  #fim = 0;
  /** What lies behind that is cut off before anything else is written. */
  #cortar = false;
  /** It may be somebody's unsent expense: a copy of it is kept. */
  #danificado: Uint8Array | undefined;

  constructor(
    private readonly arquivos: Arquivos,
    private readonly nomes: NomesDosArquivos,
  ) {}

  async abrir(): Promise<Uint8Array> {
    await this.#acertarCompactacao();
    const bytes = (await this.arquivos.ler(this.nomes.dados)) ?? new Uint8Array();
    this.#fim = bytes.length;
    return bytes;
  }

  async ler(): Promise<Uint8Array> {
    const bytes = await this.arquivos.ler(this.nomes.dados);
    return bytes?.subarray(0, this.#fim) ?? new Uint8Array();
  }

  /** Adds all of the parts or none. */
  async anexar(partes: Iterable<Uint8Array>): Promise<void> {
    await this.#acertarFim();
    let fim = this.#fim;
    try {
      for (const parte of partes) {
        await this.arquivos.anexar(this.nomes.dados, parte);
        fim += parte.length;
      }
    } catch (erro) {
      this.#cortar = true;
      await this.#acertarFimSePuder();
      throw erro;
    }
    this.#fim = fim;
  }

  /** Makes this the whole content: afterwards there is the old one or the new one. */
  async substituir(bytes: Uint8Array): Promise<void> {
    await this.#separarDanificado();
    await this.arquivos.gravar(this.nomes.dados, bytes);
    this.#fim = bytes.length;
    this.#cortar = false;
  }

  /** The file is whole only up to here. */
  async abandonarDesde(fim: number, danificado: Uint8Array): Promise<void> {
    this.#fim = fim;
    this.#cortar = true;
    this.#danificado = danificado;
    await this.#acertarFimSePuder();
  }

  /** Keeps a copy under a name of its own. */
  async separar(bytes: Uint8Array): Promise<void> {
    const nomes = new Set(await this.arquivos.listar());
    let numero = 1;
    while (nomes.has(nomeDoSeparado(this.nomes.dados, numero))) numero++;
    await this.arquivos.gravar(nomeDoSeparado(this.nomes.dados, numero), bytes);
  }

  /** What a killed compaction left: the only copy, or a half-made one. */
  async #acertarCompactacao(): Promise<void> {
    const { dados, compactado } = this.nomes;
    if ((await this.arquivos.tamanho(compactado)) === undefined) return;
    if ((await this.arquivos.tamanho(dados)) === undefined) {
      depurar('Restoring compacted file.');
      await this.arquivos.renomear(compactado, dados);
    } else await this.arquivos.apagar(compactado);
  }

  async #acertarFim(): Promise<void> {
    await this.#separarDanificado();
    if (!this.#cortar) return;
    await this.arquivos.cortar(this.nomes.dados, this.#fim);
    this.#cortar = false;
  }

  /** Both copying and cutting need room. On a full disk the box is read all the same; the next write tries again. */
  async #acertarFimSePuder(): Promise<void> {
    try {
      await this.#acertarFim();
    } catch (erro) {
      depurar(`${this.nomes.dados} ainda não pôde ser cortado: ${erro}`);
    }
  }

  async #separarDanificado(): Promise<void> {
    if (!this.#danificado) return;
    await this.separar(this.#danificado);
    this.#danificado = undefined;
  }
}

const nomeDoSeparado = (dados: string, numero: number): string => `${dados}.danificado${numero}`;
