import { serAbaUnica } from './abaUnica';
import type { Arquivos, Soltar } from './arquivos.tipos';
import { BancoDoNavegador, resposta } from './BancoDoNavegador';
import { naBorda } from './borda';
import { conferirNome } from './conferirNome';
import { type Bytes, leituraDosPedacos, tamanhoDe } from './leituraDosPedacos';
import { partesDe } from './partesDe';
import { Travas } from './Travas';

/** Appended pieces with more bytes than this are stored as blobs, which the browser only reads when they are used. */
const LONGO = 1 << 20;
/** The same limit for files that are written as a whole. It is higher because blobs are slower to read. */
const GRANDE = 8 << 20;

/** The bytes that one write has added to a file. The browser numbers the pieces, which gives their order. */
interface Pedaco {
  readonly nome: string;
  readonly bytes: Bytes;
}

/**
 * A folder in the browser's own storage. A file is stored as the pieces that were written to it, so an append only adds
 * a piece, whatever the file's size. An empty file has one piece without bytes.
 */
class ArquivosDoNavegador implements Arquivos {
  readonly #banco: BancoDoNavegador;
  readonly #uris = new Map<string, Promise<string>>();

  constructor(private readonly pasta: string) {
    this.#banco = new BancoDoNavegador(`arquivos-${pasta}`, 'nome');
  }

  async abrir(nome: string) {
    const pedacos = await this.pedacos(nome);
    return pedacos.length ? leituraDosPedacos(pedacos.map(({ bytes }) => bytes)) : undefined;
  }

  async tamanho(nome: string) {
    const pedacos = await this.pedacos(nome);
    return pedacos.length ? pedacos.reduce((total, { bytes }) => total + tamanhoDe(bytes), 0) : undefined;
  }

  async gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>) {
    const bytes = await naBorda(async () => {
      const todo = new Blob(Array.from(partesDe(conteudo), (parte) => new Blob([copia(parte)])));
      return todo.size > GRANDE ? todo : new Uint8Array(await todo.arrayBuffer());
    });
    await this.mudar([nome], async (valores) => {
      await apagarPedacos(valores, nome);
      valores.add({ nome, bytes } satisfies Pedaco);
    });
  }

  anexar(nome: string, bytes: Uint8Array) {
    return this.mudar([nome], (valores) => {
      const novos = copia(bytes);
      valores.add({ nome, bytes: novos.length > LONGO ? new Blob([novos]) : novos } satisfies Pedaco);
    });
  }

  cortar(nome: string, tamanho: number) {
    return this.mudar([nome], async (valores) => {
      const [chaves, pedacos] = await Promise.all([chavesDe(valores, nome), pedacosDe(valores, nome)]);
      let inicio = 0;
      chaves.forEach((chave, i) => {
        const bytes = pedacos[i]?.bytes ?? new Uint8Array();
        const fica = Math.max(0, tamanho - inicio);
        inicio += tamanhoDe(bytes);
        if (fica >= tamanhoDe(bytes)) return;
        if (fica || i === 0) valores.put({ nome, bytes: bytes.slice(0, fica) } satisfies Pedaco, chave);
        else valores.delete(chave);
      });
    });
  }

  renomear(de: string, para: string) {
    return this.mudar([de, para], async (valores) => {
      const pedacos = await pedacosDe(valores, de);
      if (!pedacos.length) throw new Error(`Não há o arquivo ${de}`);
      await apagarPedacos(valores, para);
      await apagarPedacos(valores, de);
      for (const { bytes } of pedacos) valores.add({ nome: para, bytes } satisfies Pedaco);
    });
  }

  apagar(nome: string) {
    return this.mudar([nome], (valores) => apagarPedacos(valores, nome));
  }

  listar() {
    return naBorda(() =>
      this.#banco.transacao('readonly', async (valores) => {
        const nomes: string[] = [];
        const pedido = valores.index('nome').openKeyCursor(null, 'nextunique');
        for (let cursor = await resposta(pedido); cursor; cursor = await resposta(pedido)) {
          nomes.push(cursor.key as string);
          cursor.continue();
        }
        return nomes;
      }),
    );
  }

  uri(nome: string) {
    const uri = this.#uris.get(nome) ?? this.criarUri(nome);
    this.#uris.set(nome, uri);
    return uri;
  }

  travar(nome: string) {
    const recurso = `${this.pasta}/${nome}`;
    return naBorda(async () => {
      if (navigator.locks) return travarEntreAbas(recurso);
      return (await serAbaUnica()) ? travasDaPagina.tomar(recurso) : undefined;
    });
  }

  private pedacos(nome: string): Promise<Pedaco[]> {
    return naBorda(() => this.#banco.transacao('readonly', (valores) => pedacosDe(valores, nome)));
  }

  private mudar(nomes: readonly string[], mudanca: (valores: IDBObjectStore) => void | Promise<void>) {
    return naBorda(async () => {
      nomes.forEach(conferirNome);
      await this.#banco.transacao('readwrite', mudanca);
      for (const nome of nomes) this.esquecerUri(nome);
    });
  }

  private async criarUri(nome: string): Promise<string> {
    try {
      const pedacos = await this.pedacos(nome);
      return URL.createObjectURL(new Blob(pedacos.map(({ bytes }) => bytes)));
    } catch (erro) {
      this.#uris.delete(nome);
      throw erro;
    }
  }

  private esquecerUri(nome: string): void {
    this.#uris.get(nome)?.then(URL.revokeObjectURL, () => {});
    this.#uris.delete(nome);
  }
}

/** Copies these bytes: if they were a part of a larger buffer, the browser would store the whole buffer. */
const copia = (bytes: Uint8Array) => new Uint8Array(bytes);

const pedacosDe = (valores: IDBObjectStore, nome: string): Promise<Pedaco[]> =>
  resposta(valores.index('nome').getAll(nome));

const chavesDe = (valores: IDBObjectStore, nome: string): Promise<IDBValidKey[]> =>
  resposta(valores.index('nome').getAllKeys(nome));

async function apagarPedacos(valores: IDBObjectStore, nome: string): Promise<void> {
  for (const chave of await chavesDe(valores, nome)) valores.delete(chave);
}

/** The browser frees the lock when the tab closes or crashes. */
const travarEntreAbas = (recurso: string): Promise<Soltar | undefined> =>
  new Promise((resolver, rejeitar) => {
    const solta = navigator.locks.request(recurso, { ifAvailable: true }, (trava) => {
      if (!trava) return resolver(undefined);
      return new Promise<void>((soltar) =>
        resolver(() => {
          soltar();
          return solta;
        }),
      );
    });
    solta.catch(rejeitar);
  });

/**
 * Replaces the browser's locks on pages that get none, which are those without TLS, unless they come from this machine.
 * There, one tab holds all locks.
 */
const travasDaPagina = new Travas();

export const documentos: Arquivos = new ArquivosDoNavegador('documentos');
export const temporarios: Arquivos = new ArquivosDoNavegador('temporarios');
