/*
 * Takes people from a dialog to the airline's own check-in page, and keeps the bloc told of each
 * step. Cancelling the dialog ends the call before any event is sent. After a yes, the bloc hears
 * of the request first, and only then is the external page tried. If the page opens, the function
 * simply ends, and no answer about the check-in is sent from here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { reservaPrincipal } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { ServicoAereo } from '#/models/segmentos';
import { links } from '#/platform/links';
import { Dado } from '#/ui/componentes/Dado';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto } from '#/ui/fontes';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import type { CheckInBloc } from './CheckInBloc';

interface CheckIn {
  readonly pedido: Pedido;
  readonly voo: ServicoAereo;
  readonly pagina: string;
}

/**
 * Shows what people have to type on the airline's check-in page, and opens that. When they come back, they are asked
 * whether they have checked in.
 */
export async function realizarCheckIn(
  { pedido, voo, pagina }: CheckIn,
  { enviar }: Pick<CheckInBloc, 'enviar'>,
): Promise<void> {
  const seguir = await mostrarDialogoDescricao({
    titulo: translate('checkin'),
    descricao: <DadosParaCheckIn pedido={pedido} />,
    sim: translate('continuar'),
    nao: translate('cancelar'),
  });
  if (!seguir) return;
  // Sent before the page opens, so that the bloc already knows the order and the flight when
  // people come back.
  enviar({ caso: 'SolicitarCheckInEvent', pedido, idSegmento: voo.id });
  if (await links.abrirUrlExterna(pagina)) return;
  // Nobody can have checked in on a page that didn't open, so the request just sent is answered
  // with "no" at once.
  enviar({ caso: 'ConfirmarCheckInEvent', fez: false });
  exibirSnackBarFalha(translate('falha_abrir_pagina_da_cia'));
}

/**
 * The surname is the first passenger's only. Without passengers or a main reservation, the value
 * handed on is undefined instead of the dialog failing.
 */
const DadosParaCheckIn = ({ pedido }: { readonly pedido: Pedido }) => (
  <View style={estilos.dados}>
    <Text style={estilos.aviso}>{translate('aviso_redirecionamento')}</Text>
    <Dado icone="person-outline" rotulo="sobrenome" valor={pedido.passageiros[0]?.sobrenome} copiavel />
    <Dado
      icone="confirmation-number"
      rotulo="localizador"
      valor={reservaPrincipal(pedido)?.codigoDaReserva}
      copiavel
    />
  </View>
);

const estilos = StyleSheet.create({
  dados: { gap: 16 },
  aviso: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.textoCinza },
});
