/*
 * Draws one row of the ranking: photo, name, score, place and, for the top places, a crown.
 * Whether there is a callback for comparing decides everything about it at once: the hint under
 * the score, the arrow, and what a tap does. The logged-in user's row also gets a footer with the
 * place in the wider community. The card keeps no state and copes with a person who has no place
 * in the category.
 */
import { StyleSheet, Text, View } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { RankingItem } from '#/models/ranking';
import { ImagemAsset } from '#/ui/avatares/ImagemAsset';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { FotoDoRanking } from './FotoDoRanking';
import { formatarPontuacao, formatarPosicao, nomeCapitalizado } from './textos';

const { ouro, cinza, vermelhoClaro } = AppPalette.realces;
/** The colours of the crowns, by place. */
const COROAS = [undefined, ouro, cinza, vermelhoClaro];

interface RankingCardProps {
  readonly item: RankingItem;
  /**
   * Key into the item's `categorias`; the list passes the same one to each row.
   */
  readonly categoria: string;
  /** Whether this is the logged-in user. */
  readonly ehDaSessao: boolean;
  /** Opens the comparison; missing if there is nobody to compare with. */
  readonly aoComparar: (() => void) | undefined;
}

/** A person's place in a category. */
export function RankingCard({ item, categoria, ehDaSessao, aoComparar }: RankingCardProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  // Undefined without a place in this category. The row is still drawn, but has neither crown nor
  // footer.
  const posicao = item.categorias[categoria];
  // Place 1 gives `ouro`, 2 `cinza` and 3 `vermelhoClaro`. A missing place becomes 0, whose slot
  // is empty, and 4 or more lies beyond the end, so both give no crown. The place counts and not
  // the row, so people with equal places get equal crowns.
  const coroa = COROAS[posicao?.posicaoRankingEmpresa ?? 0];
  return (
    <CardArredondado
      inicio={<FotoDoRanking usuario={item.usuario} raio={20} />}
      titulo={nomeCapitalizado(item.usuario)}
      subtitulo={
        <Text style={estilos.subtitulo}>
          {preencherParametros(translate('pontuacao'), [formatarPontuacao(posicao)])}
          {aoComparar && (
            <Text
              style={[estilos.comparar, { color: primaria }]}
            >{`\n${translate('comparar_com_voce')}`}</Text>
          )}
        </Text>
      }
      fim={
        <View style={estilos.fim}>
          {coroa && <IconeTipoItem tipo="Coroa" tamanho={14} cor={coroa} />}
          <Text style={estilos.posicao}>{formatarPosicao(posicao)}</Text>
          {aoComparar && <ImagemAsset nome="ranking_ir_para_versus" largura={32} />}
        </View>
      }
      rodape={
        ehDaSessao &&
        posicao && (
          <Text style={[estilos.comunidade, { backgroundColor: primaria, color: sobrePrimaria }]}>
            {preencherParametros(translate('sua_posicao_comunidade_quelvar'), [
              String(posicao.posicaoRankingComunidadeQuelvar),
            ])}
          </Text>
        )
      }
      aoTocar={aoComparar}
    />
  );
}

/**
 * `comparar` sets only the weight because its text is nested in the one with `subtitulo` and
 * inherits size, line height and colour from it.
 */
const estilos = StyleSheet.create({
  subtitulo: { ...estilosDeTexto.bodyMedium, lineHeight: 17, color: AppPalette.textoCinza },
  comparar: fonte(500),
  fim: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  posicao: { ...estilosDeTexto.titleMedium, ...fonte(700), color: AppPalette.preto87 },
  comunidade: { ...estilosDeTexto.bodyMedium, paddingHorizontal: 14, paddingVertical: 8 },
});
