import { MinhasViagensPage } from '#/features/viagens/minhas_viagens/MinhasViagensPage';
import { useMenuAdicionar } from './adicionar/useMenuAdicionar';

/** The trips, with all that people can add from the home. */
export const ServicosPage = () => <MinhasViagensPage adicionar={useMenuAdicionar()} />;
