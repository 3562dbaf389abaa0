import type { DataHora } from '#/base/DataHora';
import type { Plano } from '#/models/planos';

/** What happened last in the plans list. */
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
  /** The newest first; during a search what it has found. */
  readonly planos: readonly Plano[];
  readonly ehPaginaFinal: boolean;
  /** Whose plans these are; 0 as long as nobody said. */
  readonly idUsuario: number;
  /** When all was fetched last, unless the list has changed since. */
  readonly ultimaSincronizacao?: DataHora | undefined;
  readonly emPesquisa: boolean;
  readonly exibirFiltros: boolean;
  readonly incluirPlanosDeOutros: boolean;
  /** Says what has just failed. */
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
