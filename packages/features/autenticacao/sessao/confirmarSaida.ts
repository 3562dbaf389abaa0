import { translate } from '#/core/i18n/traducoes';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { relatorios } from '#/platform/relatorios';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';

/** Asks people whether they want to log out, since that deletes what they haven't sent yet. */
export async function confirmarSaida(autenticacao: AutenticacaoRepository): Promise<void> {
  const confirmou = await mostrarDialogoDescricao({
    titulo: translate('confirmacao_sair_do_aplicativo'),
    descricao: translate('aviso_confirmacao_sair_do_aplicativo'),
    sim: translate('sair_da_conta'),
    nao: translate('cancelar'),
    perigosa: true,
  });
  if (!confirmou) return;
  try {
    await autenticacao.encerrarSessao();
  } catch (erro) {
    exibirSnackBarFalha(translate('falha_apagar_dados_ao_sair'));
    relatorios.registrarErro(erro, { motivo: 'sair', fatal: false });
  }
}
