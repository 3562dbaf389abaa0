import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Despesa } from '#/models/despesas';
import type { Justificativa, PoliticaAplicada } from '#/models/politicas';
import type { ListasDoPlano } from './listasDoPlano';

interface SemPlano {
  readonly caso: 'PlanoInicial' | 'PlanoCarregando' | 'PlanoFalhaAoCarregar';
  readonly plano?: undefined;
}

/** What has happened last to the open plan. */
export type MomentoDoPlano =
  | 'PlanoCarregado'
  | 'PlanoRecarregado'
  | 'PlanoSincronizando'
  | 'PlanoSincronizado'
  | 'PlanoFalhaAoSincronizar'
  /** The plan was cancelled elsewhere. */
  | 'PlanoInexistente'
  | 'PlanoSincronizacaoPausada'
  | 'PlanoSincronizacaoRetomada'
  | 'PlanoSemConexao'
  | 'PlanoExcluindoDespesa'
  | 'PlanoDespesaExcluida'
  | 'PlanoFalhaAoExcluirDespesa'
  | 'PlanoDespesaNaoExcluivel'
  | 'PlanoDespesaSemFormaDePagamentoAlterada'
  | 'PlanoSalvandoDespesasSemFormaDePagamento'
  | 'PlanoDespesasSemFormaDePagamentoSalvas'
  | 'PlanoFalhaAoSalvarDespesasSemFormaDePagamento'
  | 'PlanoJustificandoPolitica'
  | 'PlanoPoliticaJustificada'
  | 'PlanoJustificativaRemovida'
  | 'PlanoFalhaAoJustificarPolitica'
  | 'PlanoDesbloqueandoPolitica'
  | 'PlanoPoliticaDesbloqueada'
  | 'PlanoFalhaAoDesbloquearPolitica'
  | 'PlanoFechando'
  | 'PlanoFechado'
  | 'PlanoFalhaAoFechar'
  | 'PlanoReabrindo'
  | 'PlanoReaberto'
  | 'PlanoFalhaAoReabrir'
  | 'PlanoCancelando'
  | 'PlanoCancelado'
  | 'PlanoFalhaAoCancelar';

/**
 * The state of an open plan. What is being changed stays marked until that is done, whatever else happens meanwhile.
 */
export interface PlanoAberto extends ListasDoPlano {
  readonly caso: MomentoDoPlano;
  /** The justifications to choose from for the plan's own policies. */
  readonly justificativas: readonly Justificativa[];
  /** The justifications to choose from for policies of bookings. Use `justificativasPara` to read them. */
  readonly justificativasDasReservas: ReadonlyMap<string, readonly Justificativa[]>;
  /** The ids of the expenses that are being deleted. */
  readonly despesasEmExclusao: readonly number[];
  /** Expenses that got a way of payment, but aren't saved yet. */
  readonly despesasAlteradas?: readonly Despesa[] | undefined;
  /** The names of those that somebody else has sent to an approver with another one; empty if there are none. */
  readonly despesasJaEnviadas?: string;
  readonly politicaEmJustificativa?: PoliticaAplicada | undefined;
  readonly politicasEmDesbloqueio?: readonly PoliticaAplicada[];
  /** Why the last action has failed, or only that it has, or that nobody knows whether it has. */
  readonly motivo?: ChaveDeTraducao | undefined;
  /** The back-end's own reason, which belongs into the text of `motivo`. */
  readonly recusa?: string | undefined;
  /** Why the plan can't be cancelled, if it has changed since people wanted that. */
  readonly impedimentos?: readonly ChaveDeTraducao[] | undefined;
  /** Whether the plan was cancelled. People can still read it, but not change it. */
  readonly cancelado: boolean;
}

export type PlanoState = SemPlano | PlanoAberto;
