import { memo } from 'react';
import { ItemSelecionavel } from '#/features/viagens/minhas_viagens/ItemSelecionavel';
import type { CorridaDeTaxi } from '#/models/corridas';
import { CorridaDeTaxiCard } from './CorridaDeTaxiCard';
import { rotaDaCorrida } from './rotaDaCorrida';

interface CorridaDeTaxiListItemProps {
  readonly corrida: CorridaDeTaxi;
  /** Whether the ride is selected; undefined while people can't select any. */
  readonly selecionado: boolean | undefined;
  readonly aoSelecionar: (id: number) => void;
}

/** A ride in the list of trips. It is only drawn anew if it has changed itself. */
export const CorridaDeTaxiListItem = memo(function CorridaDeTaxiListItem({
  corrida,
  selecionado,
  aoSelecionar,
}: CorridaDeTaxiListItemProps) {
  return (
    <ItemSelecionavel
      titulo={rotaDaCorrida(corrida)}
      selecionado={selecionado}
      aoSelecionar={() => aoSelecionar(corrida.id)}
    >
      <CorridaDeTaxiCard corrida={corrida} />
    </ItemSelecionavel>
  );
});
