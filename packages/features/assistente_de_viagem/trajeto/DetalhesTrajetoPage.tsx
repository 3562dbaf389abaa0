import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const DetalhesTrajetoPage = () => <PaginaEmPreparo imagem="localizacao" />;
