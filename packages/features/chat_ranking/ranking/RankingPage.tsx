import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const RankingPage = () => (
  <PaginaEmPreparo
    titulo="Ranking"
    texto="Aqui você vai ver sua posição entre os colegas."
    imagem="ranking_trofeu_quelvar"
  />
);
