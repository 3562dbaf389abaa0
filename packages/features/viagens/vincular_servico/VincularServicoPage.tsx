import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const VincularServicoPage = () => (
  <PaginaEmPreparo
    titulo="Vincular a um plano"
    texto="Aqui você vai levar os gastos de uma viagem para um plano."
    imagem="plano_servicos_vazio"
  />
);
