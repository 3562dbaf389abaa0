import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const ClimaPage = () => <PaginaEmPreparo />;
