/*
 * Runs the data sources for approvals against a test back-end that keeps state, so most tests act,
 * then read again to see what was stored. Each of those tests creates its own back-end and logs in
 * as one person, which keeps plans that one test approves or sends from changing another's. The
 * requests that the back-end recorded are checked too, since their query and body are part of the
 * contract. The last test needs no back-end: it builds answers by hand and maps them to
 * exceptions.
 */
import { expect, test } from 'vitest';
import { type ExceptionFailure, textoDaFalha } from '#/base/falhas';
import { textoParaLog } from '#/base/textoParaLog';
import { Resposta } from '#/core/http/Resposta';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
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
import { SolicitacoesDataSource } from './SolicitacoesDataSource';

/**
 * Ids of the approvers in the test back-end's data. They must belong to the people that the tests
 * log in as "carla" and "heitor", because the lists are requested by id.
 */
const CARLA = 9;
const HEITOR = 15;

const idsDe = (itens: readonly { readonly id: number }[]) => itens.map(({ id }) => id);

test('an approver finds the plans that wait for her, and approves one', async () => {
  const backend = await backendDeTeste();
  const autorizacoes = new AutorizacoesDataSource(await apiDe('carla', backend));

  const pendentes = await autorizacoes.consultarAutorizacoes(CARLA);
  // The order counts here: toEqual on an array fails if the same ids come in another order.
  expect(idsDe(pendentes)).toEqual([143, 144, 145]);
  // Counts the fields that the last request asked for. Adding or removing a selected field means
  // changing this number too.
  expect(backend.requests.at(-1)?.query['$select']?.split(',')).toHaveLength(23);

  // The plan carries its token percent-encoded, while the approval takes the decoded one. The
  // empty fallback only satisfies the types.
  const token = decodeURIComponent(pendentes[0]?.autorizacoes[0]?.tokenAutorizacao ?? '');
  expect(await autorizacoes.autorizarPorDispositivoMovel(143, token)).toMatchObject({
    idPlano: 143,
    valorAutorizado: 1234.5,
    sexo: 'do',
  });
  // Reading the list again shows that the approval was stored: 143 is gone, and the other two
  // still wait.
  expect(idsDe(await autorizacoes.consultarAutorizacoes(CARLA))).toEqual([144, 145]);
});

test('an approver pages through the travel orders that wait for him, and approves one', async () => {
  const backend = await backendDeTeste();
  const api = await apiDe('heitor', backend);
  const pedidos = new PedidosPendentesParaAutorizacaoDataSource(api);

  const primeiros = await pedidos.consultarPendentesParaAutorizacao(HEITOR);
  const ultimos = await pedidos.consultarPendentesParaAutorizacao(HEITOR, 2);
  // The set drops repeated ids. If the second page repeated the first, its size would be 20
  // instead of 25, so this shows that page 2 brings at least 5 new orders.
  expect([primeiros.length, new Set(idsDe([...primeiros, ...ultimos])).size]).toEqual([20, 25]);
  expect(backend.requests.at(-1)?.query).toMatchObject({
    ordem: 'decrescente',
    ordenacao: 'data',
    veioDoMobile: 'true',
  });

  // An order from the second page is approved, so later pages must carry usable tokens as well.
  const pedido = ultimos[0];
  const token = pedido?.autorizacoes[0]?.tokenDeAutorizacao ?? '';
  await new AutorizarPedidoWhatsAppDataSource(api).autorizarPedidoWhatsApp(token);
  expect(backend.requests.at(-1)).toMatchObject({
    query: { formaAutorizacao: 'mobile' },
    body: { Travel: { BaseAddress: `${backend.endereco}/Travel/` } },
  });
  // The order is fetched by its id, since its new status has to come from the back-end and not
  // from the object read before.
  const depois = await pedidos.buscarPedidoPorId(pedido?.id ?? 0);
  expect(depois).toMatchObject({ id: pedido?.id, statusAutorizacao: 'autorizado' });
});

async function prepararSolicitacoes() {
  const backend = await backendDeTeste();
  const api = await apiDe('ana', backend);
  const planos = new PlanosDataSource(api);
  return {
    backend,
    solicitacoes: new SolicitacoesDataSource(api),
    // Fetches the plan anew at each call. Objects read earlier keep their old statuses, so the
    // tests call this after sending to see the change.
    ler: (id: number) => planos.consultarPorId(id),
  };
}

test('a traveller sends planned items to the approvers that she chooses, and then chooses others', async () => {
  const { backend, solicitacoes, ler } = await prepararSolicitacoes();
  const plano = await ler(131);
  const [item] = plano.planejamento;
  if (!item) throw new Error('plan 131 has planned items');

  const fluxo = await solicitacoes.consultarAutorizadoresElegiveis(plano, item.id);
  // Nobody was asked about this item yet, so the request has the type of a first one. The same
  // call further down gets another type, because the item then waits for approval.
  expect(backend.requests.at(-1)?.query).toEqual({ tipoSolicitacao: 'SolicitacaoAutorizacao', $top: '30' });
  expect(fluxo.modoFluxoAutorizacao).toBe('MapaDeAutorizacao');
  const carla = fluxo.niveisDeFluxo[0]?.autorizadores[0];
  expect(carla?.id).toBe(CARLA);

  // toBe compares identity: sending planned items gives back the very object that was passed in.
  // The new status is therefore only visible after reading the plan again.
  expect(await solicitacoes.enviarSolicitacao(plano, [{ item, autorizador: carla }])).toBe(plano);
  expect(backend.requests.at(-1)?.body).toEqual([
    { item: { id: item.id }, autorizadores: [{ id: CARLA, nome: carla?.nome, usuarioAgencia: false }] },
  ]);
  const pedido = await ler(131);
  expect(pedido.itemDoPlanoPorId(item.id)?.status).toBe('Autorizacao');
  const [autorizacao] = pedido.autorizacoes;
  expect(autorizacao).toMatchObject({ idItem: item.id, autorizadorNotificado: { id: CARLA } });

  await solicitacoes.consultarAutorizadoresElegiveis(pedido, item.id);
  expect(backend.requests.at(-1)?.query['tipoSolicitacao']).toBe('ReenvioSolicitacaoAutorizacao');
  // Passing the id of the existing authorization moves it to another approver. The copy changes
  // only the id from 9 to 15.
  await solicitacoes.enviarSolicitacao(pedido, [
    { item, autorizador: carla?.copyWith({ id: HEITOR }), idAutorizacao: autorizacao?.id },
  ]);
  // toMatchObject also compares the length of arrays, so this proves that the authorization with
  // the same id was changed and no second one was added.
  expect((await ler(131)).autorizacoes).toMatchObject([
    { id: autorizacao?.id, autorizadorNotificado: { id: HEITOR } },
  ]);
  // Without a chosen approver, a repeated request sends null for both the approver and the
  // authorization.
  await solicitacoes.enviarSolicitacao(pedido, [{ item }]);
  expect(backend.requests.at(-1)?.body).toEqual([
    { idItem: item.id, autorizadorNotificado: null, idAutorizacao: null },
  ]);
});

test('a traveller sends her expenses to everybody who can approve them', async () => {
  const { solicitacoes, ler } = await prepararSolicitacoes();
  const plano = await ler(132);
  const [despesa] = plano.despesas;
  const { niveisDeFluxo } = await solicitacoes.consultarAutorizadoresElegiveis(plano, despesa?.id ?? 0);
  // No item names an approver, which asks everybody who is eligible.
  const enviado = await solicitacoes.enviarSolicitacao(
    plano,
    plano.despesas.map((item) => ({ item })),
  );
  // Here the result itself has the new date and statuses, without another read, unlike the planned
  // items in the test above.
  expect(enviado.dataPrestacaoDeContas).toBeDefined();
  expect(new Set(enviado.despesas.map(({ status }) => status))).toEqual(new Set(['Autorizacao']));
  const notificados = enviado.autorizacoes.filter(({ idItem }) => idItem === despesa?.id);
  // One authorization is expected for each approver of the first level, counted for the first
  // expense only.
  expect(notificados).toHaveLength(niveisDeFluxo[0]?.autorizadores.length ?? 0);
});

test('a plan that violates a policy isn’t sent before that is justified', async () => {
  const { solicitacoes, ler } = await prepararSolicitacoes();
  // The list of items is empty, so the refusal depends on the plan alone.
  await expect(solicitacoes.enviarSolicitacao(await ler(142), [])).rejects.toThrow(
    PoliticaVioladaSemJustificativaException,
  );
  // A failure that isn't about policies must keep its HTTP status. Changing the id to 999 gives a
  // plan that the back-end doesn't have, hence 404.
  await expect(
    solicitacoes.enviarSolicitacao((await ler(132)).copyWith({ id: 999 }), []),
  ).rejects.toMatchObject({ rootException: { status: 404 } });
});

test('reports of failed approvals don’t contain the approver’s token, whether there was an answer or not', async () => {
  const backend = await backendDeTeste();
  const api = await apiDe('carla', backend);
  const planos = new AutorizacoesDataSource(api);
  const pedidos = new AutorizarPedidoWhatsAppDataSource(api);
  // Both tokens contain a word that URL encoding leaves as it is, so one search finds it in raw
  // and in encoded text.
  const aprovar = [
    () => planos.autorizarPorDispositivoMovel(143, 'ab+c/segredo=='),
    () => pedidos.autorizarPedidoWhatsApp('pedido-900_segredo'),
  ];
  const relatos: string[] = [];
  const relatar = (erro: ExceptionFailure) => {
    relatos.push(`${textoDaFalha(erro)} ${textoParaLog(erro.context)}`);
  };

  // The calls run one after the other, so the places in the list are fixed: 0 and 1 are the
  // answered failures, 2 and 3 those without an answer.
  for (const pedir of aprovar) await pedir().catch(relatar);
  backend.dropAfterStoring('POST /api/core.1/expense/planos/143/AutorizacaoPorDispositivoMovel');
  backend.dropAfterStoring('POST /Travel/controller/AutorizarWhatsApp.axd/AutorizarPedidoWhatsApp');
  for (const pedir of aprovar) await pedir().catch(relatar);

  // An approval that succeeded would add no report, so four reports mean that all four calls
  // failed. Without this check, the search for the token could pass on an empty list.
  expect(relatos).toHaveLength(4);
  expect(relatos[0]).toContain('Esta autorização já foi usada');
  expect(relatos[2]).toContain('{token}');
  expect(relatos.join()).not.toContain('segredo');
});

test.each([
  [adiantamentoPendente(), PagamentoAdiantamentoPendenteException],
  [justificativaPendente(), PoliticaVioladaSemJustificativaException],
  [politicaBloqueada(), PoliticaBloqueadaException],
  // If both are missing, the justification must come first.
  [
    { status: 422, message: politicaBloqueada().message + justificativaPendente().message },
    PoliticaVioladaSemJustificativaException,
  ],
  [{ status: 400, message: justificativaPendente().message }, undefined],
  [{ status: 422, message: 'Plano fechado' }, undefined],
])('a refused request for approval says what is missing: %s', ({ status, message }, esperada) => {
  // JSON.stringify leaves accented letters unescaped, so the Portuguese phrases can be found in
  // the body as they are written.
  const corpo = new TextEncoder().encode(JSON.stringify({ message }));
  const pedido = { metodo: 'POST', endereco: '' } as const;
  const recusa = recusaDaSolicitacao(new Resposta(status, new Headers(), corpo, pedido));
  // Comparing constructors demands the exact class, and also covers the last two rows: without a
  // refusal, both sides are undefined.
  expect(recusa?.constructor).toBe(esperada);
});
