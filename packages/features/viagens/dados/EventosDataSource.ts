/*
 * Fetches one page of the events within a time window and turns the validated answer into Evento
 * objects. The caller picks the page and the window.
 */
import type { DataHora } from '#/base/DataHora';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { Evento } from '#/models/assistencia';

/**
 * TabelaDeEventosRepository compares each answer with this size: a page that isn't full ends its
 * window.
 */
export const EVENTOS_POR_PAGINA = 50;

/** The time from which a list of events is fetched. */
export interface Janela {
  readonly inicio: DataHora;
  readonly fim: DataHora;
}

export class EventosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/eventos';

  async consultarEventosDaApi(
    pagina: number,
    { inicio, fim }: Janela,
    isConsultor: boolean,
  ): Promise<readonly Evento[]> {
    const query = {
      ...consultaDaPagina(pagina, EVENTOS_POR_PAGINA),
      inicio: inicio.toJSON(),
      fim: fim.toJSON(),
      isConsultor,
    };
    return this.converterLista(Evento, this.validarResposta(await this.executarGet({ query })));
  }
}
