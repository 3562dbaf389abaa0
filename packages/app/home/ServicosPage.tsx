import { MinhasViagensPage } from '#/features/viagens/minhas_viagens/MinhasViagensPage';
import { useMenuAdicionar } from './adicionar/useMenuAdicionar';

/** The list of trips, with the same button to add something as the home screen. */
export const ServicosPage = () => <MinhasViagensPage adicionar={useMenuAdicionar()} />;
