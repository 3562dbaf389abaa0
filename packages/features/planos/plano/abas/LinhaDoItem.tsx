/*
 * Draws one item of a plan as a card with its icon, name, dates and amount, and hands the item
 * back when people tap it. The row is memoised, so a caller gains from that only if it passes the
 * same `aoTocar` function on each render.
 */
import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { valorQueVale } from '#/features/planos/cartoes/valorDoItem';
import type { ItemDePlano } from '#/models/despesas';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData, formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface LinhaDoItemProps {
  readonly item: ItemDePlano;
  /** The type for `IconeTipoItem`. */
  readonly icone: string;
  /** The currency of the plan. */
  readonly moeda: string;
  readonly tipo?: string | undefined;
  readonly status?: string | undefined;
  readonly aoTocar: (item: ItemDePlano) => void;
}

/** A planned or booked item, with its amount in the plan's currency. */
export const LinhaDoItem = memo(function LinhaDoItem({
  item,
  icone,
  moeda,
  tipo,
  status,
  aoTocar,
}: LinhaDoItemProps) {
  const { secundaria } = usePaleta();
  // The default replaces undefined, but not 0: a converted total of 0 beside a base of 100 shows
  // 0, while a missing one shows the base amount.
  const { valorBase, totalConvertido = valorBase } = valorQueVale(item);
  return (
    <CardArredondado
      inicio={<IconeTipoItem tipo={icone} tamanho={24} cor={secundaria} corDoFundo={AppPalette.fundoClaro} />}
      titulo={item.nome || '<Não Identificado>'}
      subtitulo={
        <>
          {tipo && <Text style={estilos.detalhe}>{tipo}</Text>}
          <Text style={estilos.detalhe}>{periodoDe(item)}</Text>
        </>
      }
      fim={formatarValorComMoeda(totalConvertido, moeda)}
      status={status}
      aoTocar={() => aoTocar(item)}
    />
  );
});

function periodoDe({ data, dataFim = data }: ItemDePlano): string {
  // An item without an end counts as ending when it starts. The formatted texts are compared, not
  // the dates, so two times on the same day give one date, while 05/03/2024 and 07/03/2024 give a
  // period.
  const [de, ate] = [formatarData(data), formatarData(dataFim)];
  return de === ate ? de : preencherParametros(translate('periodo_de_datas'), [de, ate]);
}

const estilos = StyleSheet.create({
  detalhe: { ...estilosDeTexto.bodyMedium, lineHeight: 16, color: AppPalette.textoCinza },
});
