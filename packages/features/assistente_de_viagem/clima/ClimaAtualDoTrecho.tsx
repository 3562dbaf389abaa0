/*
 * Draws two halves side by side from the forecasts that the flight itself carries, without
 * fetching anything. The outer component decides whether there is anything to show, and the inner
 * one draws a single end, aligned left for the departure and right for the arrival.
 */
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { PrevisaoDoTempo } from '#/models/assistencia';
import type { ServicoAereo } from '#/models/segmentos';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { IconeDoTempo } from './IconeDoTempo';
import { descricaoDoTempo } from './tempos';

/** The weather at both ends of a flight: at the departure in the one city, and at the arrival in the other. */
export function ClimaAtualDoTrecho({ voo }: { readonly voo: ServicoAereo }) {
  const { climaPrevisaoOrigem, climaPrevisao } = voo;
  // One forecast is enough to draw the row; it vanishes only if both are absent.
  if (!climaPrevisaoOrigem && !climaPrevisao) return null;
  return (
    <View style={estilos.pontas}>
      <ClimaDaCidade previsao={climaPrevisaoOrigem} />
      <ClimaDaCidade previsao={climaPrevisao} noFim />
    </View>
  );
}

interface PontaProps {
  readonly previsao: PrevisaoDoTempo | undefined;
  readonly noFim?: boolean;
}

function ClimaDaCidade({ previsao, noFim = false }: PontaProps) {
  // An empty half still takes its share of the width. Without it, a lone arrival forecast would
  // stretch over the whole row.
  if (!previsao) return <View style={estilos.ponta} />;
  const { temperatura, temperaturaMaxima, temperaturaMinima, codigoTempo } = previsao;
  // Degrees are cut towards zero, not rounded: 18.9 becomes 18° and -1.5 becomes -1°. The no-break
  // spaces keep "max" and "min" on the same line as their numbers.
  return (
    <View style={[estilos.ponta, noFim && estilos.noFim]}>
      <View style={estilos.agora}>
        <Text style={estilos.temperatura}>{`${Math.trunc(temperatura)}°`}</Text>
        <IconeDoTempo codigo={codigoTempo} tamanho={32} />
      </View>
      <Text style={[estilos.texto, noFim && estilos.textoNoFim]}>
        {translate(descricaoDoTempo(codigoTempo).descricao)}
      </Text>
      <Text style={[estilos.texto, noFim && estilos.textoNoFim]}>
        {`${translate('max')}\u00a0${Math.trunc(temperaturaMaxima)}° · ${translate('min')}\u00a0${Math.trunc(temperaturaMinima)}°`}
      </Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  pontas: { flexDirection: 'row', gap: 16 },
  ponta: { flex: 1, gap: 2 },
  noFim: { alignItems: 'flex-end' },
  textoNoFim: { textAlign: 'right' },
  agora: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  temperatura: { ...estilosDeTexto.headlineMedium, ...fonte(700), color: AppPalette.preto87 },
  texto: { ...estilosDeTexto.bodyMedium, lineHeight: 17, color: AppPalette.textoCinza },
});
