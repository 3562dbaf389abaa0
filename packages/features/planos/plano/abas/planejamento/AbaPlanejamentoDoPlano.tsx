/*
 * Lists the plan's `planejamentos` as rows in the frame and list that the tabs share. A tap on a
 * row opens the item in a modal, and the add button opens the page 'planejamento/new' for this
 * plan. The data comes from `estado`, and no events are sent from here.
 */
import { useCallback } from 'react';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { LinhaDoItem } from '#/features/planos/plano/abas/LinhaDoItem';
import { ListaDaAba } from '#/features/planos/plano/abas/ListaDaAba';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { abrirPaginaDoPlano } from '#/features/planos/plano/abrirPaginaDoPlano';
import { podeAdicionarAdiantamento } from '#/features/planos/plano/direitos';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import type { ItemDePlano } from '#/models/despesas';

/** The tab with the planned items, except for travel services. */
export function AbaPlanejamentoDoPlano({ estado, usuario }: AbaDoPlanoProps) {
  const { plano, planejamentos, cancelado } = estado;
  const planos = useDoEscopo(PlanoRepository);
  const rotulo = translate('adicionar_adiantamento');
  // The label of the button is also the title of the page it opens.
  const aoTocar = () =>
    abrirPaginaDoPlano(planos, { idPlano: plano.id, pagina: 'planejamento/new', titulo: rotulo });
  // Keeps its identity until the plan or its cancelled flag changes, so that the rows get the same
  // `aoTocar` between renders.
  const abrir = useCallback(
    (item: ItemDePlano) => abrirItemPlanoModal({ item, plano, cancelado }),
    [plano, cancelado],
  );
  // An item may have no `tipo`; the icon then falls back to an empty name and the type stays
  // undefined. The currency comes from the plan and not from the item.
  return (
    <MolduraDaAba
      estado={estado}
      adicionar={podeAdicionarAdiantamento(usuario, plano) && { rotulo, aoTocar }}
    >
      <ListaDaAba
        itens={planejamentos}
        chave={({ id }) => String(id)}
        desenhar={(item) => (
          <LinhaDoItem
            item={item}
            icone={item.tipo?.categoria ?? ''}
            tipo={item.tipo?.nome}
            moeda={plano.moeda}
            status={item.status}
            aoTocar={abrir}
          />
        )}
        imagem="plano_planejamento_vazio"
        ausencia="ausencia_de_itens"
      />
    </MolduraDaAba>
  );
}
