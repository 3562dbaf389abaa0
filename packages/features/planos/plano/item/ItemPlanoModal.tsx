import { translate } from '#/core/i18n/traducoes';
import { valorDoItem } from '#/features/planos/cartoes/valorDoItem';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { DetalhesEmFolha } from '#/ui/dialogos/DetalhesEmFolha';
import { formatarData } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { usePaleta } from '#/ui/paleta';
import { AcoesDoItem } from './AcoesDoItem';

export interface ItemPlanoModalProps {
  readonly item: ItemDePlano;
  readonly plano: Plano;
  /** What the sheet has a button for: the plan if it isn't on the screen, or the trip of a travel service. */
  readonly atalho?: 'plano' | 'servico' | undefined;
  /** Whether the plan was cancelled. Then people can only read the item. */
  readonly cancelado?: boolean;
}

export function ItemPlanoModal(props: ItemPlanoModalProps) {
  const { item, plano, atalho, cancelado } = props;
  const { sobrePrimaria } = usePaleta();
  const icone = (atalho === 'servico' ? item.servico?.tipo : item.tipo?.categoria) ?? '';
  return (
    <DetalhesEmFolha
      icone={<IconeTipoItem tipo={icone} tamanho={28} cor={sobrePrimaria} />}
      titulo={item.nome}
      subtitulo={item.tipo?.nome}
      quantia={valorDoItem(item)}
      status={item.status}
      dados={[
        { icone: 'event', texto: periodoDe(item) },
        { icone: 'list-alt', texto: `${translate('plano')} - #${item.idPlano ?? plano.id}` },
        { icone: 'person-outline', texto: plano.favorecido.nome },
      ]}
    >
      {!cancelado && <AcoesDoItem {...props} />}
    </DetalhesEmFolha>
  );
}

function periodoDe({ data, dataFim = data }: ItemDePlano): string {
  const [de, ate] = [formatarData(data), formatarData(dataFim)];
  return de === ate ? de : `${de} - ${ate}`;
}
