import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';

export const RankingPage = () => <PaginaEmPreparo titulo="Ranking" imagem="ranking_trofeu_quelvar" />;
