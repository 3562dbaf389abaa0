/*
 * Keeps the user's rides in a store on the device and fills it from the data source.
 * ListaRepository asks for pages through consultarPagina, while single rides are fetched or
 * changed through lista. Both public methods change the list first and publish it afterwards, so
 * that the published list holds the change.
 */
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { CorridaDeTaxiStore, EventoStore, PaginaStore } from '#/core/store/caixas';
import type { CorridaDeTaxi } from '#/models/corridas';
import { CorridasDeTaxiDataSource } from './CorridasDeTaxiDataSource';
import { idsNaAgenda } from './idsNaAgenda';

/** The user's rides that the company pays for. They are stored on the device. */
export class CorridasDeTaxiRepository extends ListaRepository<CorridaDeTaxi> {
  override readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em CorridasDeTaxiRepository',
  };

  static readonly receita = doLogin(
    (ler) =>
      new CorridasDeTaxiRepository(
        ler(CorridasDeTaxiDataSource),
        ler(CorridaDeTaxiStore),
        ler(PaginaStore),
        ler(EventoStore),
      ),
  );

  /**
   * Only the data source is kept as a field; the stores are handed on to the base class.
   */
  constructor(
    private readonly corridas: CorridasDeTaxiDataSource,
    store: CorridaDeTaxiStore,
    paginas: PaginaStore,
    eventos: EventoStore,
  ) {
    super(store, paginas, {
      nome: 'corridasDeTaxi',
      // Comparing b with a puts the latest first: a ride of 5 January comes before one of 4
      // January. Pages arrive in the same order, so later pages go to the end.
      ordem: (a, b) => b.inicio.data.comparar(a.inicio.data),
      idsQueFicam: idsNaAgenda(eventos, 'EventoDeCorridaDeTaxi'),
    });
  }

  /**
   * The user's id isn't needed, as the request for a page doesn't carry one.
   */
  protected override consultarPagina(_idUsuario: number, pagina: number): Promise<readonly CorridaDeTaxi[]> {
    return this.corridas.consultarPaginaDeCorridas(pagina);
  }

  /** Fetches these rides and stores them. */
  sincronizarCorridasPorIds(ids: readonly number[]): Promise<readonly CorridaDeTaxi[]> {
    return comFalhasDe(this, 'consultarCorridasPorIds', async () => {
      const corridas = await this.lista.buscar(() => this.corridas.consultarCorridasPorIds(ids));
      await this.lista.publicar();
      return corridas;
    });
  }

  /** Stores to which plan a ride belongs. The back-end must have linked it before. */
  vincularCorridaAPlano(id: number, idPlano: number): Promise<void> {
    return comFalhasDe(this, 'atualizarIdPlanoDaCorrida', async () => {
      // Changes the ride on the device only; no request is sent.
      await this.lista.mudar(id, (corrida) => corrida.copyWith({ idPlano }));
      await this.lista.publicar();
    });
  }
}
