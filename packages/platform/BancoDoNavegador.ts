const DEPOSITO = 'valores';

/**
 * The answer to a request of IndexedDB. Within a transaction await nothing else: the browser would end the transaction.
 */
export const resposta = <T>(pedido: IDBRequest<T>): Promise<T> =>
  new Promise((resolver, rejeitar) => {
    pedido.onsuccess = () => resolver(pedido.result);
    pedido.onerror = () => rejeitar(pedido.error);
  });

/** One of the browser's databases. It keeps each value under a given key, or under the next number. */
export class BancoDoNavegador {
  #conexao: Promise<IDBDatabase> | undefined;

  constructor(
    private readonly nome: string,
    /** The property by which values can be searched. */
    private readonly indice?: string,
  ) {}

  /**
   * Runs `trabalho` in a transaction: either all its changes are stored, or none. Resolves once they
   * are on the disk or undone.
   */
  async transacao<T>(
    modo: 'readonly' | 'readwrite',
    trabalho: (valores: IDBObjectStore) => T | Promise<T>,
  ): Promise<T> {
    const conexao = await this.conectar();
    const transacao = conexao.transaction(DEPOSITO, modo, { durability: 'relaxed' });
    const fim = new Promise<void>((resolver, rejeitar) => {
      transacao.oncomplete = () => resolver();
      transacao.onabort = () => rejeitar(transacao.error);
    });
    const trabalhar = async () => {
      try {
        const resultado = await trabalho(transacao.objectStore(DEPOSITO));
        // Without this, the browser ends the transaction by itself, but takes three times as long.
        transacao.commit();
        return resultado;
      } catch (erro) {
        // A failed request has ended the transaction already.
        if (!transacao.error) transacao.abort();
        throw erro;
      }
    };
    const [resultado] = await Promise.all([trabalhar(), fim]);
    return resultado;
  }

  private conectar(): Promise<IDBDatabase> {
    this.#conexao ??= this.abrir().catch((erro) => {
      this.#conexao = undefined;
      throw erro;
    });
    return this.#conexao;
  }

  private async abrir(): Promise<IDBDatabase> {
    const pedido = indexedDB.open(this.nome, 1);
    pedido.onupgradeneeded = () => {
      const valores = pedido.result.createObjectStore(DEPOSITO, { autoIncrement: true });
      if (this.indice) valores.createIndex(this.indice, this.indice);
    };
    const conexao = await resposta(pedido);
    const largar = () => {
      this.#conexao = undefined;
    };
    // The browser may close the connection. Another tab that deletes the database needs it closed.
    conexao.onclose = largar;
    conexao.onversionchange = () => {
      largar();
      conexao.close();
    };
    return conexao;
  }
}
