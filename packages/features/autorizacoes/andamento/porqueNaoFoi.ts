import type { Andamento } from '#/base/AndamentosBloc';
import { motivoDoBackend, origemDaFalha } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { IlegivelException } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';

/** Why an approval has failed, or what people can do then. */
export function porqueNaoFoi(andamento: Andamento<unknown, unknown>): string {
  if (andamento.caso !== 'falha') return translate('usuario_sem_internet');
  const { erro } = andamento;
  if (origemDaFalha(erro) instanceof IlegivelException) return translate('autorizacao_so_no_site');
  return motivoDoBackend(erro) ?? translate('pedido_autorizado_falha_descricao');
}
