/*
 * Draws a table with a column for each hour of the flight and a row for each of its two airports.
 * The hours and their forecasts come from horasDoVoo, and this component only lays them out. The
 * airport codes stand in a column of their own beside the scrolling part, so they stay in view
 * while the hours move.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { PrevisaoDoTempo } from '#/models/assistencia';
import type { ServicoAereo } from '#/models/segmentos';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarHora } from '#/ui/formatadores';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { horasDoVoo } from './horasDoClima';
import { IconeDoTempo } from './IconeDoTempo';

/** The weather at both ends for each hour of a flight. */
export function PrevisaoDuranteOVooCard({ voo }: { readonly voo: ServicoAereo }) {
  const { primaria } = usePaleta();
  const horas = horasDoVoo(voo);
  // An empty list means there is nothing to compare, for example when the landing time is unknown
  // or one city has no forecast during the flight. The whole card is then left out, heading
  // included.
  if (horas.length === 0) return null;
  // The code column starts with an empty box in the style of the hour labels, which pushes the
  // codes down to the level of their cells.
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={[estilos.titulo, { color: primaria }]}>
        {translate('previsao_durante_voo')}
      </Text>
      <View style={estilos.tabela}>
        <View>
          <View style={estilos.hora} />
          {[voo.codOrigem, voo.codDestino].map((codigo) => (
            <View key={codigo} style={estilos.celula}>
              <Text style={estilos.codigo}>{codigo}</Text>
            </View>
          ))}
        </View>
        {/* Scrolls, since a long flight has more hours than fit. */}
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={estilos.horas}>
          {horas.map(({ hora, naOrigem, noDestino }) => (
            <View key={hora.relogio} style={estilos.coluna}>
              <Text style={estilos.hora}>{formatarHora(hora)}</Text>
              <Celula previsao={naOrigem} />
              <Celula previsao={noDestino} />
            </View>
          ))}
        </ScrollView>
      </View>
    </Cartao>
  );
}

/**
 * An hour without a forecast gets a dash and no picture, but keeps its cell, so the row below
 * doesn't move up.
 */
const Celula = ({ previsao }: { readonly previsao: PrevisaoDoTempo | undefined }) => (
  <View style={estilos.celula}>
    <Text style={estilos.temperatura}>{previsao ? `${Math.trunc(previsao.temperatura)}°` : '-'}</Text>
    {previsao && <IconeDoTempo codigo={previsao.codigoTempo} />}
  </View>
);

/**
 * The two parts of the table line up only through fixed heights: 20 for the hour and 52 for each
 * cell, 124 in all on both sides. Changing one of them for a single side would shift the rows
 * against the codes.
 */
const estilos = StyleSheet.create({
  cartao: { gap: 12, padding: 16, borderColor: AppPalette.preto12 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(700), lineHeight: 19 },
  tabela: { flexDirection: 'row', gap: 12 },
  horas: { flexGrow: 1, justifyContent: 'space-between' },
  coluna: { alignItems: 'center', minWidth: 52 },
  hora: { ...estilosDeTexto.bodyMedium, height: 20, lineHeight: 20, color: AppPalette.textoCinza },
  celula: { height: 52, justifyContent: 'center', alignItems: 'center', gap: 2 },
  codigo: { ...estilosDeTexto.titleMedium, ...fonte(700), color: AppPalette.preto87 },
  temperatura: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: AppPalette.preto87 },
});
