import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const ConversasPage = () => (
  <PaginaEmPreparo titulo="Conversas" texto="Aqui vão ficar suas conversas sobre planos e viagens." />
);
