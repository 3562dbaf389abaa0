import type { Andamento } from '#/base/AndamentosBloc';
import { foiRecusado, motivoDoBackend, origemDaFalha, statusDaFalha } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { IlegivelException } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';

/** Why an approval has failed, or what people can do then. */
export function porqueNaoFoi(andamento: Andamento<unknown, unknown>): string {
  if (andamento.caso !== 'falha') return translate('usuario_sem_internet');
  const { erro } = andamento;
  if (origemDaFalha(erro) instanceof IlegivelException) return translate('autorizacao_so_no_site');
  return motivoDoBackend(erro) ?? translate('pedido_autorizado_falha_descricao');
}

/**
 * Whether the app may be out of date: the back-end has refused an approval, but neither for a reason that people can read
 * nor because it can't renew the session now.
 */
export const podeEstarDesatualizado = (erro: unknown): boolean =>
  foiRecusado(erro) && statusDaFalha(erro) !== 401 && !motivoDoBackend(erro);
