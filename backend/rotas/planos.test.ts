/*
 * Runs the plan routes over HTTP as different people, from lists and totals to closing, policies
 * and linked travel services. Each test or table row starts its own server, so the fixed ids and
 * sums hold in whatever order the tests run. Within a test the steps build on each other, since
 * every request changes the plans that the next one reads. Where two people must see the same
 * plan, their clients share one server.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, type Cliente, entrar } from '../testes/cliente';

const PLANOS = '/api/core.1/expense/planos';
const ids = (json: readonly { id: number }[]) => json.map(({ id }) => id);

// Ana has 45 plans, so pages of 20 give 20, 20, 5 and then an empty one, which is not an error.
test('the plans list comes in pages, latest start first', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const paginas = await Promise.all(
    [0, 20, 40, 60].map(async ($skip) => {
      const consulta = `$top=20&$skip=${$skip}&idSolicitanteOuFavorecido=7&ordenacao=DataInicio&ordem=Decrescente`;
      return (await ana.get(`${PLANOS}?${consulta}`)).json;
    }),
  );
  expect(paginas.map(({ length }) => length)).toEqual([20, 20, 5, 0]);
  const inicios = paginas.flat().map(({ dataInicio }) => dataInicio);
  // The dates arrive as text with the year first, so sorting them as strings is sorting them by
  // time.
  expect(inicios).toEqual([...inicios].sort().reverse());
  // 45 different ids prove that no plan appears on two pages, even where plans start on the same
  // day.
  expect(new Set(ids(paginas.flat())).size).toBe(45);
});

// Plan 136 exists, as Diego's row shows, so Ana's empty answer for it tests visibility. In the row
// with identificadores, the repeated 131 comes back once, 136 is left out, and the order is that
// of the start dates, not of the request.
test.each([
  ['ana', 'NumeroPlano=141', [141]],
  ['ana', 'NumeroPlano=999', []],
  ['ana', 'NumeroPlano=136', []],
  [
    'ana',
    '$top=20&$skip=0&idSolicitanteOuFavorecido=7&descricao=VISITA%20A&ordenacao=Plano&ordem=Decrescente',
    [233, 206, 131],
  ],
  ['ana', '$basic&identificadores=131,134,131,136', [134, 131]],
  ['diego', '$top=20&$skip=0&idConferente=10', [137, 136]],
  [
    'elisa',
    '$top=20&$skip=0&idPagador=11&statusPagamento=Pendente,Agendado&statusDevolucao=Pendente',
    [139, 138],
  ],
  ['bruno', 'descricao=recife', []],
])('%s asks for plans with %s and gets %j', async (login, consulta, esperados) => {
  const cliente = await entrar(await backendDeTeste(), login);
  expect(ids((await cliente.get(`${PLANOS}?${consulta}`)).json)).toEqual(esperados);
});

const plano = async (cliente: Cliente, id: number) => (await cliente.get(`${PLANOS}/${id}`)).json;

/**
 * The changes are spread last and replace whole fields: a new valor drops the total and
 * totalConvertido given here.
 */
const despesa = (mudancas: object) => ({
  id: 0,
  nome: 'Jantar',
  tipo: { id: 111, nome: 'Refeição', categoria: 'Alimentacao' },
  valor: { valorBase: 100.1, total: 100.1, totalConvertido: 100.1 },
  data: '2025-03-05T20:00:00.000',
  status: 'Pago',
  idOffline: 17,
  formaPagto: null,
  ...mudancas,
});

test('the totals change when something is added, changed or deleted', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const total = async () => (await plano(ana, 132)).totalDeDespesas;
  const caminho = `${PLANOS}/132/despesas`;
  expect(await total()).toBe(215.8);

  // 100.1 at a rate of 5.5 is 550.55, and 215.8 + 550.55 = 766.35. The server works out the
  // converted amount itself, as the body still says 100.1, and it also replaces the status Pago
  // with Criado.
  const { json: nova } = await ana.post(`${caminho}/0`, despesa({ moeda: 'USD', cambio: 5.5 }));
  expect(nova).toMatchObject({ idOffline: '17', status: 'Criado', valor: { totalConvertido: 550.55 } });
  expect(await total()).toBe(766.35);

  // For mileage valorBase holds kilometres. The 33 km add 49.5, which is 1.5 for each, and 215.8 +
  // 49.5 = 265.3.
  const comKm = {
    tipo: { id: 115, nome: 'Quilometragem', categoria: 'Transporte' },
    valor: { valorBase: 33 },
  };
  // The id in the path makes this a replacement, so the 550.55 leaves the total.
  await ana.post(`${caminho}/${nova.id}`, despesa({ id: nova.id, ...comKm }));
  expect(await total()).toBe(265.3);

  // Both offline expenses count, even the one without a type: 265.3 + 2 × 100.1 = 465.5.
  await ana.post(`${PLANOS}/132/processadespesasoffline`, [despesa({ tipo: undefined }), despesa({})]);
  expect(await total()).toBe(465.5);
  // The mileage takes 49.5 off the total and expense 1001 another 58.9, which leaves 357.1.
  await ana.delete(`${caminho}/${nova.id}`);
  await ana.delete(`${caminho}/1001`);
  expect(await total()).toBe(357.1);
  expect((await ana.delete(`${caminho}/1001`)).status).toBe(404);
});

test('a created plan can be closed, opened again and cancelled for good', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const pessoa = { id: 7, nome: 'Ana Beatriz Moreira', usuarioAgencia: false };
  const { json: novo } = await ana.post(PLANOS, {
    favorecido: pessoa,
    solicitante: pessoa,
    nome: 'Obra em Sorocaba',
    moeda: 'BRL',
    dataInicio: '2025-03-05T00:00:00.000',
    dataFim: '2025-03-07T00:00:00.000',
    status: 'Criado',
    empresa: { id: 41, nome: 'Tamarindo Engenharia S.A.' },
    tipo: { id: 151, nome: 'Viagem nacional' },
  });
  // The plan was sent as Criado but starts as Aberto, with empty lists rather than missing ones.
  expect(novo).toMatchObject({ status: 'Aberto', pagamentos: [], devolucoes: [], totalDeDespesas: 0 });
  for (const status of ['Fechado', 'Aberto']) {
    await ana.post(`${PLANOS}/${novo.id}/status`, { idPlano: novo.id, status });
    expect((await plano(ana, novo.id)).status).toBe(status);
  }
  // Creation and both changes of status must leave one entry each, oldest first.
  const { historicos } = await plano(ana, novo.id);
  expect(historicos.map(({ operacao }: { operacao: string }) => operacao)).toEqual([
    'Plano criado',
    'Plano fechado',
    'Plano reaberto',
  ]);
  // Afterwards the answer is 404, not 403, because existence is checked before permission.
  await ana.delete(`${PLANOS}/${novo.id}`);
  expect((await ana.get(`${PLANOS}/${novo.id}`)).status).toBe(404);
});

// The bodies are well formed, so that the refusal comes from the person and not from the data.
// Ana's attempt on policy 142700 fails because it is blocked and she has no power to unlock it.
test.each([
  ['bruno', 'GET', `${PLANOS}/131`, undefined],
  ['bruno', 'DELETE', `${PLANOS}/136`, undefined],
  ['carla', 'POST', `${PLANOS}/131/status`, { idPlano: 131, status: 'Fechado' }],
  ['carla', 'POST', `${PLANOS}/132/despesas/0`, despesa({})],
  ['ana', 'POST', `${PLANOS}/142/politicas/142700/Justificativa`, { Descricao: 'NaoInformada' }],
  ['ana', 'POST', `${PLANOS}/142/conferencia`, [{ idItem: 1040, observacoes: '', valorConferido: 1 }]],
  ['diego', 'POST', `${PLANOS}/138/devolucoes/52/confirmacao`, 'Pago'],
  ['bruno', 'GET', '/api/core.1/pedidos/501', undefined],
  ['bruno', 'GET', `${PLANOS}/9/getAutorizacoes/666`, undefined],
])('%s may not %s %s', async (login, metodo, caminho, corpo) => {
  const cliente = await entrar(await backendDeTeste(), login);
  expect((await cliente.enviar(metodo, caminho, corpo)).status).toBe(403);
});

test('policies are justified by travellers and unlocked by the finance staff', async () => {
  const servidor = await backendDeTeste();
  const [ana, fabio] = [await entrar(servidor, 'ana'), await entrar(servidor, 'fabio')];
  const responder = async (cliente: Cliente, id: number, Descricao: string) =>
    (await cliente.post(`${PLANOS}/142/politicas/${id}/Justificativa`, { Descricao })).json;
  // Asks for the approval of the accounts. It is repeated after each step below, to see which
  // obstacle comes next.
  const pedir = async () =>
    (await ana.post(`${PLANOS}/142/prestacaodecontas`, [{ item: { id: 1040 }, autorizadores: [{ id: 9 }] }]))
      .json;

  // Both refusals begin with this text. Missing justifications are reported first, and blocked
  // policies only once those are settled.
  const recusa = 'Não é possível realizar esta operação com alguma política';
  expect((await pedir()).message).toBe(`${recusa} violada com pendência de justificativa`);
  for (const id of [142701, 142702, 142703]) {
    expect(await responder(ana, id, 'Urgência da obra')).toMatchObject({
      id,
      justificativa: 'Urgência da obra',
    });
  }
  // For a policy that is not blocked, NaoInformada withdraws the justification, so the next line
  // has to give it again.
  expect(await responder(ana, 142701, 'NaoInformada')).not.toHaveProperty('justificativa');
  await responder(ana, 142701, 'Pedido do cliente');
  expect((await pedir()).message).toBe(`${recusa} com bloqueio por violação`);
  // The same word from Fabio unlocks a blocked policy, and the plan records who did it.
  expect(await responder(fabio, 142700, 'NaoInformada')).toMatchObject({ desbloqueadoPor: { id: 12 } });
  expect((await pedir()).dataPrestacaoDeContas).toEqual(expect.any(String));

  const { json } = await ana.post('/api/core.1/travel/pedidos/510/MenorTarifa/justificativa', {
    descricao: 'Horário da reunião',
    id: null,
    isDigitada: true,
  });
  // The id was sent as null, so the server has to supply a number.
  expect(json.justificativa).toEqual({ descricao: 'Horário da reunião', id: expect.any(Number) });
  // The plan shows the order's own policies, so a justification made through the order must be
  // visible here too.
  const { servicos } = await plano(ana, 142);
  expect(servicos[0].viagem.reservaEscolhida.politicas[0].justificativa.descricao).toBe('Horário da reunião');
});

test('a trip or a ride can be linked to one plan that accepts it', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  // In this address the 7 is the person whose plans are wanted, not a plan.
  const vinculares = (await ana.get(`${PLANOS}/7/vinculares?idServico=501&tipoServico=Aereo&$top=50`)).json;
  expect(ids(vinculares)).toEqual([134, 133, 131, 135, 132, 142, 201]);

  const vincular = async (id: number, corpo: object) =>
    (await ana.post(`${PLANOS}/${id}/servicos`, corpo)).json;
  const voo = { tipo: 'Aereo', viagem: { id: 501 } };
  expect((await vincular(141, voo)).message).toBe(
    'Não é permitido adicionar itens de planejamentos neste Plano.',
  );
  // The refusals must not leave a link behind, or the next request for the same flight would fail.
  expect((await vincular(202, voo)).message).toBe(
    'Não é permitido adicionar Itens de Planejamento em um Plano para o qual já foi solicitado Prestação de Contas.',
  );
  expect(await vincular(132, voo)).toMatchObject({ idPlano: 132, viagem: { id: 501, tipoServico: 'Aereo' } });
  // The flight is linked by now, and that is reported before the state of the plan is looked at.
  expect((await vincular(132, voo)).message).toBe('Serviço já existente no Plano.');
  const corrida = await vincular(132, { tipo: 'Taxi', taxi: { id: 740 } });
  expect(corrida).toMatchObject({ id: 740, tipo: 'Taxi' });
  expect(corrida).not.toHaveProperty('viagem');

  const { totalPlanejado, itensDePlanejamento } = await plano(ana, 132);
  const { tarifa, idPlano } = (await ana.get('/api/core.1/taxi/corridas?identificadores=740')).json[0];
  expect(idPlano).toBe(132);
  // The fare of the ride comes on top of 1184.6. The comparison allows for rounding in the sum of
  // fractions.
  expect(totalPlanejado).toBeCloseTo(1184.6 + tarifa, 5);
  expect(itensDePlanejamento).toHaveLength(2);
  // The link is kept on the service as well: both the ride and the order must name plan 132.
  expect((await ana.get('/api/core.1/pedidos/501')).json.idPlano).toBe(132);
});
