import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { DespesaPorKmModal } from './DespesaPorKmModal';
import { ItemPlanoModal, type ItemPlanoModalProps } from './ItemPlanoModal';

/** Shows one expense or planned item, with what can be done about it. */
export const abrirItemPlanoModal = ({ item, ...props }: ItemPlanoModalProps): void =>
  void mostrar(
    ehDespesaPorKm(item) ? (
      <DespesaPorKmModal despesa={item} {...props} />
    ) : (
      <ItemPlanoModal item={item} {...props} />
    ),
    { tipo: 'folha', rotulo: item.nome },
  );
