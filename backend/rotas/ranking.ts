/*
 * Answers with the ranking of all or of chosen users, either whole or for one category, and lists
 * the categories.
 */
import { CATEGORIAS_DO_RANKING, ranking as todos } from '../dados/ranking';
import type { Recurso } from '../nucleo/rotas';

export const ranking: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/reports.1/ranking/0/GetRanking', ['RankingItem'], (r) => {
    // filtrarUsuarioDaSessao wins over idsUsuarios. Without a set of ids, everyone is kept.
    const ids = r.query('filtrarUsuarioDaSessao') === 'true' ? new Set([r.usuario.id]) : r.ids('idsUsuarios');
    const categoria = r.query('categoria') ?? 'todas';
    const achados = dados.ler(todos).filter(({ usuario }) => !ids || ids.has(usuario.id));
    if (categoria === 'todas') return r.pagina(achados);
    // For one category: the best first, with only their places in this category.
    const naCategoria = achados.flatMap((item) => {
      // Users without a place in this category are dropped. The others are copied, so the stored
      // items keep all their categories and their own posicao.
      const lugar = item.categorias[categoria];
      return lugar
        ? [{ ...item, categorias: { [categoria]: lugar }, posicao: lugar.posicaoRankingLicenciado }]
        : [];
    });
    // Sorts the new array from flatMap, so the stored order doesn't change.
    return r.pagina(naCategoria.sort((a, b) => a.posicao - b.posicao));
  });

  rotas.get('/api/reports.1/ranking/0/GetCategorias', { '*': { ptBR: 't', enGB: 't', esES: 't' } }, () => ({
    ...CATEGORIAS_DO_RANKING,
  }));
};
