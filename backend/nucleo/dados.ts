import type { DataHora } from '#/base/DataHora';

/**
 * The data of one back-end, in memory. A file in `dados/` exports functions that make the first records of a kind.
 * `ler` calls such a function once, and then always gives the same records, with all changes:
 *
 *   export const moedas = (): Registro<'Moeda'>[] => [{ codigo: 'BRL', nome: 'Real' }];
 *   dados.ler(moedas).push(outra);
 */
export class Dados {
  /** When the back-end was started. The dates of the first records count from here. */
  readonly inicio: DataHora;
  readonly #lidos = new Map<unknown, unknown>();
  #ultimoId = 10_000;

  constructor(private readonly relogio: () => DataHora) {
    this.inicio = relogio();
  }

  /** The day on which the back-end was started. Six days before it is `dados.hoje.mais({ dias: -6 })`. */
  get hoje(): DataHora {
    return this.inicio.inicioDoDia;
  }

  /** The present time. */
  get agora(): DataHora {
    return this.relogio();
  }

  ler<T>(criar: (dados: Dados) => T): T {
    if (!this.#lidos.has(criar)) this.#lidos.set(criar, criar(this));
    return this.#lidos.get(criar) as T;
  }

  /** An id for a new record. No two records share an id, even of different kinds. */
  novoId(): number {
    return ++this.#ultimoId;
  }
}
