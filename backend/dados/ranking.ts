/*
 * Derives the ranking entries from fixed orders of people's ids. A person's place in each
 * category's list gives both the position and the points, so reordering a list is enough to change
 * them.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { pessoas } from './pessoas';

export const CATEGORIAS_DO_RANKING = {
  geral: { ptBR: 'Geral', enGB: 'Overall', esES: 'General' },
  economia: { ptBR: 'Economia', enGB: 'Savings', esES: 'Ahorro' },
  antecedencia: { ptBR: 'Antecedência', enGB: 'Booking ahead', esES: 'Anticipación' },
};

/**
 * The ids of the people in each category, the best first. In the first one Ana is in eleventh place, so
 * just outside the list of ten.
 */
const POSICOES: Readonly<Record<string, readonly number[]>> = {
  geral: [9, 12, 16, 8, 10, 15, 18, 11, 13, 17, 7, 14],
  economia: [16, 9, 7, 12, 18, 8, 14, 10, 15, 17, 11, 13],
  antecedencia: [12, 8, 9, 15, 7, 16, 10, 17, 13, 18, 14, 11],
};

/**
 * Only the first list decides who is included, so the others must hold the same ids. The result
 * keeps the order of `pessoas`, not that of the ranking.
 */
export const ranking = (dados: Dados): Registro<'RankingItem'>[] =>
  dados
    .ler(pessoas)
    .filter(({ id, idLicenciado }) => idLicenciado === 121 && POSICOES['geral']?.includes(id))
    .map(({ id, nome, empresa, idLicenciado, imagemPerfil }) => ({
      id: 8000 + id,
      usuario: {
        id,
        nome,
        licenciado: idLicenciado,
        empresa: empresa.id,
        grupoEmpresa: empresa.grupo?.id ?? 0,
        idImagemPerfil: imagemPerfil?.id,
      },
      categorias: Object.fromEntries(
        Object.entries(POSICOES).map(([categoria, ordem]) => {
          // Counts from 1: the first gets 980 - 61.5 = 918.5 points, the twelfth 242. An id that
          // isn't in the list would get position 0.
          const posicao = ordem.indexOf(id) + 1;
          return [
            categoria,
            {
              valor: 980 - posicao * 61.5,
              posicaoRankingLicenciado: posicao,
              posicaoRankingEmpresa: posicao,
              posicaoRankingComunidadeQuelvar: posicao * 14 + 3,
            },
          ];
        }),
      ),
    }));
