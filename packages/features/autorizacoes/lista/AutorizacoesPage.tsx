import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const AutorizacoesPage = () => (
  <PaginaEmPreparo
    titulo="Autorizações"
    texto="Aqui você vai autorizar ou recusar os planos que esperam por você."
  />
);
