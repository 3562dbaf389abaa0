import { StyleSheet, View } from 'react-native';
import { useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { TrajetoDoVooButton } from '#/features/assistente_de_viagem/trajeto/TrajetoDoVooButton';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { VincularAPlanoButton } from '#/features/viagens/cartoes/VincularAPlanoButton';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { ServicoAereo } from '#/models/segmentos';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { AppPalette, corDeLetras } from '#/ui/paleta';
import { MarcacoesDaViagemBloc } from './MarcacoesDaViagemBloc';
import { exibirAutorizacaoPendente } from './regrasDoVoo';
import { solicitarAutorizacaoDoPedido } from './solicitarAutorizacaoDoPedido';
import { useCheckIn } from './useCheckIn';
import { VooEmAndamentoWidget } from './VooEmAndamentoWidget';

interface AcoesDoVooProps {
  readonly pedido: Pedido;
  readonly voo: ServicoAereo;
}

/** The lower part of a flight's card: how far the flight is, and buttons for what is to do before it. */
export function AcoesDoServicoAereo({ pedido, voo }: AcoesDoVooProps) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  // The agency looks after other people's trips, and doesn't travel itself.
  if (!usuario || usuario.usuarioAgencia) return null;
  return (
    <View>
      <View style={estilos.andamento}>
        <VooEmAndamentoWidget voo={voo} />
      </View>
      <View style={estilos.botoes}>
        <CheckInButton pedido={pedido} voo={voo} />
        {exibirAutorizacaoPendente(pedido) ? (
          <AutorizacaoPendenteBanner pedido={pedido} />
        ) : (
          <VincularAPlanoButton viagem={pedido} de={nomeDoServico(voo)} />
        )}
      </View>
      {/* Last, since it takes a while to calculate: when it comes, it mustn't push the other buttons from under a finger. */}
      <TrajetoDoVooButton pedido={pedido} voo={voo} />
    </View>
  );
}

function CheckInButton({ pedido, voo }: AcoesDoVooProps) {
  const fazer = useCheckIn(pedido, voo);
  return (
    fazer && (
      <BotaoComIcone
        emDestaque
        icone="airplane-ticket"
        rotulo={translate('fazer_check_in')}
        descricao={`${translate('fazer_check_in')}: ${nomeDoServico(voo)}`}
        aoTocar={fazer}
      />
    )
  );
}

function AutorizacaoPendenteBanner({ pedido }: { readonly pedido: Pedido }) {
  const marcacoes = useDoEscopo(MarcacoesDaViagemBloc);
  const planos = useDoEscopo(PlanoRepository);
  return (
    <BotaoComIcone
      icone="warning-amber"
      rotulo={translate('autorizacao_pendente')}
      descricao={`${translate('autorizacao_pendente')}: #${pedido.id}`}
      cor={corDeLetras(AppPalette.material.laranja)}
      aoTocar={() => void solicitarAutorizacaoDoPedido(pedido, planos, marcacoes)}
    />
  );
}

const estilos = StyleSheet.create({
  andamento: { paddingHorizontal: 14 },
  botoes: { flexDirection: 'row', flexWrap: 'wrap' },
});
