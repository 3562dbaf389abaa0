import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const NovaConversaPage = () => (
  <PaginaEmPreparo titulo="Nova conversa" texto="Aqui você vai escolher com quem conversar." />
);
