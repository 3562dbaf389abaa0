import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';

export interface ModoDaSolicitacao {
  readonly titulo: ChaveDeTraducao;
  /** The page in the web application for the same action; it comes after the plan's address. */
  readonly pagina: string;
  readonly ehPrestacaoDeContas: boolean;
  /** The question that people have to confirm before. */
  readonly confirmacao?: ChaveDeTraducao;
}

const PEDIR_AUTORIZACAO: ModoDaSolicitacao = {
  titulo: 'solicitar_autorizacao',
  pagina: 'solicitacaodeautorizacao',
  ehPrestacaoDeContas: false,
};
const REENVIAR_PEDIDO: ModoDaSolicitacao = {
  titulo: 'reenviar_solicitar_autorizacao',
  pagina: 'reenviosolicitacaodeautorizacao',
  ehPrestacaoDeContas: false,
};
const PRESTAR_CONTAS: ModoDaSolicitacao = {
  titulo: 'prestar_contas',
  pagina: 'prestacaodecontas',
  ehPrestacaoDeContas: true,
  confirmacao: 'confirma_enviar_prestacao_contas',
};
const REENVIAR_CONTAS: ModoDaSolicitacao = {
  titulo: 'reenviar_prestacao_de_contas',
  pagina: 'reenvioprestacaodecontas',
  ehPrestacaoDeContas: true,
};

/**
 * What can be requested next for a plan: approval of its planned items before the trip, or of its expenses after it.
 * Nothing if neither is possible.
 */
export function modoDaSolicitacao(plano: Plano): ModoDaSolicitacao | undefined {
  if (plano.temPlanejamentoEmAutorizacao) return REENVIAR_PEDIDO;
  if (plano.temPlanejamentoCriado) return PEDIR_AUTORIZACAO;
  if (plano.temDespesaEmAutorizacao) return REENVIAR_CONTAS;
  return plano.temDespesaCriada ? PRESTAR_CONTAS : undefined;
}
