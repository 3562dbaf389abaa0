/*
 * Turns a notice into something people see: a question about a plan or a chat, which leads to a
 * screen if they agree, or a brief success message that needs no answer. The `tipo` of the notice
 * picks the branch, and with it the fields that can be read there.
 */
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { exibirSnackBarSucesso } from '#/ui/mensagens/mensagens';
import { abrirRota, estaNaFrente } from '#/ui/navegacao';
import type { Aviso } from './avisoDoPush';
import { abrirPaginaDoAviso } from './PaginaDoAviso';

/**
 * The key of the question and the route that a yes opens. `as const` keeps the exact texts, so the
 * type checker can compare them with the known keys and routes.
 */
const DO_PLANO = {
  Autorizacao: ['plano_necessita_autorizacao_confirmacao', '/autorizacoes'],
  Conferencia: ['ir_para_conferencia', '/planosConferencia'],
} as const;

/** Shows a message, and opens its screen if people want that. Resolves after their answer. */
export async function mostrarAviso(aviso: Aviso): Promise<void> {
  switch (aviso.tipo) {
    case 'Autorizacao':
    case 'Conferencia': {
      const { idPlano } = aviso;
      const [pergunta, rota] = DO_PLANO[aviso.tipo];
      const abrir = await mostrarDialogoDescricao({
        descricao: preencherParametros(translate(pergunta), [String(idPlano)]),
      });
      if (abrir) abrirPaginaDoAviso(rota, idPlano);
      break;
    }
    case 'MensagemGrupoPedido': {
      const { idConversa, remetente, texto } = aviso;
      // The conversation is on the screen, so people see the message there.
      if (estaNaFrente('/chat', { idConversa })) break;
      const abrir = await mostrarDialogoDescricao({
        titulo: `${translate('pedido')} #${idConversa}`,
        descricao: `${preencherParametros(translate('recebeu_mensagem_de_remetente'), [remetente])}\n“${texto}”`,
        sim: translate('ir_para_conversa'),
        nao: translate('fechar'),
      });
      // Not awaited: the promise of this function stands for people's answer, not for the end of
      // the navigation.
      if (abrir) void abrirRota('/chat', { idConversa });
      break;
    }
    case 'DespesaComprovanteAdicionada':
      exibirSnackBarSucesso(translate('despesa_adiciona_com_sucesso'));
  }
}
