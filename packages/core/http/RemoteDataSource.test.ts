import { describe, expect, test } from 'vitest';
import { HttpRequestFailure, type HttpStatusException } from '#/base/falhas';
import { inteiro, modelo } from '#/base/modelo';
import { type ClienteHttp, montarEndereco, RemoteDataSource } from './RemoteDataSource';

class Moeda extends modelo('Moeda', { id: inteiro() }) {}

class MoedasDataSource extends RemoteDataSource<Moeda> {
  protected readonly modelo = Moeda;
  async consultar() {
    const resposta = await this.executarGet('7', { nome: 'Água & Luz' });
    this.validarResposta(resposta);
    return this.converterObjeto(resposta);
  }
}

const com = (cliente: ClienteHttp) => new MoedasDataSource(cliente, 'https://x/api/moedas').consultar();
const responder = (status: number, corpo: string) => com(async () => new Response(corpo, { status }));

test('a good reply becomes its record', async () => {
  expect((await responder(200, '{"id": 7}')).id).toBe(7);
});

describe('every other reply fails as a request', () => {
  test.each([
    ['refused with a message', () => responder(400, '{"message":"Plano fechado"}'), 'Plano fechado'],
    ['an error page', () => responder(500, '<html>Erro</html>'), /JSON|token/],
    ['an error without a message', () => responder(500, '[]'), 'Resposta 500 sem mensagem'],
    ['an empty body', () => responder(200, ''), /JSON|end/],
    ['no connection', () => com(() => Promise.reject(new TypeError('Failed to fetch'))), 'Failed to fetch'],
  ])('%s', async (_, pedir, mensagem) => {
    const falha = await pedir().catch((erro: unknown) => erro);
    expect(falha).toBeInstanceOf(HttpRequestFailure);
    const { rootException, context } = falha as HttpRequestFailure;
    expect(rootException?.message).toMatch(mensagem);
    expect(context?.[0]).toBe('/api/moedas/7');
  });

  test('the refusal keeps its status', async () => {
    const falha = (await responder(422, '{"message":"x"}').catch(
      (erro: unknown) => erro,
    )) as HttpRequestFailure;
    expect((falha.rootException as HttpStatusException).status).toBe(422);
  });
});

test.each([
  [{}, 'https://x'],
  [{ a: undefined }, 'https://x'],
  [{ $top: 20, $skip: 0, $select: 'id,nome' }, 'https://x?$top=20&$skip=0&$select=id,nome'],
  [{ nome: 'a&b=c#d+e f' }, 'https://x?nome=a%26b%3Dc%23d%2Be%20f'],
])('the query %j is written as %s', (consulta, endereco) => {
  expect(montarEndereco('https://x', undefined, consulta)).toBe(endereco);
});
