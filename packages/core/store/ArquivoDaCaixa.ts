import { depurar } from '#/base/depurar';
import { iguais } from '#/base/igualdade';
import { juntar } from '#/base/juntar';
import type { Arquivos } from '#/platform/arquivos.tipos';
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
  /** It may be somebody's unsent expense: a copy of it is kept before it leaves the file. */
  #abandonados: Trecho[] = [];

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
    return (await this.arquivos.ler(this.nomes.dados)) ?? new Uint8Array();
  }

  /** Adds all of the parts or none, and tells where they begin. */
  async anexar(partes: Iterable<Uint8Array>): Promise<number> {
    await this.#acertarFim();
    const inicio = this.#fim;
    let fim = inicio;
    try {
      for (const parte of partes) {
        await this.arquivos.anexar(this.nomes.dados, parte);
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

  /** Makes this the whole content: afterwards there is the old one or the new one. */
  async substituir(bytes: Uint8Array): Promise<void> {
    await this.#separarAbandonados();
    // This works on a full disk too.
    if (bytes.length) await this.arquivos.gravar(this.nomes.dados, bytes);
    else await this.arquivos.apagar(this.nomes.dados);
    this.#fim = bytes.length;
    this.#cortar = false;
  }

  /** These parts are no longer the box's, nor is what lies behind `fim`. They leave the file when it is next written anew. */
  abandonar(trechos: readonly Trecho[], fim = this.#fim): void {
    this.#abandonados.push(...trechos);
    this.#cortar ||= fim < this.#fim;
    this.#fim = fim;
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
    if (!this.#abandonados.length) return;
    const bytes = await this.ler();
    await this.#guardarCopia(juntar(this.#abandonados.map((trecho) => bytes.subarray(...trecho))));
    this.#abandonados = [];
  }

  /** Under a name of its own, once: on a full disk the same may come again with each start. */
  async #guardarCopia(copia: Uint8Array): Promise<void> {
    for (let numero = 1; ; numero++) {
      const nome = `${this.nomes.dados}.danificado${numero}`;
      const guardada = await this.arquivos.ler(nome);
      if (iguais(guardada, copia)) return;
      if (!guardada) return this.arquivos.gravar(nome, copia);
    }
  }
}
