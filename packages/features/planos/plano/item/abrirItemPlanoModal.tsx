import { useState } from 'react';
import { useDoEscopo, useOuvir } from '#/base/react';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { Despesa } from '#/models/despesas';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { DespesaPorKmModal } from './DespesaPorKmModal';
import { ItemPlanoModal, type ItemPlanoModalProps } from './ItemPlanoModal';

/** Opens the sheet of an expense or a planned item, with buttons for it. */
export const abrirItemPlanoModal = (props: ItemPlanoModalProps): void =>
  void mostrar(<ItemAtual {...props} />, { tipo: 'folha', rotulo: props.item.nome });

/** The item as it is now: others may decide on it while its sheet is open. */
function ItemAtual(aberto: ItemPlanoModalProps) {
  const { planosAtualizados } = useDoEscopo(PlanoRepository);
  const [{ item, ...props }, mudar] = useState(aberto);
  useOuvir(planosAtualizados.ouvir, ({ itens }) => {
    const plano = itens.find(({ id }) => id === aberto.plano.id);
    const doPlano = aberto.item instanceof Despesa ? plano?.despesas : plano?.planejamento;
    const item = doPlano?.find(({ id }) => id === aberto.item.id);
    if (plano && item) mudar({ ...aberto, plano, item });
  });
  return ehDespesaPorKm(item) ? (
    <DespesaPorKmModal despesa={item} {...props} />
  ) : (
    <ItemPlanoModal item={item} {...props} />
  );
}
