/*
 * Fetches the tips for one flight segment on request and publishes them along with the progress of
 * the request. The segment is fixed in the constructor, so the event carries no data. The handler
 * leaves the connection, the state names and the fetching function to `agir`.
 */
import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { DicaTrajetoSegmentoRepository } from '#/features/assistente_de_viagem/dados/DicaTrajetoSegmentoRepository';
import { idiomaDaConsulta } from '#/features/assistente_de_viagem/idiomaDaConsulta';
import type { DicaDoTrajeto } from '#/models/assistencia';

interface CarregarDicasDoTrajetoEvent {
  readonly caso: 'CarregarDicasDoTrajetoEvent';
}

interface DicasDoTrajetoState {
  readonly caso:
    | 'DicasDoTrajetoInicial'
    | 'DicasDoTrajetoCarregando'
    | 'DicasDoTrajetoCarregadas'
    | 'DicasDoTrajetoFalha'
    | 'DicasDoTrajetoSemConexao';
  /**
   * Can hold tips in the loading and failure states too, so `caso` doesn't tell whether there are
   * any.
   */
  readonly dicas: readonly DicaDoTrajeto[];
}

/**
 * `as const` keeps the exact names as types, so that they fit `caso`; otherwise they would widen
 * to `string`.
 */
const AO_CARREGAR = {
  fazendo: 'DicasDoTrajetoCarregando',
  feito: 'DicasDoTrajetoCarregadas',
  falha: 'DicasDoTrajetoFalha',
  semConexao: 'DicasDoTrajetoSemConexao',
} as const;

/** The tips for the way to a flight. The former ones stay until new ones have come. */
export class DicasDoTrajetoSegmentoBloc extends Bloc<CarregarDicasDoTrajetoEvent, DicasDoTrajetoState> {
  /**
   * `this.dicas` is the repository, while the `dicas` of the state is the list.
   */
  constructor(
    private readonly dicas: Pick<DicaTrajetoSegmentoRepository, 'sincronizarDicas'>,
    private readonly conexao: Pick<ConnectivityService, 'isConnected'>,
    private readonly idSegmento: number,
  ) {
    super({ caso: 'DicasDoTrajetoInicial', dicas: [] });
    this.tratar({ CarregarDicasDoTrajetoEvent: [this.carregarDicasDoTrajeto, agrupavel] });
  }

  private async carregarDicasDoTrajeto(_: unknown, execucao: Execucao<DicasDoTrajetoState>): Promise<void> {
    // The language is read inside the function, at each load, so a change of it applies from the
    // next load on.
    await this.agir(execucao, this.conexao, AO_CARREGAR, async () => ({
      dicas: await this.dicas.sincronizarDicas(this.idSegmento, idiomaDaConsulta()),
    }));
  }
}
