/*
 * Draws a tappable strip with the destination's name, temperature and weather picture, from the
 * forecast already in the flight. Without that forecast it draws nothing. A tap opens the weather
 * page with just the two ids, from which that page loads the order itself.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { primeiraParte } from '#/features/viagens/dados/regrasDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { estilosDeTexto } from '#/ui/fontes';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { IconeDoTempo } from './IconeDoTempo';

interface ClimaDoDestinoProps {
  readonly idPedido: number;
  readonly voo: ServicoAereo;
}

/** The upper part of a flight's card: the weather at the destination, once there is a forecast. */
export function ClimaCard({ idPedido, voo }: ClimaDoDestinoProps) {
  const { climaPrevisao, destino } = voo;
  if (!climaPrevisao) return null;
  // Rounds to one decimal and writes a decimal comma: 23.46 becomes "23,5 C°", and 20 becomes
  // "20,0 C°".
  const graus = `${climaPrevisao.temperatura.toFixed(1).replace('.', ',')} C°`;
  const texto = `${primeiraParte(destino)} ${graus}`;
  // The label repeats the visible text, since it replaces the content for screen readers. The
  // hitSlop of 8 on each side makes the 32 high strip 48 high to the touch.
  return (
    <Pressable
      role="button"
      aria-label={`${translate('detalhes_do_clima')}: ${texto}`}
      hitSlop={8}
      onPress={() => void abrirRota('/clima', { idPedido, idSegmento: voo.id })}
      style={({ pressed }) => [estilos.barra, pressed && estilos.tocada]}
    >
      <Text style={estilos.texto}>{texto}</Text>
      <IconeDoTempo codigo={climaPrevisao.codigoTempo} tamanho={24} />
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  barra: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    minHeight: 32,
    paddingHorizontal: 14,
    backgroundColor: `${AppPalette.material.azulClaro}40`,
  },
  tocada: { opacity: 0.7 },
  texto: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, color: AppPalette.preto87 },
});
