/*
 * Draws the best three people of a category on steps of different heights. It relies on a list
 * that is already sorted: people without a place are filtered out, and the rest are picked by
 * index. The table of steps sets both the order on screen and the heights, so second place stands
 * on the left and first in the middle. Nothing is drawn if nobody has a place.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { RankingItem } from '#/models/ranking';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { FotoDoRanking } from './FotoDoRanking';
import { formatarPontuacao, nomeCapitalizado } from './textos';

/** The steps, from left to right. */
const DEGRAUS = [
  { lugar: 2, altura: 72 },
  { lugar: 1, altura: 96 },
  { lugar: 3, altura: 56 },
] as const;

interface PodioProps {
  /**
   * Must be sorted by `categoria` beforehand, best first; nothing here sorts it or looks at the
   * place numbers.
   */
  readonly ranking: readonly RankingItem[];
  readonly categoria: string;
}

/** The podium with the first three, or fewer. Screen readers pass it over, since the rows below say the same. */
export function Podio({ ranking, categoria }: PodioProps) {
  // Has to stay above the early return, because hooks must run in the same order on every render.
  const { fundo, primaria, sobrePrimaria } = usePaleta();
  // People without a place sort last, but in a short list they could still be among the first
  // three and would then be given a step.
  const comLugar = ranking.filter(({ categorias }) => categorias[categoria]);
  if (comLugar.length === 0) return null;
  return (
    <View aria-hidden style={[estilos.podio, { backgroundColor: primaria }]}>
      {DEGRAUS.map(({ lugar, altura }) => {
        // Step 1 reads index 0, step 2 index 1, step 3 index 2. With only two people, index 2 is
        // undefined and that step is left out. The number drawn is the step's own: two people who
        // share place 1 stand on steps 1 and 2.
        const item = comLugar[lugar - 1];
        return (
          item && (
            <View key={lugar} style={estilos.coluna}>
              {lugar === 1 && <IconeTipoItem tipo="Coroa" tamanho={24} cor={AppPalette.realces.amarelo} />}
              <FotoDoRanking
                usuario={item.usuario}
                raio={30}
                corDaBorda={AppPalette.branco}
                larguraDaBorda={2}
              />
              <Text style={[estilos.pontos, { color: primaria }]}>
                {formatarPontuacao(item.categorias[categoria])}
              </Text>
              <Text numberOfLines={2} style={[estilos.nome, { color: sobrePrimaria }]}>
                {nomeCapitalizado(item.usuario)}
              </Text>
              <View style={[estilos.degrau, { height: altura, backgroundColor: fundo }]}>
                <Text style={[estilos.lugar, { color: primaria }]}>{lugar}</Text>
              </View>
            </View>
          )
        );
      })}
    </View>
  );
}

/**
 * Aligning the columns at the bottom is what makes the heights of 96, 72 and 56 look like steps.
 * The maximum width keeps one or two columns from stretching over the whole screen, and the
 * negative top margin of `pontos` pulls the score up over the edge of the photo.
 */
const estilos = StyleSheet.create({
  podio: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 8,
    paddingTop: 16,
    paddingHorizontal: 16,
  },
  coluna: { flex: 1, maxWidth: 130, alignItems: 'center' },
  pontos: {
    ...estilosDeTexto.titleSmall,
    ...fonte(700),
    marginTop: -10,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: AppPalette.branco,
  },
  nome: { ...estilosDeTexto.bodyMedium, lineHeight: 16, marginVertical: 6, textAlign: 'center' },
  degrau: {
    // Covers a thin line that would otherwise show between the podium and the list.
    marginBottom: -1,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
  },
  lugar: { ...estilosDeTexto.headlineMedium, ...fonte(700) },
});
