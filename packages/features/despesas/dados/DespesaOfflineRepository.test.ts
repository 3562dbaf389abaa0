import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ValorConvertido } from '#/models/despesas';
import { DespesaOfflineRepository } from './DespesaOfflineRepository';

const CURITIBA = 132;
/** Refuses every expense. */
const BETIM = 133;
const FEIRA = 134;
const PROCESSAR = 'POST /api/core.1/expense/planos/*/processadespesasoffline';
const COMPROVANTES = 'POST /api/core.1/expense/comprovantes';

async function preparar() {
  const { backend, ler } = await aparelhoDeTeste('ana');
  const offline = ler(DespesaOfflineRepository);
  const planos = ler(PlanosDataSource);
  const digitar = (idPlano: number, nome: string, imagemComprovante?: Uint8Array) =>
    offline.salvarDespesaOffline({
      idPlano,
      nome,
      valor: new ValorConvertido({ valorBase: 12.5, total: 12.5 }),
      moeda: 'BRL',
      cambio: 1,
      formaDePagamento: 'Dinheiro',
      data: DataHora.de(2025, 3, 5, 9, 30),
      imagemComprovante,
    });
  return {
    backend,
    offline,
    digitar,
    esperando: async () =>
      (await offline.consultar()).map(({ nome, planoInvalido }) => [nome, planoInvalido]),
    comFotoRecusada: async () => (await offline.consultar()).map(({ fotoRecusada }) => fotoRecusada),
    noPlano: async (idPlano: number) =>
      (await planos.consultarPorId(idPlano)).despesas.filter(({ idOffline }) => idOffline !== undefined),
    quantas: (rota: string) =>
      backend.requests.filter(({ method, path }) => `${method} ${path}` === rota).length,
  };
}

test('a typed expense waits on the device, then goes to its plan and leaves', async () => {
  const { offline, digitar, esperando, noPlano } = await preparar();
  const sincronizadas: string[] = [];
  offline.quando('aceitos').subscribe((aceitas) => sincronizadas.push(...aceitas.map(({ nome }) => nome)));
  expect(await digitar(CURITIBA, 'Café')).toMatchObject({
    id: 0,
    idOffline: 0,
    status: 'Criado',
    tipo: { categoria: 'Offline' },
    ehDespesaOffline: true,
  });
  expect(await esperando()).toEqual([['Café', false]]);
  await offline.sincronizarDespesasOffline();
  expect(await esperando()).toEqual([]);
  expect(sincronizadas).toEqual(['Café']);
  expect(await noPlano(CURITIBA)).toMatchObject([{ nome: 'Café', idOffline: 0, valor: { total: 12.5 } }]);
});

test.each([
  ['as it was', {}, [CURITIBA, 'Café', 'Dinheiro']],
  ['changed since', { nome: 'Chá', formaDePagamento: 'CartaoPessoal' }, [CURITIBA, 'Chá', 'CartaoPessoal']],
  ['now for another plan', { idPlano: FEIRA }, [FEIRA, 'Café', 'Dinheiro']],
])('after a lost answer an expense, %s, is there once', async (_, mudancas, esperada) => {
  const { backend, offline, digitar, esperando, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizarDespesasOffline()).rejects.toMatchObject({ acao: 'sincronizar despesas' });
  expect(await esperando()).toHaveLength(1);

  await offline.alterarDespesaOffline(idOffline, mudancas);
  await digitar(CURITIBA, 'Café');
  await offline.sincronizarDespesasOffline();
  expect(await esperando()).toEqual([]);
  const chegadas = [...(await noPlano(FEIRA)), ...(await noPlano(CURITIBA))];
  expect(chegadas.map((cada) => [cada.idPlano, cada.nome, cada.formaDePagamento])).toEqual([
    esperada,
    [CURITIBA, 'Café', 'Dinheiro'],
  ]);
});

test('a plan that refuses, fails or is gone holds up no other; an expense may move to another', async () => {
  const { backend, offline, digitar, esperando, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(BETIM, 'Recusada');
  await digitar(FEIRA, 'Falhou');
  await digitar(9999, 'Sem plano');
  await digitar(CURITIBA, 'Café');
  backend.fail(PROCESSAR.replace('*', String(FEIRA)), { status: 500, body: { message: 'Erro' } });
  await expect(offline.sincronizarDespesasOffline()).rejects.toMatchObject({ acao: 'sincronizar despesas' });
  expect(await esperando()).toEqual([
    ['Recusada', true],
    ['Falhou', false],
    ['Sem plano', true],
  ]);
  expect(await noPlano(CURITIBA)).toHaveLength(1);

  await offline.alterarDespesaOffline(idOffline, { idPlano: CURITIBA });
  expect(await esperando()).toContainEqual(['Recusada', false]);
  await offline.sincronizarDespesasOffline();
  expect(await esperando()).toEqual([['Sem plano', true]]);
  expect((await noPlano(CURITIBA)).map(({ nome }) => nome)).toEqual(['Café', 'Recusada']);
});

test('a picture is uploaded once; one that can’t be keeps its own expense waiting, and no other', async () => {
  const { backend, offline, digitar, esperando, noPlano, quantas } = await preparar();
  const foto = new Uint8Array([1, 2, 3]);
  const { idOffline = -1 } = await digitar(BETIM, 'Recusada', foto);
  await offline.sincronizarDespesasOffline();
  await offline.sincronizarDespesasOffline();
  expect(quantas(COMPROVANTES)).toBe(1);
  // What was refused can't have arrived.
  expect(quantas(`GET /api/core.1/expense/planos/${BETIM}`)).toBe(0);

  await offline.alterarDespesaOffline(idOffline, { imagemComprovante: new Uint8Array([1, 2, 4]) });
  await digitar(CURITIBA, 'Sem foto');
  backend.fail(COMPROVANTES, { status: 500, body: { message: 'Erro' } });
  await expect(offline.sincronizarDespesasOffline()).rejects.toThrow();
  expect(await esperando()).toEqual([['Recusada', true]]);

  await offline.alterarDespesaOffline(idOffline, { idPlano: CURITIBA });
  await offline.sincronizarDespesasOffline();
  expect(quantas(COMPROVANTES)).toBe(3);
  expect((await noPlano(CURITIBA)).map(({ comprovante }) => comprovante?.nome)).toEqual([
    undefined,
    'comprovante.jpeg',
  ]);
});

test.each([
  ['changed', new Uint8Array([4, 5, 6]), 'comprovante.jpeg'],
  ['removed', undefined, undefined],
])('a refused picture marks its expense until it is %s', async (_, imagemComprovante, nome) => {
  const { backend, offline, digitar, comFotoRecusada, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café', new Uint8Array([1, 2, 3]));
  // Servers that find it too large answer with an error page.
  backend.fail(COMPROVANTES, { status: 413, body: '<html>' }, 2);
  await offline.sincronizarDespesasOffline();
  await offline.alterarDespesaOffline(idOffline, { nome: 'Chá' });
  await offline.sincronizarDespesasOffline();
  expect(await comFotoRecusada()).toEqual([true]);

  await offline.alterarDespesaOffline(idOffline, { imagemComprovante });
  expect(await comFotoRecusada()).toEqual([false]);
  await offline.sincronizarDespesasOffline();
  expect(await comFotoRecusada()).toEqual([]);
  expect((await noPlano(CURITIBA)).map(({ comprovante }) => comprovante?.nome)).toEqual([nome]);
});

test('a picture that was refused by mistake goes out with the next run', async () => {
  const { backend, offline, digitar, noPlano } = await preparar();
  await digitar(CURITIBA, 'Café', new Uint8Array([1, 2, 3]));
  backend.fail(COMPROVANTES, { status: 422, body: { message: 'Ilegível' } });
  await offline.sincronizarDespesasOffline();
  await offline.sincronizarDespesasOffline();
  expect(await noPlano(CURITIBA)).toMatchObject([{ comprovante: { nome: 'comprovante.jpeg' } }]);
});
