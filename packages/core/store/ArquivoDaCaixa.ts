import { aosPoucos } from '#/base/aosPoucos';
import { depurar } from '#/base/depurar';
import type { Arquivos } from '#/platform/arquivos.tipos';
import { Conteudo, type Trecho } from './Conteudo';

interface NomesDosArquivos {
  readonly dados: string;
  /** A file that earlier versions of the app left if they were killed during a compaction. */
  readonly compactado: string;
}

/** The file of one box. If a write fails, everything before stays. Nothing is ever written behind a damaged part. */
export class ArquivoDaCaixa {
  /** The length of the valid part of the file. */
  #fim = 0;
  /** Whether the file has bytes after that. They are cut off before the next write. */
  #cortar = false;
  /**
   * The parts that can't be read, by their start. They may contain somebody's unsent expense, so they are copied before
   * they are removed from the file.
   */
  readonly #abandonados = new Map<number, Trecho>();

  constructor(
    private readonly arquivos: Arquivos,
    private readonly nomes: NomesDosArquivos,
  ) {}

  get tamanho(): number {
    return this.#fim;
  }

  async abrir(): Promise<Conteudo> {
    await this.acertarCompactacao();
    const conteudo = await this.ler();
    this.#fim = conteudo.tamanho;
    return conteudo;
  }

  /** The present content. It stays readable as long as this object exists, even if the file is changed or deleted. */
  async ler(): Promise<Conteudo> {
    const leitura = await this.arquivos.abrir(this.nomes.dados);
    return leitura ? new Conteudo(leitura) : Conteudo.de(new Uint8Array());
  }

  /** Appends all parts or none. Gives the position of the first. */
  async anexar(partes: Iterable<Uint8Array>): Promise<number> {
    await this.acertarFim();
    const inicio = this.#fim;
    let fim = inicio;
    try {
      const respirar = aosPoucos();
      for (const parte of partes) {
        if (parte.length) await this.arquivos.anexar(this.nomes.dados, parte);
        else await respirar();
        fim += parte.length;
      }
    } catch (erro) {
      this.#cortar = true;
      await this.acertarFim().catch((erro) => depurar(`${this.nomes.dados} não pôde ser cortado: ${erro}`));
      throw erro;
    }
    this.#fim = fim;
    return inicio;
  }

  /** Replaces the whole content. If the app is killed meanwhile, the file has either the old or the new one. */
  async substituir(partes: Iterable<Uint8Array>): Promise<void> {
    await this.separarAbandonados();
    const { dados } = this.nomes;
    let fim = 0;
    const contadas = function* () {
      for (const parte of partes) {
        fim += parte.length;
        if (parte.length) yield parte;
      }
    };
    await this.arquivos.gravar(dados, contadas());
    this.trocarDeArquivo(fim);
  }

  /** Deletes the whole content. This works even on a full disk. */
  async esvaziar(): Promise<void> {
    await this.separarAbandonados();
    await this.arquivos.apagar(this.nomes.dados);
    this.trocarDeArquivo(0);
  }

  /**
   * Marks parts of the file, and everything after `fim`, as not belonging to the box. They are removed from the file
   * when it is next rewritten.
   */
  abandonar(trechos: readonly Trecho[], fim = this.#fim): void {
    for (const trecho of trechos) this.#abandonados.set(trecho[0], trecho);
    this.#cortar ||= fim < this.#fim;
    this.#fim = fim;
  }

  private trocarDeArquivo(fim: number): void {
    this.#fim = fim;
    this.#cortar = false;
  }

  /** Deals with a compaction that was interrupted. Its file is either the only copy, or unfinished. */
  private async acertarCompactacao(): Promise<void> {
    const { dados, compactado } = this.nomes;
    if ((await this.arquivos.tamanho(compactado)) === undefined) return;
    if ((await this.arquivos.tamanho(dados)) === undefined) {
      depurar('Restoring compacted file.');
      await this.arquivos.renomear(compactado, dados);
    } else await this.arquivos.apagar(compactado);
  }

  private async acertarFim(): Promise<void> {
    if (!this.#cortar) return;
    await this.separarAbandonados();
    await this.arquivos.cortar(this.nomes.dados, this.#fim);
    this.#cortar = false;
  }

  private async separarAbandonados(): Promise<void> {
    if (!this.#abandonados.size) return;
    await this.guardarCopia(await this.ler(), [...this.#abandonados.values()]);
    this.#abandonados.clear();
  }

  /**
   * Copies damaged parts to a file of their own. An equal copy isn't made again: on a full disk, the same damage
   * may be found at each start.
   */
  private async guardarCopia(conteudo: Conteudo, trechos: readonly Trecho[]): Promise<void> {
    const tamanho = trechos.reduce((total, [inicio, fim]) => total + fim - inicio, 0);
    const soma = trechos.reduce((soma, [inicio, fim]) => conteudo.soma(inicio, fim, soma), 0);
    for (let numero = 1; ; numero++) {
      const nome = `${this.nomes.dados}.danificado${numero}`;
      const copia = await this.arquivos.abrir(nome);
      if (!copia) return this.arquivos.gravar(nome, conteudo.copiar(trechos));
      if (copia.tamanho === tamanho && new Conteudo(copia).soma(0, tamanho, 0) === soma) return;
    }
  }
}
