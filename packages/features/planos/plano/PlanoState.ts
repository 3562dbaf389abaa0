import type { Despesa } from '#/models/despesas';
import type { Justificativa, PoliticaAplicada } from '#/models/politicas';
import type { ListasDoPlano } from './listasDoPlano';

interface SemPlano {
  readonly caso: 'PlanoInicial' | 'PlanoCarregando' | 'PlanoFalhaAoCarregar';
  readonly plano?: undefined;
}

/** What happened last to an open plan. */
export type MomentoDoPlano =
  | 'PlanoCarregado'
  | 'PlanoRecarregado'
  | 'PlanoSincronizando'
  | 'PlanoSincronizado'
  | 'PlanoFalhaAoSincronizar'
  /** Somebody has cancelled it elsewhere. */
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

/** What is being worked on stays marked until it is done, whatever else happens meanwhile. */
export interface PlanoAberto extends ListasDoPlano {
  readonly caso: MomentoDoPlano;
  /** Offered for the plan's own policies. */
  readonly justificativas: readonly Justificativa[];
  /** Offered for policies of bookings; read them with `justificativasPara`. */
  readonly justificativasDasReservas: ReadonlyMap<string, readonly Justificativa[]>;
  /** The numbers of the expenses that are being deleted. */
  readonly despesasEmExclusao: readonly number[];
  /** Those that got a payment method and aren't saved. */
  readonly despesasAlteradas?: readonly Despesa[] | undefined;
  readonly politicaEmJustificativa?: PoliticaAplicada | undefined;
  readonly politicaEmDesbloqueio?: PoliticaAplicada | undefined;
  /** It exists no more: people can still read it, and change nothing. */
  readonly cancelado: boolean;
}

export type PlanoState = SemPlano | PlanoAberto;
