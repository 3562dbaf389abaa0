/*
 * Checks that ranking records survive the way between JSON, model and store, and that a score may
 * come as a number or as numeric text. Both fixtures have the back-end's shape: `posicao` wraps a
 * given score in one category's record, and `item` holds two such records under their category
 * keys.
 */
import { expect, test } from 'vitest';
import { CategoriasDoRanking, NomeInternacionalizado, PosicaoNoRanking, RankingItem } from './ranking';

const posicao = (valor: unknown) => ({
  valor,
  posicaoRankingLicenciado: 3,
  posicaoRankingEmpresa: 1,
  posicaoRankingComunidadeQuelvar: 120,
});

const item = {
  id: 7,
  usuario: { id: 7, nome: 'Ana Duarte', licenciado: 121, empresa: 41, grupoEmpresa: 4, idImagemPerfil: 3 },
  categorias: { antecedencia: posicao('12.5'), economia: posicao(7) },
};

test("a user's places stand under their categories, in JSON and in the store", () => {
  const lido = RankingItem.fromJson(item);
  expect(lido.categorias['antecedencia']).toBeInstanceOf(PosicaoNoRanking);
  expect(lido).toMatchObject({
    usuario: { idLicenciado: 121, idEmpresa: 41, idGrupoEmpresa: 4 },
    categorias: {
      antecedencia: { valor: 12.5 },
      economia: { valor: 7, posicaoRankingComunidadeQuelvar: 120 },
    },
  });
  // The score that came as the text '12.5' goes out as the number 12.5.
  expect(lido.toJson()['categorias']).toEqual({ antecedencia: posicao(12.5), economia: posicao(7) });
  expect(RankingItem.fromMap(lido.toMap()).igualA(lido)).toBe(true);
  // Emptying the map must break equality, which proves that the comparison above looks at the
  // categories at all.
  expect(lido.igualA(lido.copyWith({ categorias: {} }))).toBe(false);
});

// An unreadable score fails the reading; neither an empty text nor null becomes 0.
test.each(['abc', '', null])('a score of %j is refused', (valor) => {
  expect(() => PosicaoNoRanking.fromJson(posicao(valor))).toThrow('valor: esperava um número');
});

test('the reply with the categories is itself the map of their names', () => {
  const nome = { ptBR: 'Economia', enGB: 'Savings', esES: 'Ahorro' };
  const categorias = CategoriasDoRanking.fromJson({ economia: nome });
  expect(categorias.categorias['economia']?.igualA(new NomeInternacionalizado(nome))).toBe(true);
  expect(CategoriasDoRanking.fromMap(categorias.toMap()).igualA(categorias)).toBe(true);
});
