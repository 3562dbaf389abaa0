/*
 * Leads people from a dialog about the missing approval to the screen for requesting it, then has
 * the order reloaded. The plan is looked up first, because it decides whether the wording is for a
 * first request or a repeated one. An order without a plan ends the call before anything is shown.
 */
import { translate } from '#/core/i18n/traducoes';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { Pedido } from '#/models/pedidos';
import { Botao } from '#/ui/componentes/Botao';
import { ModalInformativo } from '#/ui/dialogos/ModalInformativo';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import type { MarcacoesDaViagemBloc } from './MarcacoesDaViagemBloc';
import { solicitacaoJaEnviada } from './regrasDoVoo';

/** Explains that the approval is missing, and opens the screen on which people can request it. */
export async function solicitarAutorizacaoDoPedido(
  pedido: Pedido,
  planos: Pick<PlanoRepository, 'consultarGuardados'>,
  { enviar }: Pick<MarcacoesDaViagemBloc, 'enviar'>,
): Promise<void> {
  const { id: idPedido, idPlano } = pedido;
  if (idPlano === undefined) return;
  // If no plan comes back, `plano` is undefined, which counts as never requested, so the
  // first-time wording is chosen.
  const [plano] = await planos.consultarGuardados([idPlano]);
  // A translation key, not a text: the dialog's button gets it translated, the route gets the key
  // itself.
  const titulo = solicitacaoJaEnviada(pedido, plano)
    ? 'reenviar_solicitar_autorizacao'
    : 'solicitar_autorizacao';
  const sim = await mostrar<true>(<FaltaAutorizacao acao={translate(titulo)} />, {
    tipo: 'dialogo',
    rotulo: translate('autorizacao_pendente_modal_titulo'),
  });
  if (!sim) return;
  await abrirRota('/solicitar_autorizacao_ou_prestar_contas', { idPlano, titulo });
  // Waits for `abrirRota`, then reloads whatever people did there, since its result isn't looked
  // at.
  enviar({ caso: 'RecarregarPedidoEvent', idPedido });
}

function FaltaAutorizacao({ acao }: { readonly acao: string }) {
  // Closing with true is what lets the caller go on; a falsy result stops it.
  const fechar = useFechar();
  return (
    <ModalInformativo
      titulo={translate('autorizacao_pendente_modal_titulo')}
      imagem="checklist"
      acoes={
        <Botao mode="contained" onPress={() => fechar(true)}>
          {acao}
        </Botao>
      }
    >
      {translate('autorizacao_pendente_modal_explicacao')}
    </ModalInformativo>
  );
}
