import type { DataHora } from '#/base/DataHora';

/**
 * What one back-end keeps in memory. A data file exports functions that make its first records; whoever
 * reads one gets the records of this back-end, made on the first read and changed from then on:
 *
 *   export const moedas = (): Registro<'Moeda'>[] => [{ codigo: 'BRL', nome: 'Real' }];
 *   dados.ler(moedas).push(outra);
 */
export class Dados {
  /** The moment when the back-end started. First records lie around it, whenever they are made. */
  readonly inicio: DataHora;
  private readonly lidos = new Map<unknown, unknown>();
  private ultimoId = 10_000;

  constructor(private readonly relogio: () => DataHora) {
    this.inicio = relogio();
  }

  /** The day of the start: D−6 is `dados.hoje.mais({ dias: -6 })`. */
  get hoje(): DataHora {
    return this.inicio.inicioDoDia;
  }

  /** The clock, for what happens now. */
  get agora(): DataHora {
    return this.relogio();
  }

  ler<T>(criar: (dados: Dados) => T): T {
    if (!this.lidos.has(criar)) this.lidos.set(criar, criar(this));
    return this.lidos.get(criar) as T;
  }

  /** For a record that somebody creates. No two records share an id, of whatever kind they are. */
  novoId(): number {
    return ++this.ultimoId;
  }
}
