/*
 * Builds failures by hand or lets `comFalhasDe` build them, then reads back what each layer keeps:
 * the place, the cause, what began it, and the texts made for logs and for people. The same
 * `repositorio` and `recusa` serve several tests, and nothing here changes them.
 */
import { expect, test } from 'vitest';
import {
  comFalhasDe,
  criarFalhaDeRequisicao,
  criarFalhaInterna,
  GeneralException,
  HttpRequestFailure,
  HttpStatusException,
  motivoDoBackend,
  RepositoryError,
  RepositoryException,
  SemSessaoException,
  StoreError,
  textoDaFalha,
  WrappedException,
} from './falhas';

/**
 * `comFalhasDe` reads `falhas`, while the area and the key in the failures come from the class
 * name, so renaming this class breaks the expected texts.
 */
class PlanoRepository {
  readonly falhas = { pacote: 'planos', texto: 'Erro no tratamento de erros em Plano Repository' };
}
const repositorio = new PlanoRepository();
const recusa = new HttpStatusException('Plano fechado', 422, '{"senha":"x1"}', 'https://x/planos');

test('a refused request keeps its way up: repository, request, status', () => {
  const pedido = new HttpRequestFailure({
    acao: 'GET',
    area: '/planos',
    cause: new WrappedException(recusa),
    context: ['/planos', '{"cpf":"1"}', ''],
  });
  const falha = criarFalhaDeRequisicao('fecharPlano', pedido, 'planos', repositorio);
  expect(falha).toMatchObject({
    area: 'PlanoRepository',
    acao: 'fecharPlano',
    key: 'repository_PlanoRepository',
  });
  // `pedido` is a failure already, so it becomes the cause as it is, without another wrapper.
  expect(falha.cause).toBe(pedido);
  expect(falha.rootException).toBe(recusa);
  // The `WrappedException` adds no link of its own to the text, and the body with the password
  // isn't printed.
  expect(textoDaFalha(falha)).toBe(
    'RepositoryException fecharPlano PlanoRepository ← GET /planos ← HttpStatusException(422, Plano fechado, https://x/planos)',
  );
});

test('a fault of our own is fatal when it or its cause is', () => {
  const erro = new TypeError('x');
  expect(criarFalhaInterna('a', erro, 'planos', repositorio).fatal).toBe(false);
  const fatal = criarFalhaInterna('a', erro, 'planos', repositorio, { fatal: true });
  expect([fatal.fatal, fatal.rootError]).toEqual([true, erro]);
  // `b` isn't called fatal itself: it takes that from its cause. `rootError` passes through both
  // failures to the `TypeError`.
  const acima = criarFalhaInterna('b', fatal, 'planos', repositorio);
  expect([acima.fatal, acima.cause, acima.rootError]).toEqual([true, fatal, erro]);
});

test.each([
  ['an exception', new SemSessaoException(), RepositoryException],
  ['a fault of our own', new RangeError('x'), RepositoryError],
  ['anything else', 'x', GeneralException],
])('%s leaves a repository as a failure of its own kind', async (_, jogado, tipo) => {
  const falha = await comFalhasDe(repositorio, 'consultarTodos', () => Promise.reject(jogado)).catch(
    (erro) => erro,
  );
  expect(falha).toBeInstanceOf(tipo);
});

// The 241 letters are cut to 240 and three dots. "hotéis sem" holds "is" before a space, but after
// a letter, so it doesn't count as English. The 401 and the 500 have readable texts and still give
// nothing.
test.each([
  [422, 'O prazo terminou ontem.', 'O prazo terminou ontem.'],
  [403, 'x'.repeat(241), `${'x'.repeat(240)}...`],
  [422, 'Há hotéis sem reserva.', 'Há hotéis sem reserva.'],
  [400, 'Operation is not valid due to the current state of the object.', undefined],
  [400, 'System.FormatException: plano', undefined],
  [404, '', undefined],
  [401, 'Sessão expirada.', undefined],
  [500, 'Erro interno do servidor.', undefined],
])('of a refusal with %i, people read only what is meant for them: %s', (status, message, esperado) => {
  const erro = criarFalhaDeRequisicao(
    'fecharPlano',
    new HttpStatusException(message, status, '', ''),
    'planos',
    repositorio,
  );
  expect(motivoDoBackend(erro)).toBe(esperado);
});

test('failures equal by what they say, not by their key; their texts hide secrets', () => {
  const dados = { acao: 'put', area: 'PlanosStore', package: 'planos' };
  // The compared list holds undefined where the key would stand, so `a` and `b` make no
  // difference, while another `acao` does.
  expect(new StoreError({ ...dados, key: 'a' }).igualA(new StoreError({ ...dados, key: 'b' }))).toBe(true);
  expect(new StoreError(dados).igualA(new StoreError({ ...dados, acao: 'add' }))).toBe(false);
  expect(new StoreError(dados).detalhes).toEqual(['null']);
  expect(String(new StoreError({ ...dados, context: [{ senha: 'x1' }] }))).toBe(
    'StoreError(false, null, planos, PlanosStore, put, null, null, [{senha: ***}])',
  );
  expect([String(new GeneralException('X')), String(new SemSessaoException())]).toEqual([
    'Exception: X',
    'SemSessaoException',
  ]);
});
