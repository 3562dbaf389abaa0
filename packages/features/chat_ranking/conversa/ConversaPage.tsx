import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const ConversaPage = () => (
  <PaginaEmPreparo titulo="Conversa" texto="Aqui você vai trocar mensagens sobre um plano ou uma viagem." />
);
