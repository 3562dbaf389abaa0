import { aosPoucos } from '#/base/aosPoucos';
import { depurar } from '#/base/depurar';
import type { Arquivos } from '#/platform/arquivos.tipos';
import { Conteudo } from './Conteudo';
import type { Trecho } from './quadros';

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
  /** It may be somebody's unsent expense: a copy of it is kept before it leaves the file. By where they begin. */
  readonly #abandonados = new Map<number, Trecho>();
  /** What was put right in it: the file itself still has it wrong. */
  #trocados = new Map<number, number>();

  constructor(
    private readonly arquivos: Arquivos,
    private readonly nomes: NomesDosArquivos,
  ) {}

  get tamanho(): number {
    return this.#fim;
  }

  async abrir(): Promise<Conteudo> {
    await this.#acertarCompactacao();
    const conteudo = await this.ler();
    this.#fim = conteudo.tamanho;
    return conteudo;
  }

  /** What it holds now. It can be read as long as somebody has this, whatever becomes of the file. */
  async ler(): Promise<Conteudo> {
    const leitura = await this.arquivos.abrir(this.nomes.dados);
    return leitura ? new Conteudo(leitura, this.#trocados) : Conteudo.de(new Uint8Array());
  }

  /** Adds all of the parts or none, and tells where they begin. */
  async anexar(partes: Iterable<Uint8Array>): Promise<number> {
    await this.#acertarFim();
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
      await this.#acertarFim().catch((erro) => depurar(`${this.nomes.dados} não pôde ser cortado: ${erro}`));
      throw erro;
    }
    this.#fim = fim;
    return inicio;
  }

  /** Makes these the whole content: afterwards there is the old one or the new one. */
  async substituir(partes: Iterable<Uint8Array>): Promise<void> {
    await this.#separarAbandonados();
    const { dados } = this.nomes;
    let fim = 0;
    const contadas = function* () {
      for (const parte of partes) {
        fim += parte.length;
        if (parte.length) yield parte;
      }
    };
    await this.arquivos.gravar(dados, contadas());
    this.#trocarDeArquivo(fim);
  }

  /** This works on a full disk too. */
  async esvaziar(): Promise<void> {
    await this.#separarAbandonados();
    await this.arquivos.apagar(this.nomes.dados);
    this.#trocarDeArquivo(0);
  }

  /** These parts are no longer the box's, nor is what lies behind `fim`. They leave the file when it is next written anew. */
  abandonar(trechos: readonly Trecho[], fim = this.#fim): void {
    for (const trecho of trechos) this.#abandonados.set(trecho[0], trecho);
    this.#cortar ||= fim < this.#fim;
    this.#fim = fim;
  }

  #trocarDeArquivo(fim: number): void {
    this.#fim = fim;
    this.#cortar = false;
    this.#trocados = new Map();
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
    if (!this.#cortar) return;
    await this.#separarAbandonados();
    await this.arquivos.cortar(this.nomes.dados, this.#fim);
    this.#cortar = false;
  }

  async #separarAbandonados(): Promise<void> {
    if (!this.#abandonados.size) return;
    await this.#guardarCopia(await this.ler(), [...this.#abandonados.values()]);
    this.#abandonados.clear();
  }

  /** Under a name of its own, once: on a full disk the same may come again with each start. */
  async #guardarCopia(conteudo: Conteudo, trechos: readonly Trecho[]): Promise<void> {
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
