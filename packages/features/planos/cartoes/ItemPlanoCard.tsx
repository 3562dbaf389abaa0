import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData, formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { ehDespesaPorKm } from './ehDespesaPorKm';

interface ItemPlanoCardProps {
  readonly item: ItemDePlano;
  /** Usually opens the item's sheet. */
  readonly aoTocar?: ((item: ItemDePlano) => void) | undefined;
  /** In place of the date. */
  readonly exibirCategoria?: boolean | undefined;
  readonly exibirStatus?: boolean | undefined;
  readonly rodape?: ReactNode;
}

/** An expense or a planned item of a plan. */
export const ItemPlanoCard = memo(function ItemPlanoCard({
  item,
  aoTocar,
  exibirCategoria = false,
  exibirStatus = false,
  rodape,
}: ItemPlanoCardProps) {
  const ehDespesa = item instanceof Despesa;
  const { laranja, azul, vermelhoPalido } = AppPalette.material;
  return (
    <Pressable role={aoTocar ? 'button' : undefined} disabled={!aoTocar} onPress={() => aoTocar?.(item)}>
      <CardArredondado
        inicio={
          <IconeTipoItem
            tipo={ehDespesaPorKm(item) ? 'DespesaPorKm' : (item.tipo?.categoria ?? '')}
            tamanho={24}
            cor={ehDespesa ? laranja : azul}
          />
        }
        titulo={item.nome}
        subtitulo={
          <View style={estilos.subtitulo}>
            <Text style={estilos.texto}>{exibirCategoria ? categoriaDe(item) : formatarData(item.data)}</Text>
            {exibirStatus && <StatusChip status={item.status} />}
          </View>
        }
        fim={valorDe(item)}
        rodape={rodape}
        cor={ehDespesa && item.ehDespesaOffline ? vermelhoPalido : undefined}
      />
    </Pressable>
  );
});

function categoriaDe({ tipo }: ItemDePlano): string {
  const categoria = tipo?.categoria || '-';
  if (categoria === 'Alimentacao') return translate('alimentacao');
  return categoria === 'Escritorio' ? translate('escritorio') : categoria;
}

/** In the item's own currency, or the kilometres. */
function valorDe(item: ItemDePlano): string {
  const { valorBase, total = valorBase } = item.valor;
  return ehDespesaPorKm(item) ? `${valorBase.toFixed(2)} km` : formatarValorComMoeda(total, item.moeda ?? '');
}

const estilos = StyleSheet.create({
  subtitulo: { gap: 4 },
  texto: { ...estilosDeTexto.bodySmall, color: AppPalette.textoCinza },
});
