import { GeneralException } from '#/base/falhas';
import { juntar } from '#/base/juntar';
import type { Arquivos } from './arquivos.tipos';
import { partesDe } from './partesDe';
import { Travas } from './Travas';

/** A folder in memory, for tests. */
export class ArquivosEmMemoria implements Arquivos {
  readonly #arquivos = new Map<string, { bytes: Uint8Array }>();
  readonly #travas = new Travas();

  async ler(nome: string) {
    return this.#arquivos.get(nome)?.bytes.slice();
  }

  async abrir(nome: string) {
    const arquivo = this.#arquivos.get(nome);
    return arquivo && { ler: (inicio: number, fim: number) => arquivo.bytes.slice(inicio, fim) };
  }

  async tamanho(nome: string) {
    return this.#arquivos.get(nome)?.bytes.length;
  }

  async gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>) {
    this.#arquivos.set(nome, { bytes: juntar(Array.from(partesDe(conteudo), (parte) => parte.slice())) });
  }

  async anexar(nome: string, bytes: Uint8Array) {
    const arquivo = this.#arquivos.get(nome) ?? { bytes: new Uint8Array() };
    arquivo.bytes = juntar([arquivo.bytes, bytes]);
    this.#arquivos.set(nome, arquivo);
  }

  async cortar(nome: string, tamanho: number) {
    const arquivo = this.#arquivos.get(nome);
    if (arquivo) this.#arquivos.set(nome, { bytes: arquivo.bytes.slice(0, tamanho) });
  }

  async renomear(de: string, para: string) {
    const arquivo = this.#arquivos.get(de);
    if (!arquivo) throw new GeneralException(`Não há o arquivo ${de}`);
    this.#arquivos.delete(de);
    this.#arquivos.set(para, arquivo);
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
