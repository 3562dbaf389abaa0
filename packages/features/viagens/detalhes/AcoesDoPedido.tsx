/*
 * Draws up to three buttons that lead from an order to other places: linking it to a plan, the
 * plan itself, and the order's page. The order comes in as a prop and isn't changed here; which
 * buttons appear depends on it and on the signed-in user of UsuarioBloc. The last button has no
 * condition of its own.
 */
import { StyleSheet, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import {
  podeVincularAPlano,
  servicoParaVincular,
} from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { Pedido } from '#/models/pedidos';
import { semPerfilAcesso } from '#/models/usuarios';
import { Botao } from '#/ui/componentes/Botao';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { abrirPaginaDoPedido } from './abrirPaginaDoPedido';

/** Where an order leads to: its plan, its page in the web application. */
export function AcoesDoPedido({ pedido }: { readonly pedido: Pedido }) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const fechar = useFechar();
  // Stands below the hooks, because React needs the same hooks in each render. The code after it
  // relies on `usuario` being set.
  if (!usuario) return null;
  const { idPlano } = pedido;
  const vincular = () => {
    // Closes the surface that holds these buttons before the route opens, and hands the order over
    // as a list of one service.
    fechar();
    void abrirRota('/vincular_servico', { servicos: [servicoParaVincular(pedido)] });
  };
  return (
    <View style={estilos.acoes}>
      {podeVincularAPlano(pedido, usuario) && (
        <Botao mode="contained" icon="link" onPress={vincular}>
          {translate('vincular_a_plano')}
        </Botao>
      )}
      {idPlano !== undefined && !semPerfilAcesso(usuario) && (
        <Botao mode="outlined" onPress={() => void abrirRota('/plano', { idPlano })}>
          {translate('ver_plano')}
        </Botao>
      )}
      <Botao mode="outlined" onPress={() => abrirPaginaDoPedido(pedido.id, usuario)}>
        {translate('pedido')}
      </Botao>
    </View>
  );
}

const estilos = StyleSheet.create({ acoes: { gap: 12, paddingHorizontal: 24, paddingTop: 12 } });
