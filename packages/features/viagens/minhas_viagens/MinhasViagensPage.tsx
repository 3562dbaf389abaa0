import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const MinhasViagensPage = () => (
  <PaginaEmPreparo
    titulo="Viagens"
    texto="Aqui vão ficar suas viagens, com voos, hotéis e carros."
    imagem="minhas_viagens_vazio"
    paginaWeb="empresa/Pedidos.aspx"
  />
);
