/*
 * Shows the forecasts of one city at a time, as a row of hours and a list of days, with chips to
 * change the city. It holds no choice itself: the shown city comes in from the parent, and a tap
 * only calls back. The hours and days are worked out on each render from the forecasts and the
 * present time, so they move on without a new fetch.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { PrevisaoDoTempo } from '#/models/assistencia';
import { Divisor } from '#/ui/cartoes/Divisor';
import { Cartao } from '#/ui/componentes/Cartao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { diasDoClima, proximasHoras } from './horasDoClima';
import { IconeDoTempo } from './IconeDoTempo';

interface CidadeDoClima {
  readonly nome: string;
  readonly previsoes: readonly PrevisaoDoTempo[];
}

interface ProximosDiasProps {
  /** Those that have forecasts. */
  readonly cidades: readonly CidadeDoClima[];
  /**
   * Has to be the very object from the list of cities, since the chips compare by identity; an
   * equal copy would leave no chip checked. Undefined while the first forecasts are still on their
   * way.
   */
  readonly exibida: CidadeDoClima | undefined;
  readonly atualizando: boolean;
  /**
   * Takes no city, as it means "the other one". That is enough because a flight has two ends.
   */
  readonly aoAlternar: () => void;
}

/** The forecasts for one of the flight's two cities: the next hours and days. */
export function ProximosDias({ cidades, exibida, atualizando, aoAlternar }: ProximosDiasProps) {
  const { primaria } = usePaleta();
  // At 10:59 the hour from 10:00 is the one called now, and a minute later it is that from 11:00.
  // The same value also decides which day is today.
  const agora = useAgora('minuto');
  // Without a city the lists below get an empty array, and the card shows its heading and the
  // loading sign.
  const { previsoes = [] } = exibida ?? {};
  // Hourly degrees are cut to whole numbers here, whereas the lowest and highest of a day come out
  // of diasDoClima already whole. The row with "min" and "max" begins with an empty box in the
  // style of the day names, so that both words stand above their columns.
  return (
    <Cartao style={estilos.cartao}>
      <View style={estilos.linha}>
        <Text role="heading" style={[estilos.titulo, { color: primaria }]}>
          {translate('previsao_para_hoje')}
        </Text>
        {atualizando && <IndicadorDeCarregamento cor={primaria} tamanho={19} />}
      </View>
      <View role="radiogroup" aria-label={translate('previsao_para_hoje')} style={estilos.cidades}>
        {cidades.map((cidade) => (
          <CidadeChip
            key={cidade.nome}
            nome={cidade.nome}
            exibida={cidade === exibida}
            aoTocar={aoAlternar}
          />
        ))}
      </View>
      {/* Scrolls, since large letters leave no room for all hours. */}
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={estilos.horas}>
        {proximasHoras(previsoes, agora).map(({ rotulo, previsao }) => (
          <View key={rotulo} style={estilos.hora}>
            <Text style={estilos.detalhe}>{rotulo}</Text>
            <Text style={estilos.grau}>{`${Math.trunc(previsao.temperatura)}°`}</Text>
            <IconeDoTempo codigo={previsao.codigoTempo} />
          </View>
        ))}
      </ScrollView>
      {previsoes.length > 0 && (
        <>
          <Divisor />
          <View style={estilos.linha}>
            <View style={estilos.dia} />
            <Text style={[estilos.detalhe, estilos.temperatura]}>{translate('min')}</Text>
            <Text style={[estilos.detalhe, estilos.temperatura]}>{translate('max')}</Text>
          </View>
        </>
      )}
      {diasDoClima(previsoes, agora).map(({ rotulo, minima, maxima }) => (
        <View key={rotulo} style={estilos.linha}>
          <Text style={[estilos.texto, estilos.dia]}>{rotulo}</Text>
          <Text style={[estilos.grau, estilos.temperatura]}>{`${minima}°`}</Text>
          <Text style={[estilos.grau, estilos.temperatura]}>{`${maxima}°`}</Text>
        </View>
      ))}
    </Cartao>
  );
}

/**
 * Takes only the name, as a chip has no use for the forecasts.
 */
interface CidadeChipProps extends Pick<CidadeDoClima, 'nome'> {
  readonly exibida: boolean;
  readonly aoTocar: () => void;
}

/**
 * One option of the radio group, filled with the primary colour when its city is shown.
 */
function CidadeChip({ nome, exibida, aoTocar }: CidadeChipProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  // The checked chip doesn't react to a tap. The callback flips between the cities, so a tap on
  // the shown one would otherwise lead away from it. A single city is always checked and thus
  // can't be switched.
  return (
    <Pressable
      role="radio"
      aria-checked={exibida}
      onPress={exibida ? undefined : aoTocar}
      style={[estilos.cidade, exibida && { backgroundColor: primaria }]}
    >
      <Text style={[estilos.nome, { color: exibida ? sobrePrimaria : primaria }]}>{nome}</Text>
    </Pressable>
  );
}

const { preto12, preto87, textoCinza, fundoClaro } = AppPalette;
/**
 * The chips' radius of 22 is half their least height of 44, which makes the ends round. The width
 * of 52 for temperatures is shared by the heading row and the day rows, and keeps the numbers in
 * straight columns.
 */
const estilos = StyleSheet.create({
  cartao: { gap: 14, padding: 16, borderColor: preto12 },
  linha: { flexDirection: 'row', alignItems: 'center' },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(700), flex: 1, lineHeight: 19 },
  cidades: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  cidade: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 22,
    backgroundColor: fundoClaro,
  },
  nome: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19 },
  horas: { flexGrow: 1, justifyContent: 'space-between', gap: 8 },
  hora: { alignItems: 'center', gap: 4 },
  detalhe: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: textoCinza },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: preto87 },
  grau: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  dia: { flex: 1 },
  temperatura: { width: 52, textAlign: 'right' },
});
