import { memo, type ReactNode } from 'react';
import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { motivoDaFotoRecusada } from '#/features/despesas/dados/ComprovantesDataSource';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { formatarData } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { ehDespesaPorKm } from './ehDespesaPorKm';
import { quantiaDoItem, valorDoItem } from './valorDoItem';

interface ItemPlanoCardProps {
  readonly item: ItemDePlano;
  /** Called when people tap the card; it usually opens the item's sheet. */
  readonly aoTocar?: ((item: ItemDePlano) => void) | undefined;
  /** Shows the category instead of the date. */
  readonly exibirCategoria?: boolean | undefined;
  readonly exibirStatus?: boolean | undefined;
  /** Shows the amount of a recorded drive instead of its kilometres. */
  readonly exibirQuantia?: boolean | undefined;
  readonly rodape?: ReactNode;
}

/** The card of an expense or a planned item. */
export const ItemPlanoCard = memo(function ItemPlanoCard({
  item,
  aoTocar,
  exibirCategoria = false,
  exibirStatus = false,
  exibirQuantia = false,
  rodape,
}: ItemPlanoCardProps) {
  const ehDespesa = item instanceof Despesa;
  const { laranja, azul, vermelhoPalido } = AppPalette.material;
  const detalhe = exibirCategoria ? categoriaDe(item) : formatarData(item.data);
  return (
    <CardArredondado
      inicio={
        <IconeTipoItem
          tipo={ehDespesaPorKm(item) ? 'DespesaPorKm' : (item.tipo?.categoria ?? '')}
          tamanho={24}
          cor={ehDespesa ? laranja : azul}
          corDoFundo={AppPalette.fundoClaro}
        />
      }
      titulo={item.nome}
      subtitulo={(ehDespesa && recusaDe(item)) || detalhe}
      fim={exibirQuantia ? quantiaDoItem(item) : valorDoItem(item)}
      status={exibirStatus ? item.status : undefined}
      rodape={rodape}
      cor={ehDespesa && item.ehDespesaOffline ? vermelhoPalido : undefined}
      aoTocar={aoTocar && (() => aoTocar(item))}
    />
  );
});

/** Why an expense still waits on the device, if people can do something about it. */
function recusaDe(despesa: Despesa): string | undefined {
  const { fotoRecusada, planoInvalido, motivoFalhaUltimaSincronizacao } = despesa;
  if (fotoRecusada) return translate(motivoDaFotoRecusada(despesa));
  return planoInvalido
    ? translate('plano_invalido_cadastrar_despesa_titulo')
    : motivoFalhaUltimaSincronizacao;
}

function categoriaDe({ tipo }: ItemDePlano): string {
  const categoria = tipo?.categoria || '-';
  return traducaoSeHouver(categoria.toLowerCase()) ?? categoria;
}
