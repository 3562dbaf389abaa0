import { expect, test } from 'vitest';
import { type ExceptionFailure, textoDaFalha } from '#/base/falhas';
import { textoParaLog } from '#/base/textoParaLog';
import { Resposta } from '#/core/http/Resposta';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import {
  adiantamentoPendente,
  justificativaPendente,
  politicaBloqueada,
} from '../../../../backend/nucleo/recusas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { AutorizacoesDataSource } from './AutorizacoesDataSource';
import { AutorizarPedidoWhatsAppDataSource } from './AutorizarPedidoWhatsAppDataSource';
import { PedidosPendentesParaAutorizacaoDataSource } from './PedidosPendentesParaAutorizacaoDataSource';
import {
  PagamentoAdiantamentoPendenteException,
  PoliticaBloqueadaException,
  PoliticaVioladaSemJustificativaException,
  recusaDaSolicitacao,
} from './recusaDaSolicitacao';

const CARLA = 9;
const HEITOR = 15;

const idsDe = (itens: readonly { readonly id: number }[]) => itens.map(({ id }) => id);

test('an approver finds the plans that wait for her, and approves one', async () => {
  const backend = await backendDeTeste();
  const autorizacoes = new AutorizacoesDataSource(await apiDe('carla', backend));

  const pendentes = await autorizacoes.consultarAutorizacoes(CARLA);
  expect(idsDe(pendentes)).toEqual([143, 144, 145]);
  const plano = await autorizacoes.consultarPorNumero(143);
  expect(plano).toEqual(pendentes[0]);
  for (const { query } of backend.requests.slice(-2)) {
    expect(query['$select']?.split(',')).toHaveLength(23);
  }

  const token = decodeURIComponent(plano.autorizacoes[0]?.tokenAutorizacao ?? '');
  expect(await autorizacoes.autorizarPorDispositivoMovel(143, token)).toMatchObject({
    idPlano: 143,
    valorAutorizado: 1234.5,
    sexo: 'do',
  });
  expect(idsDe(await autorizacoes.consultarAutorizacoes(CARLA))).toEqual([144, 145]);
  await expect(autorizacoes.consultarPorNumero(999)).rejects.toThrow('999');
});

test('an approver pages through the travel orders that wait for him, and approves one', async () => {
  const backend = await backendDeTeste();
  const api = await apiDe('heitor', backend);
  const pedidos = new PedidosPendentesParaAutorizacaoDataSource(api);

  const primeiros = await pedidos.consultarPendentesParaAutorizacao(HEITOR);
  const ultimos = await pedidos.consultarPendentesParaAutorizacao(HEITOR, 2);
  expect([primeiros.length, new Set(idsDe([...primeiros, ...ultimos])).size]).toEqual([20, 25]);
  expect(backend.requests.at(-1)?.query).toMatchObject({
    ordem: 'decrescente',
    ordenacao: 'data',
    veioDoMobile: 'true',
  });

  const pedido = ultimos[0];
  const token = pedido?.autorizacoes[0]?.tokenDeAutorizacao ?? '';
  await new AutorizarPedidoWhatsAppDataSource(api).autorizarPedidoWhatsApp(token);
  expect(backend.requests.at(-1)).toMatchObject({
    query: { formaAutorizacao: 'mobile' },
    body: { Travel: { BaseAddress: `${backend.endereco}/Travel/` } },
  });
  const depois = await pedidos.buscarPedidoPorId(pedido?.id ?? 0);
  expect(depois).toMatchObject({ id: pedido?.id, statusAutorizacao: 'autorizado' });
});

test('failed approvals keep the approver’s token out of reports, whether refused or never answered', async () => {
  const backend = await backendDeTeste();
  const api = await apiDe('carla', backend);
  const planos = new AutorizacoesDataSource(api);
  const pedidos = new AutorizarPedidoWhatsAppDataSource(api);
  const aprovar = [
    () => planos.autorizarPorDispositivoMovel(143, 'ab+c/segredo=='),
    () => pedidos.autorizarPedidoWhatsApp('pedido-900_segredo'),
  ];
  const relatos: string[] = [];
  const relatar = (erro: ExceptionFailure) => {
    relatos.push(`${textoDaFalha(erro)} ${textoParaLog(erro.context)}`);
  };

  for (const pedir of aprovar) await pedir().catch(relatar);
  backend.dropAfterStoring('POST /api/core.1/expense/planos/143/AutorizacaoPorDispositivoMovel');
  backend.dropAfterStoring('POST /Travel/controller/AutorizarWhatsApp.axd/AutorizarPedidoWhatsApp');
  for (const pedir of aprovar) await pedir().catch(relatar);

  expect(relatos).toHaveLength(4);
  expect(relatos[0]).toContain('Esta autorização já foi usada');
  expect(relatos[2]).toContain('***');
  expect(relatos.join()).not.toContain('segredo');
});

test.each([
  [adiantamentoPendente(), PagamentoAdiantamentoPendenteException],
  [justificativaPendente(), PoliticaVioladaSemJustificativaException],
  [politicaBloqueada(), PoliticaBloqueadaException],
  // Both at once: justifying comes first.
  [
    { status: 422, message: politicaBloqueada().message + justificativaPendente().message },
    PoliticaVioladaSemJustificativaException,
  ],
  [{ status: 400, message: justificativaPendente().message }, undefined],
  [{ status: 422, message: 'Plano fechado' }, undefined],
])('a refused request for approval says what is in its way: %s', ({ status, message }, esperada) => {
  const corpo = new TextEncoder().encode(JSON.stringify({ message }));
  const pedido = { metodo: 'POST', endereco: '' } as const;
  const recusa = recusaDaSolicitacao(new Resposta(status, new Headers(), corpo, pedido));
  expect(recusa?.constructor).toBe(esperada);
});
