import { useContext } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { translate } from '#/core/i18n/traducoes';
import { Chegada } from '#/platform/Chegada';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { MovimentoReduzido } from '#/ui/sobreposicoes/useTransicao';
import { emPorcentagens, type Fatia } from './dadosDoGrafico';

/**
 * The pie is a circle whose line is as wide as its diameter, so that the line fills it. The
 * slices are dashes of that line.
 */
const RAIO = 25;
const VOLTA = 2 * Math.PI * RAIO;
/** The legend goes below the pie where it has less room than this, in points for letters of the usual size. */
const MENOR_LARGURA_DA_LEGENDA = 140;
/** The space between two slices, whose colours may be similar. */
const FRESTA = 1;

/** A pie chart of the expenses by category. */
export function GraficoDeDespesas({ fatias }: { readonly fatias: readonly Fatia[] }) {
  const Quadro = useContext(MovimentoReduzido) ? View : Chegada;
  const { fontScale } = useWindowDimensions();
  const soma = somar(fatias);
  const porcentagens = emPorcentagens(fatias.map(({ total }) => total / soma));
  const partes = fatias.map(({ nome, total }, indice) => ({
    nome,
    porcentagem: porcentagens[indice],
    inicio: somar(fatias.slice(0, indice)) / soma,
    fracao: total / soma,
    cor: AppPalette.graficos[indice],
  }));
  const semFresta = (arco: number) => (partes.length > 1 ? arco - Math.min(FRESTA, arco / 2) : arco);
  const resumo = partes.map(({ nome, porcentagem }) => `${nome} ${porcentagem}`).join(', ');
  return (
    <View role="img" aria-label={`${translate('despesa_por_categoria')}: ${resumo}`} style={estilos.grafico}>
      <Quadro>
        {/* Turned, so that the largest slice begins at the top. */}
        <Svg width={120} height={120} viewBox="0 0 100 100" style={estilos.pizza}>
          {partes.map(({ inicio, fracao, cor }) => (
            <Circle
              key={inicio}
              cx={50}
              cy={50}
              r={RAIO}
              fill="none"
              stroke={cor ?? 'none'}
              strokeWidth={2 * RAIO}
              strokeDasharray={[semFresta(VOLTA * fracao), VOLTA]}
              strokeDashoffset={-VOLTA * inicio}
            />
          ))}
        </Svg>
      </Quadro>
      <View style={[estilos.legenda, { flexBasis: MENOR_LARGURA_DA_LEGENDA * fontScale }]}>
        {partes.map(({ nome, inicio, porcentagem, cor }) => (
          <View key={inicio} style={estilos.entrada}>
            <View style={[estilos.marca, { backgroundColor: cor }]} />
            <Text style={estilos.nome}>{nome}</Text>
            <Text style={estilos.fracao}>{porcentagem}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const somar = (fatias: readonly Fatia[]): number => fatias.reduce((soma, { total }) => soma + total, 0);

const estilos = StyleSheet.create({
  grafico: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: 32,
    rowGap: 16,
  },
  pizza: { transform: [{ rotate: '-90deg' }] },
  legenda: { flexGrow: 1, gap: 10 },
  entrada: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  marca: { width: 12, height: 12, borderRadius: 6 },
  nome: { ...fonte(700), fontSize: 12, flex: 1, color: AppPalette.preto87 },
  fracao: { ...estilosDeTexto.bodyMedium, color: AppPalette.textoCinza },
});
