/*
 * Draws the buttons below the pages of a trip, for the order and for the service whose page is
 * showing. Check-in and the way there depend on that service; the plan, the chat and the order's
 * page need only the order and the user. The parent passes another `servico` when people turn the
 * page, and the bar follows without any state of its own.
 */
import { StyleSheet, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { IrAgoraCard } from '#/features/assistente_de_viagem/ir_para/IrAgoraCard';
import { irAoServico } from '#/features/assistente_de_viagem/ir_para/irAoServico';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { foiCancelado } from '#/features/viagens/dados/regrasDoPedido';
import {
  podeVincularAPlano,
  servicoParaVincular,
} from '#/features/viagens/vincular_servico/servicoParaVincular';
import { useCheckIn } from '#/features/viagens/voo/useCheckIn';
import type { Pedido } from '#/models/pedidos';
import type { ServicoDoPedido } from '#/models/segmentos';
import { semPerfilAcesso } from '#/models/usuarios';
import { Botao } from '#/ui/componentes/Botao';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { useAgora } from '#/ui/useAgora';
import { abrirPaginaDoPedido } from './abrirPaginaDoPedido';

/**
 * `servico` is undefined when the order has no service at the index of the page. The buttons for
 * chat and order page still work then, as they use only the order's id.
 */
interface AcoesDoPedidoProps {
  readonly pedido: Pedido;
  /** The service that is on the screen. */
  readonly servico: ServicoDoPedido | undefined;
}

/** Buttons for a service: check-in, the way there, the order's plan, and its page in the web application. */
export function AcoesDoServicoBar({ pedido, servico }: AcoesDoPedidoProps) {
  // A function to run, or nothing: in that case there is no check-in button.
  const fazerCheckIn = useCheckIn(pedido, servico);
  const [{ usuario }] = useBloc(UsuarioBloc);
  const fechar = useFechar();
  const agora = useAgora('minuto');
  // The four hooks above have to run in each render, so this return can't move up between them.
  if (!usuario) return null;
  const { idPlano } = pedido;
  const vincular = () => {
    fechar();
    void abrirRota('/vincular_servico', { servicos: [servicoParaVincular(pedido)] });
  };
  // Of the buttons here, at most one is filled: linking to a plan is the main action only while
  // check-in isn't offered, and otherwise becomes outlined. For a cancelled order the card for the
  // way there gets undefined, so that nobody is sent to a service that won't take place.
  return (
    <View style={estilos.acoes}>
      {fazerCheckIn && (
        <Botao mode="contained" icon="airplane-ticket" onPress={fazerCheckIn}>
          {translate('fazer_check_in')}
        </Botao>
      )}
      {podeVincularAPlano(pedido, usuario) && (
        <Botao mode={fazerCheckIn ? 'outlined' : 'contained'} icon="link" onPress={vincular}>
          {translate('vincular_a_plano')}
        </Botao>
      )}
      <IrAgoraCard ida={foiCancelado(pedido) ? undefined : irAoServico(servico, agora)} />
      {idPlano !== undefined && !semPerfilAcesso(usuario) && (
        <Botao mode="outlined" onPress={() => void abrirRota('/plano', { idPlano })}>
          {translate('ver_plano')}
        </Botao>
      )}
      <Botao mode="outlined" onPress={() => void abrirRota('/chat', { idConversa: String(pedido.id) })}>
        {translate('ir_para_conversa')}
      </Botao>
      <Botao mode="outlined" onPress={() => abrirPaginaDoPedido(pedido.id, usuario)}>
        {translate('ver_pedido')}
      </Botao>
    </View>
  );
}

const estilos = StyleSheet.create({ acoes: { gap: 12, paddingHorizontal: 24, paddingTop: 12 } });
