import { origemDaFalha, palavrasDoBackend } from '#/base/falhas';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { translate } from '#/core/i18n/traducoes';
import { VinculoRecusadoException } from '#/features/planos/dados/recusaDoVinculo';

const TEXTOS = {
  ServicoJaExistente: 'falha_vincular_servico_existente',
  ContasJaPrestadas: 'falha_vincular_servico_plano_em_prestacao_contas',
  PlanoFechado: 'falha_vincular_servico_plano_fechado',
  OutraEmpresa: 'falha_vincular_servico_empresas_distintas',
} as const satisfies Record<VinculoRecusadoException['motivo'], string>;

/**
 * The message on a link that has failed. If the app doesn't know the reason, it is the back-end's own text, unless people
 * can't read that.
 */
export function mensagemDeFalhaAoVincular(erro: unknown): string {
  const origem = origemDaFalha(erro);
  if (origem instanceof VinculoRecusadoException) return translate(TEXTOS[origem.motivo]);
  return palavrasDoBackend(erro) ?? translate(mensagemDaDuvida(erro) ?? 'falha_inesperada_vincular_servico');
}
