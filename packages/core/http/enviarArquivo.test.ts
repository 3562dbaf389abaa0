/*
 * Uploads pictures through a small data source to a test back-end, and checks what the back-end
 * got. The first test runs with and without a progress callback: it lets the session expire, sends
 * the bytes, looks at the recorded requests and then reads the stored picture back. The other two
 * make the login or the connection fail, and expect the upload to fail with it.
 */
import { expect, test } from 'vitest';
import { inteiro, modelo, texto } from '#/base/modelo';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { backendDeTeste, entrar } from '../../../backend/testes/cliente';
import { usarXmlHttpRequest } from '../../../backend/testes/usarXmlHttpRequest';
import { ClienteAberto } from './ClienteAberto';
import type { AoProgredir } from './ClienteHttp';
import { RemoteDataSource } from './RemoteDataSource';

const ACESSO = 'POST /api/core.1/acesso';
const ENVIO = 'POST /api/core.1/expense/comprovantes';

class Comprovante extends modelo('Comprovante', { id: inteiro(), nome: texto(), contentType: texto() }) {}

class ComprovantesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes';
  async enviar(bytes: Uint8Array, aoProgredir?: AoProgredir) {
    const arquivo = { nome: 'nota "1" é.jpeg', tipoDeConteudo: 'image/jpeg', bytes };
    const resposta = await this.enviarMultipart(arquivo, { aoProgredir });
    return this.converterObjeto(Comprovante, this.validarResposta(resposta));
  }
}

// Awaited at the top level, so it has finished before the tests below are registered and run.
await usarXmlHttpRequest();

test.each([
  ['without reporting its progress', undefined],
  ['reporting its progress', () => undefined],
])('a picture sent %s arrives unchanged and at once, even in an old session', async (_, aoProgredir) => {
  const backend = await backendDeTeste();
  const comprovantes = new ComprovantesDataSource(await apiDe('ana', backend));
  backend.expireTokens();
  // Forgets the requests made so far, so that the list below begins with the upload's own.
  backend.requests.length = 0;
  // Contains all kinds of bytes, also line ends and hyphens.
  const foto = Uint8Array.from({ length: 300_000 }, (_, i) => (i * 7) % 256);

  const { id, nome, contentType } = await comprovantes.enviar(foto, aoProgredir);
  expect([nome, contentType]).toEqual(['nota "1" é.jpeg', 'image/jpeg']);
  const pedidos = backend.requests.map(({ method, path }) => `${method} ${path}`);
  // One login, then one upload: a second ENVIO would mean that the whole picture was sent twice.
  expect(pedidos.filter((pedido) => pedido.startsWith('POST'))).toEqual([ACESSO, ENVIO]);

  const { token = '' } = await entrar(backend, 'ana');
  const imagem = `${backend.endereco}/api/core.1/expense/comprovantes/${id}/imagem`;
  // Read with a plain `fetch` and a token of its own, so the comparison doesn't depend on the data
  // source that sent the picture.
  const guardada = await (await fetch(imagem, { headers: { SecurityToken: token } })).arrayBuffer();
  expect(Buffer.from(guardada).equals(foto)).toBe(true);
});

test('a picture is only sent after the login', async () => {
  const backend = await backendDeTeste();
  const comprovantes = new ComprovantesDataSource(await apiDe('ana', backend));
  backend.requests.length = 0;
  backend.fail(ACESSO, { status: 500 });
  await expect(comprovantes.enviar(new Uint8Array(9))).rejects.toThrow();
  // The one request is the failed login; the picture didn't follow it.
  expect(backend.requests).toHaveLength(1);
});

test('an upload without a connection fails', async () => {
  const backend = await backendDeTeste();
  const comprovantes = new ComprovantesDataSource(new ClienteAberto(backend.endereco));
  await backend.fechar();
  await expect(comprovantes.enviar(new Uint8Array(9), () => undefined)).rejects.toMatchObject({
    rootException: { message: 'Sem resposta do servidor' },
  });
});
