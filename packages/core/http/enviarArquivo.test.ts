import { expect, test, vi } from 'vitest';
import { inteiro, modelo, texto } from '#/base/modelo';
import { backendDeTeste, entrar } from '../../../backend/testes/cliente';
import { ClienteAberto } from './ClienteAberto';
import type { AoProgredir } from './ClienteHttp';
import { RemoteDataSource } from './RemoteDataSource';

class Comprovante extends modelo('Comprovante', { id: inteiro(), nome: texto(), contentType: texto() }) {}

class ComprovantesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes';
  async enviar(bytes: Uint8Array, headers: Record<string, string>, aoProgredir?: AoProgredir) {
    const arquivo = { nome: 'nota "1" é.jpeg', tipo: 'image/jpeg', bytes };
    const resposta = await this.enviarArquivo(arquivo, { headers, aoProgredir });
    return this.converterObjeto(Comprovante, this.validarResposta(resposta));
  }
}

// Node has none of its own.
const { JSDOM, VirtualConsole } = await vi.importActual<{
  readonly JSDOM: new (html: string, opcoes: object) => { readonly window: typeof globalThis };
  readonly VirtualConsole: new () => object;
}>('jsdom');
const { window } = new JSDOM('', { virtualConsole: new VirtualConsole() });
vi.stubGlobal('XMLHttpRequest', window.XMLHttpRequest);

test.each([
  ['in silence', undefined],
  ['with its progress', () => undefined],
])('a picture sent %s arrives as it was', async (_, aoProgredir) => {
  const backend = await backendDeTeste();
  const { token = '' } = await entrar(backend, 'ana');
  const headers = { SecurityToken: token };
  // All kinds of bytes, line ends and hyphens among them.
  const foto = Uint8Array.from({ length: 300_000 }, (_, i) => (i * 7) % 256);

  const comprovantes = new ComprovantesDataSource(new ClienteAberto(backend.endereco));
  const { id, nome, contentType } = await comprovantes.enviar(foto, headers, aoProgredir);
  expect([nome, contentType]).toEqual(['nota "1" é.jpeg', 'image/jpeg']);
  const imagem = `${backend.endereco}/api/core.1/expense/comprovantes/${id}/imagem`;
  const guardada = await (await fetch(imagem, { headers })).arrayBuffer();
  expect(Buffer.from(guardada).equals(foto)).toBe(true);
});

test('an upload without a connection fails', async () => {
  const backend = await backendDeTeste();
  const comprovantes = new ComprovantesDataSource(new ClienteAberto(backend.endereco));
  await backend.fechar();
  await expect(comprovantes.enviar(new Uint8Array(9), {}, () => undefined)).rejects.toMatchObject({
    rootException: { message: 'Sem resposta do servidor' },
  });
});
