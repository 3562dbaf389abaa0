import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const AutorizacoesTravelPage = () => (
  <PaginaEmPreparo
    titulo="Autorizações"
    texto="Aqui você vai autorizar ou recusar pedidos de viagem."
    paginaWeb="empresa/Pedidos.aspx"
  />
);
