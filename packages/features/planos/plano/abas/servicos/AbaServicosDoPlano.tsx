/*
 * Lists the plan's service items from estado inside the common frame of the tabs. A tap on a line
 * hands its item to abrir, which opens the item's modal together with the current plan and its
 * cancelled flag.
 */
import { useCallback } from 'react';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { LinhaDoItem } from '#/features/planos/plano/abas/LinhaDoItem';
import { ListaDaAba } from '#/features/planos/plano/abas/ListaDaAba';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import type { ItemDePlano } from '#/models/despesas';

/** The tab with the items that belong to travel services. */
export function AbaServicosDoPlano({ estado }: AbaDoPlanoProps) {
  const { plano, itensDeServico, cancelado } = estado;
  // Keeps the same function between renders. Both dependencies are needed, or a tap could open the
  // modal with an outdated plan.
  const abrir = useCallback(
    (item: ItemDePlano) => abrirItemPlanoModal({ item, plano, cancelado, atalho: 'servico' }),
    [plano, cancelado],
  );
  // The key joins both ids, so entries with the same item id but different services stay distinct.
  return (
    <MolduraDaAba estado={estado}>
      <ListaDaAba
        itens={itensDeServico}
        chave={({ id, servico }) => `${id} ${servico?.id}`}
        desenhar={(item) => (
          <LinhaDoItem
            item={item}
            icone={item.servico?.tipo ?? 'Servico'}
            tipo={item.tipo?.nome}
            moeda={plano.moeda}
            aoTocar={abrir}
          />
        )}
        imagem="plano_servicos_vazio"
        ausencia="ausencia_servicos"
      />
    </MolduraDaAba>
  );
}
