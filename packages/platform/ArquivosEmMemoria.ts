/*
 * Keeps each file as one byte array in a map under its name. Changes put another array in the map
 * instead of altering the old one, so a reading that is already open goes on showing the content
 * it was opened with.
 */
import { GeneralException } from '#/base/falhas';
import { juntar } from '#/base/juntar';
import type { Arquivos } from './arquivos.tipos';
import { partesDe } from './partesDe';
import { Travas } from './Travas';

/** A folder in memory, for tests. */
export class ArquivosEmMemoria implements Arquivos {
  readonly #arquivos = new Map<string, Uint8Array>();
  readonly #travas = new Travas();

  /** The whole file, for tests that look into it. */
  async ler(nome: string) {
    return this.#arquivos.get(nome)?.slice();
  }

  async abrir(nome: string) {
    const bytes = this.#arquivos.get(nome);
    // Without `bytes`: whoever opens a file may change those, and here they are the file itself.
    return bytes && { tamanho: bytes.length, ler: (inicio: number, fim: number) => bytes.slice(inicio, fim) };
  }

  async tamanho(nome: string) {
    return this.#arquivos.get(nome)?.length;
  }

  async gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>) {
    // Each part is copied as it is drawn, so the caller may reuse its buffer for the next one.
    this.#arquivos.set(nome, juntar(Array.from(partesDe(conteudo), (parte) => parte.slice())));
  }

  async anexar(nome: string, bytes: Uint8Array) {
    this.#arquivos.set(nome, juntar([this.#arquivos.get(nome) ?? new Uint8Array(), bytes]));
  }

  async cortar(nome: string, tamanho: number) {
    const bytes = this.#arquivos.get(nome);
    // A missing file is ignored, and a size beyond the end keeps everything.
    if (bytes) this.#arquivos.set(nome, bytes.slice(0, tamanho));
  }

  async renomear(de: string, para: string) {
    const bytes = this.#arquivos.get(de);
    if (!bytes) throw new GeneralException(`Não há o arquivo ${de}`);
    // Deleting comes before setting: the other way round, renaming a file to its own name would
    // lose it.
    this.#arquivos.delete(de);
    this.#arquivos.set(para, bytes);
  }

  async apagar(nome: string) {
    this.#arquivos.delete(nome);
  }

  async listar() {
    return [...this.#arquivos.keys()];
  }

  async uri(nome: string) {
    return `memoria:${nome}`;
  }

  async travar(nome: string) {
    return this.#travas.tomar(nome);
  }
}
