import { translate } from '#/core/i18n/traducoes';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';

/** Logs people out who say that they mean it: what they haven't sent goes with them. */
export async function confirmarSaida(autenticacao: AutenticacaoRepository): Promise<void> {
  const confirmou = await mostrarDialogoDescricao({
    titulo: translate('confirmacao_sair_do_aplicativo'),
    descricao: translate('aviso_confirmacao_sair_do_aplicativo'),
    sim: translate('confirmar').toUpperCase(),
    nao: translate('cancelar').toUpperCase(),
  });
  if (confirmou) await autenticacao.encerrarSessao();
}
