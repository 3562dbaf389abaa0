import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const VincularServicoPage = () => <PaginaEmPreparo imagem="plano_servicos_vazio" />;
