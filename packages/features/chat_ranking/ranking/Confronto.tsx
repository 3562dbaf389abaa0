/*
 * Draws two people side by side and marks the one with the better company place. The decision is
 * made once, in the outer component, and each side only gets a boolean, so the two can't both be
 * marked. The same parts serve two layouts: a large one with crown and name, and a small one with
 * a trophy at the photo's corner. No state is kept; everything follows from the props.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { RankingItem } from '#/models/ranking';
import { ImagemAsset } from '#/ui/avatares/ImagemAsset';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { FotoDoRanking } from './FotoDoRanking';
import { formatarPontuacao, formatarPosicao, nomeCapitalizado } from './textos';

interface ConfrontoProps {
  readonly daSessao: RankingItem;
  readonly outro: RankingItem;
  /**
   * Key into the `categorias` of both people. Either of them may have no entry under it.
   */
  readonly categoria: string;
  /** For the comparison in all categories together: larger, and with names. */
  readonly geral?: boolean;
}

/** Compares two people in one category. The one ahead has a trophy. */
export function Confronto({ daSessao, outro, categoria, geral = false }: ConfrontoProps) {
  // Gives undefined for somebody without a place in this category, which the comparison below has
  // to tell apart from a number.
  const posicao = (item: RankingItem) => item.categorias[categoria]?.posicaoRankingEmpresa;
  // A lower number is better: 3 against 5 puts the session's user ahead, and any place beats none.
  // If both are undefined, `estouNaFrente` is false and so is the other side's condition, so
  // nobody is marked.
  const [minha, dele] = [posicao(daSessao), posicao(outro)];
  // If both have the same place, the trophy is the other person's.
  const estouNaFrente = minha !== undefined && (dele === undefined || minha < dele);
  return (
    <View style={estilos.linha}>
      <Lado item={daSessao} categoria={categoria} geral={geral} naFrente={estouNaFrente} />
      <View style={geral ? estilos.versus : estilos.espadas}>
        <ImagemAsset nome={geral ? 'ranking_versus' : 'ranking_espadas'} largura={geral ? 56 : 28} />
      </View>
      <Lado
        item={outro}
        categoria={categoria}
        geral={geral}
        naFrente={!estouNaFrente && dele !== undefined}
      />
    </View>
  );
}

interface LadoProps {
  readonly item: RankingItem;
  readonly categoria: string;
  readonly geral: boolean;
  /**
   * Already decided by the parent, since one side doesn't know the other's place.
   */
  readonly naFrente: boolean;
}

/**
 * One half of the comparison. The small layout doesn't draw the name, so the group's label is what
 * tells screen readers whose score this is. In the large layout the crown's box is there even when
 * empty; without its fixed height, the photo of the person behind would sit higher than the other
 * one.
 */
function Lado({ item, categoria, geral, naFrente }: LadoProps) {
  // The whole entry for the category, not just the number as in the parent. It may be undefined
  // and goes to both formatters like that.
  const posicao = item.categorias[categoria];
  const nome = nomeCapitalizado(item.usuario);
  return (
    <View role="group" aria-label={nome} style={estilos.lado}>
      {geral && (
        <View style={estilos.coroa}>{naFrente && <ImagemAsset nome="ranking_coroa" largura={48} />}</View>
      )}
      <View>
        <FotoDoRanking
          usuario={item.usuario}
          raio={geral ? 34 : 20}
          corDaBorda={naFrente ? AppPalette.realces.amarelo : AppPalette.branco}
          larguraDaBorda={3}
        />
        {!geral && naFrente && (
          <View style={estilos.trofeu}>
            <ImagemAsset nome="ranking_trofeu" largura={14} />
          </View>
        )}
      </View>
      {geral && (
        <Text numberOfLines={2} style={estilos.nome}>
          {nome}
        </Text>
      )}
      <Text style={estilos.pontos}>{formatarPontuacao(posicao)}</Text>
      <Text style={estilos.posicao}>{formatarPosicao(posicao)}</Text>
    </View>
  );
}

/**
 * The margins of the middle images depend on the rest of the column. In the large layout the photo
 * starts 38 below the top: 48 for the crown's box, less 14 of overlap, plus the gap of 4. The
 * small layout has no crown, so its photo starts at 0 and the margin is much smaller. Whoever
 * changes the crown, the gap or a photo's radius has to adjust `versus` or `espadas` too.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row' },
  // As high as the middle of the photos.
  versus: { marginTop: 43 },
  espadas: { marginTop: 9 },
  lado: { flex: 1, alignItems: 'center', gap: 4 },
  coroa: { height: 48, marginBottom: -14, zIndex: 1 },
  trofeu: {
    position: 'absolute',
    right: -14,
    bottom: -2,
    padding: 3,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: AppPalette.realces.amarelo,
    backgroundColor: AppPalette.branco,
  },
  // Grows, so that both scores are at the same height even if one name is longer.
  nome: {
    ...estilosDeTexto.titleMedium,
    ...fonte(500),
    flexGrow: 1,
    textAlign: 'center',
    color: AppPalette.preto87,
  },
  pontos: { ...estilosDeTexto.titleLarge, ...fonte(700), color: AppPalette.preto87 },
  posicao: { ...estilosDeTexto.bodyMedium, color: AppPalette.textoCinza },
});
