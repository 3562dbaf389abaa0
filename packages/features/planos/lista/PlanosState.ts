import type { DataHora } from '#/base/DataHora';
import type { Plano } from '#/models/planos';

/** What has happened last in the list of plans. */
type Momento =
  | 'PlanosInicial'
  | 'PlanosCarregando'
  | 'PlanosCarregados'
  | 'PlanosFalhaAoCarregar'
  | 'PlanosVerificandoConexao'
  | 'PlanosSemConexao'
  | 'PlanosSincronizando'
  | 'PlanosSincronizados'
  | 'PlanosFalhaAoSincronizar'
  | 'PlanosCarregandoMais'
  | 'PlanosMaisCarregados'
  | 'PlanosFalhaAoCarregarMais'
  | 'PlanosListaAtualizada'
  | 'PlanosPesquisaAtiva'
  | 'PlanosPesquisando'
  | 'PlanosResultadoDaPesquisa'
  | 'PlanosResultadoDaPesquisaOffline'
  | 'PlanosFalhaNaPesquisa'
  | 'PlanosPesquisaEncerrada'
  | 'PlanosSincronizacaoPausada'
  | 'PlanosSincronizacaoRetomada';

export interface PlanosState {
  readonly caso: Momento;
  /** The plans, the newest first. During a search, its results. */
  readonly planos: readonly Plano[];
  readonly ehPaginaFinal: boolean;
  /** The person whose plans these are; 0 until that is known. */
  readonly idUsuario: number;
  /** When everything was fetched last. Undefined if the list has changed since. */
  readonly ultimaSincronizacao?: DataHora | undefined;
  readonly emPesquisa: boolean;
  /** What people search for, and whether in the plans of others, too. Undefined while they have typed too little. */
  readonly pergunta?: string | undefined;
  /** The question whose results `planos` are. As long as it is an earlier one, the answer is still to come. */
  readonly respondida?: string | undefined;
  readonly exibirFiltros: boolean;
  readonly incluirPlanosDeOutros: boolean;
  /** The message on the latest failure. */
  readonly mensagem?: string | undefined;
}

export const semPlanos: PlanosState = {
  caso: 'PlanosInicial',
  planos: [],
  ehPaginaFinal: false,
  idUsuario: 0,
  emPesquisa: false,
  exibirFiltros: false,
  incluirPlanosDeOutros: false,
};
