import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

/** Stands here until the web view does. */
export const WebViewPage = () => (
  <PaginaEmPreparo titulo="Site" texto="Aqui vão abrir as páginas do site." imagem="sem_conexao" />
);
