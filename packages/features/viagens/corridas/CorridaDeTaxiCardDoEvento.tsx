import { VincularAPlanoButton } from '#/features/viagens/cartoes/VincularAPlanoButton';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { CorridaDeTaxi } from '#/models/corridas';
import { CorridaDeTaxiCard } from './CorridaDeTaxiCard';
import { rotaDaCorrida } from './rotaDaCorrida';

/** A ride in the agenda. */
export const CorridaDeTaxiCardDoEvento = ({ objeto: corrida }: CartaoProps<CorridaDeTaxi>) => (
  <CorridaDeTaxiCard
    corrida={corrida}
    rodape={<VincularAPlanoButton viagem={corrida} de={rotaDaCorrida(corrida)} />}
  />
);
