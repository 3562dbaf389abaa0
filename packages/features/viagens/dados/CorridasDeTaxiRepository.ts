import type { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { ListaPaginada, type ListaPublicada } from '#/core/paginacao/ListaPaginada';
import { CorridaDeTaxiStore, PaginaStore } from '#/core/store/caixas';
import type { CorridaDeTaxi } from '#/models/corridas';
import { CorridasDeTaxiDataSource } from './CorridasDeTaxiDataSource';

/** People's rides on the company's account, on the device first. */
export class CorridasDeTaxiRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em CorridasDeTaxiRepository',
  };
  readonly #lista: ListaPaginada<CorridaDeTaxi>;
  /** The whole list, the latest ride first, whenever something in it has changed. */
  readonly publicacoes: Emissor<ListaPublicada<CorridaDeTaxi>>;

  static readonly receita = doLogin(
    (ler) =>
      new CorridasDeTaxiRepository(ler(CorridasDeTaxiDataSource), ler(CorridaDeTaxiStore), ler(PaginaStore)),
  );

  constructor(
    private readonly corridas: CorridasDeTaxiDataSource,
    store: CorridaDeTaxiStore,
    paginas: PaginaStore,
  ) {
    this.#lista = new ListaPaginada(store, paginas, {
      nome: 'corridasDeTaxi',
      ordem: (a, b) => b.inicio.data.comparar(a.inicio.data),
    });
    this.publicacoes = this.#lista.publicacoes;
  }

  consultar(): Promise<ListaPublicada<CorridaDeTaxi>> {
    return comFalhasDe(this, 'consultarCorridasLocais', () => this.#lista.consultar());
  }

  /** Begins anew with the latest rides. */
  sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizarCorridas', () =>
      this.#lista.sincronizar((pagina) => this.corridas.consultarPaginaDeCorridas(pagina)),
    );
  }

  carregarMais(): Promise<void> {
    return comFalhasDe(this, 'carregarMaisCorridas', () =>
      this.#lista.carregarMais((pagina) => this.corridas.consultarPaginaDeCorridas(pagina)),
    );
  }

  /** Fetches these anew, and keeps them. */
  sincronizarCorridasPorIds(ids: readonly number[]): Promise<readonly CorridaDeTaxi[]> {
    return comFalhasDe(this, 'consultarCorridasPorIds', async () => {
      const corridas = await this.#lista.buscar(() => this.corridas.consultarCorridasPorIds(ids));
      await this.#lista.publicar();
      return corridas;
    });
  }

  /** The back-end has linked it already. */
  vincularCorridaAPlano(id: number, idPlano: number): Promise<void> {
    return comFalhasDe(this, 'atualizarIdPlanoDaCorrida', async () => {
      await this.#lista.mudar(id, (corrida) => corrida.copyWith({ idPlano }));
      await this.#lista.publicar();
    });
  }
}
