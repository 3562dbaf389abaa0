/*
 * Keeps named files in one folder of the disk through Node's synchronous calls. Reading, writing
 * and deleting go through `com`, which checks the name and turns it into a path. Appending leaves
 * one descriptor open per path in a shared map, so whatever moves or deletes a file closes its
 * descriptor first.
 */
import {
  appendFileSync,
  closeSync,
  existsSync,
  fstatSync,
  mkdirSync,
  openSync,
  readdirSync,
  readSync,
  renameSync,
  rmSync,
  statSync,
  truncateSync,
} from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Arquivos, Leitura } from './arquivos.tipos';
import { naBorda } from './borda';
import { conferirNome } from './conferirNome';
import { lugarPara } from './lugarPara';
import { partesDe } from './partesDe';
import { Travas } from './Travas';

/**
 * Holds just the descriptor's number, not the reading itself, which could otherwise never be
 * collected.
 */
const ESQUECIDAS = new FinalizationRegistry(closeSync);

/**
 * A folder of the machine, for tests, benchmarks and tools. Files that are written to stay open. Its locks
 * hold within one run, as on phones.
 */
export class ArquivosDoNode implements Arquivos {
  readonly #travas = new Travas();
  readonly #abertos = new Map<string, number>();

  constructor(private readonly pasta: string) {
    mkdirSync(pasta, { recursive: true });
  }

  abrir(nome: string) {
    return this.com(nome, (caminho): Leitura | undefined => {
      if (!existsSync(caminho)) return undefined;
      const aberto = openSync(caminho, 'r');
      const leitura = {
        tamanho: fstatSync(aberto).size,
        ler(inicio: number, fim: number, usados?: Uint8Array) {
          const bytes = lugarPara(fim - inicio, usados);
          // Near the end of the file fewer bytes may arrive than were asked for, so the result is
          // cut to what was read.
          return bytes.subarray(0, readSync(aberto, bytes, 0, bytes.length, inicio));
        },
      };
      ESQUECIDAS.register(leitura, aberto);
      return leitura;
    });
  }

  tamanho(nome: string) {
    return this.com(nome, (caminho) => statSync(caminho, { throwIfNoEntry: false })?.size);
  }

  gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>) {
    return this.com(nome, (caminho) => {
      // The content goes to a neighbour ending in `~` first. If a part fails, the file under the
      // real name is still the old one.
      const novo = openSync(`${caminho}~`, 'w');
      try {
        for (const parte of partesDe(conteudo)) appendFileSync(novo, parte);
      } finally {
        closeSync(novo);
      }
      this.mover(`${caminho}~`, caminho);
    });
  }

  anexar(nome: string, bytes: Uint8Array) {
    return this.com(nome, (caminho) => {
      const aberto = this.#abertos.get(caminho) ?? openSync(caminho, 'a');
      this.#abertos.set(caminho, aberto);
      appendFileSync(aberto, bytes);
    });
  }

  cortar(nome: string, tamanho: number) {
    return this.com(nome, (caminho) => {
      // `truncateSync` would lengthen a shorter file with zeros: 3 bytes cut to 5 must stay 3.
      if (existsSync(caminho) && statSync(caminho).size > tamanho) truncateSync(caminho, tamanho);
    });
  }

  renomear(de: string, para: string) {
    return this.com(de, (caminho) => {
      conferirNome(para);
      this.mover(caminho, join(this.pasta, para));
    });
  }

  apagar(nome: string) {
    return this.com(nome, (caminho) => {
      this.fechar(caminho);
      rmSync(caminho, { force: true });
    });
  }

  listar() {
    return naBorda(() => readdirSync(this.pasta));
  }

  uri(nome: string) {
    return this.com(nome, (caminho) => pathToFileURL(caminho).href);
  }

  async travar(nome: string) {
    return this.#travas.tomar(nome);
  }

  private com<T>(nome: string, operacao: (caminho: string) => T): Promise<T> {
    return naBorda(() => {
      conferirNome(nome);
      return operacao(join(this.pasta, nome));
    });
  }

  /**
   * An open descriptor follows its file, not the path. Left in the map, the one for `para` would
   * send later appends to the file that was just replaced.
   */
  private mover(de: string, para: string): void {
    this.fechar(de);
    this.fechar(para);
    renameSync(de, para);
  }

  private fechar(caminho: string): void {
    const aberto = this.#abertos.get(caminho);
    if (aberto !== undefined) closeSync(aberto);
    this.#abertos.delete(caminho);
  }
}
