import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';

export interface ModoDaSolicitacao {
  readonly titulo: ChaveDeTraducao;
  /** Where the same is done on the web, behind the plan's own address. */
  readonly pagina: string;
  readonly ehPrestacaoDeContas: boolean;
  /** What people are asked before. */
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

/** What a plan can be sent on for next, if anything: its planned items before the trip, its expenses after it. */
export function modoDaSolicitacao(plano: Plano): ModoDaSolicitacao | undefined {
  if (plano.temPlanejamentoEmAutorizacao) return REENVIAR_PEDIDO;
  if (plano.temPlanejamentoCriado) return PEDIR_AUTORIZACAO;
  if (plano.temDespesaEmAutorizacao) return REENVIAR_CONTAS;
  return plano.temDespesaCriada ? PRESTAR_CONTAS : undefined;
}
