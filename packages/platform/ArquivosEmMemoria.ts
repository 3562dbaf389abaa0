import { GeneralException } from '#/base/falhas';
import type { Arquivos } from './arquivos.tipos';
import { Travas } from './Travas';

/** A folder for tests, gone with them. */
export class ArquivosEmMemoria implements Arquivos {
  readonly #arquivos = new Map<string, Uint8Array>();
  readonly #travas = new Travas();

  async ler(nome: string) {
    return this.#arquivos.get(nome)?.slice();
  }

  async tamanho(nome: string) {
    return this.#arquivos.get(nome)?.length;
  }

  async gravar(nome: string, bytes: Uint8Array) {
    this.#arquivos.set(nome, bytes.slice());
  }

  async anexar(nome: string, bytes: Uint8Array) {
    const antes = this.#arquivos.get(nome) ?? new Uint8Array();
    const juntos = new Uint8Array(antes.length + bytes.length);
    juntos.set(antes);
    juntos.set(bytes, antes.length);
    this.#arquivos.set(nome, juntos);
  }

  async cortar(nome: string, tamanho: number) {
    const bytes = this.#arquivos.get(nome);
    if (bytes) this.#arquivos.set(nome, bytes.slice(0, tamanho));
  }

  async renomear(de: string, para: string) {
    const bytes = this.#arquivos.get(de);
    if (!bytes) throw new GeneralException(`Não há o arquivo ${de}`);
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
