import { expect, test } from 'vitest';
import { NomeInternacionalizado, PosicaoNoRanking } from '#/models/ranking';
import { formatarPontuacao, nomeDaCategoria } from './textos';

test.each([
  [90, '90'],
  [87.5, '87,5'],
  [7.25, '7,25'],
  [1200, '1200'],
  [0, '0'],
])('a score of %s is written %s', (valor, escrito) => {
  const lugares = {
    posicaoRankingLicenciado: 1,
    posicaoRankingEmpresa: 1,
    posicaoRankingComunidadeQuelvar: 1,
  };
  expect(formatarPontuacao(new PosicaoNoRanking({ valor, ...lugares }))).toBe(escrito);
});

test.each([
  ['MaisViagens', 'Mais Viagens'],
  ['Geral', 'Geral'],
  ['Antecedência média', 'Antecedência Média'],
])('the category %s is shown as %s', (ptBR, mostrado) => {
  expect(nomeDaCategoria(new NomeInternacionalizado({ ptBR, enGB: '', esES: '' }))).toBe(mostrado);
});
