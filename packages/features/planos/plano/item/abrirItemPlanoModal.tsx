import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { DespesaPorKmModal } from './DespesaPorKmModal';
import { ItemPlanoModal, type ItemPlanoModalProps } from './ItemPlanoModal';

/** Opens the sheet of an expense or a planned item, with buttons for it. */
export const abrirItemPlanoModal = ({ item, ...props }: ItemPlanoModalProps): void =>
  void mostrar(
    ehDespesaPorKm(item) ? (
      <DespesaPorKmModal despesa={item} {...props} />
    ) : (
      <ItemPlanoModal item={item} {...props} />
    ),
    { tipo: 'folha', rotulo: item.nome },
  );
