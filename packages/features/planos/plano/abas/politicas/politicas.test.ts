/*
 * Checks how a plan's policies are chosen, sorted, labelled and written out, and when a
 * justification may still change. Models are built with fromJson from the shared examples or the
 * defaults in politica, with a few fields replaced. The tests of written lines go through
 * escritas, which flattens the objects from linhasDaPolitica into strings.
 */
import { expect, test } from 'vitest';
import { plano as exemplo, politicaDaReserva, servico } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { PoliticaDoPlano } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { linhasDaPolitica } from './linhasDaPolitica';
import { justificativaEditavel, politicasParaExibir, statusDeExibicao } from './politicasDoPlano';

/**
 * Violated unless a case says otherwise: dados is spread last, so its fields replace these
 * defaults.
 */
const politica = (dados: object) =>
  PoliticaDoPlano.fromJson({
    id: 1,
    status: 'Violada',
    tipo: 'PoliticaDespesa',
    tratamento: 'Justifica',
    ...dados,
  });

test('violated policies come first, then the others; those that nobody checks are left out', () => {
  const daReserva = { ...politicaDaReserva, desbloqueadoPor: null };
  const reservaEscolhida = { ...servico.viagem.reservaEscolhida, politicas: [daReserva] };
  // The count of 99 doesn't affect the result, as politicasParaExibir reads the lists. Each
  // policy's id is its position in its list, which the expected order below refers to.
  const plano = Plano.fromJson({
    ...exemplo,
    quantidadePoliticasVioladas: 99,
    politicas: [
      { status: 'Cumprida', tipo: 'PoliticaDespesa', tratamento: 'bloqueia' },
      { status: 'Violada', tipo: 'CiaPreferencial', tratamento: 'Justifica' },
      { status: 'Violada', tipo: 'PoliticaPlanoAdiantamentoEmAberto', tratamento: 'Justifica' },
      { status: 'Violada', tipo: 'PoliticaDespesa', tratamento: 'NaoControla' },
      { status: 'Violada', tipo: 'PoliticaNotificaPrestacaoDeContaDias', tratamento: 'Justifica' },
      { status: 'violada', tipo: 'PoliticaDespesa', tratamento: 'Justifica' },
      { status: 'Violada', tipo: 'PoliticaDespesa', tratamento: 'Justifica' },
    ].map((cada, id) => ({ ...cada, id })),
    itensDePlanejamento: [
      {
        id: 77,
        nome: 'Voo',
        valor: { valorBase: 1 },
        data: '2024-05-20T07:10:00.000',
        status: 'Criado',
        servico: { ...servico, viagem: { ...servico.viagem, reservaEscolhida } },
      },
    ],
  });
  // Ids 3, 4 and 5 drop out: one isn't controlled, one is a reminder, and 'violada' in lower case
  // fails the exact comparison. The rest is sorted by status plus tipoDePoliticaId, as text in
  // descending order, so 'Violada' precedes 'Cumprida' and id 0 ends up last.
  const exibidas = politicasParaExibir(plano);
  expect(exibidas.map((cada) => (cada instanceof PoliticaDaReserva ? 'reserva' : cada.id))).toEqual([
    'reserva',
    6,
    1,
    2,
    0,
  ]);
  // A booking's policy must carry its planned item, because chaveDaPolitica builds the key from
  // planejamento.id.
  expect(exibidas[0]).toMatchObject({ idViagem: 9001, planejamento: { id: 77 } });
});

// With 'bloqueia', a violated policy is blocked until desbloqueadoPor is filled in. A fulfilled
// one isn't blocked, whatever its treatment.
test.each([
  ['Cumprida', { status: 'Cumprida', tratamento: 'bloqueia' }],
  ['Violada', {}],
  ['Bloqueada', { tratamento: 'bloqueia' }],
  ['Violada', { tratamento: 'bloqueia', desbloqueadoPor: { id: 9, nome: 'Carla' } }],
])('%s: %j', (status, dados) => expect(statusDeExibicao(politica(dados))).toBe(status));

const item = (status: string, valorBase = 10) => ({
  id: 1,
  nome: 'Táxi',
  data: '2024-05-20T07:10:00.000',
  status,
  valor: { valorBase },
});
// An expense counts as sent if its status isn't 'criado' and its amount is above 0; a planned item
// counts even with 0. After that, only a violated policy with a null or empty justification stays
// editable, and a closed plan refuses even that.
test.each([
  ['no expense was sent yet', { despesas: [item('criado')] }, 'Reunião', true],
  ['an expense is being approved', { despesas: [item('Autorizacao')] }, 'Reunião', false],
  ['an expense of 0 is being approved', { despesas: [item('Autorizacao', 0)] }, 'Reunião', true],
  ['a planned item is approved', { itensDePlanejamento: [item('Autorizado', 0)] }, 'Reunião', false],
  ['the policy has none', { despesas: [item('Autorizacao')] }, null, true],
  ['the policy has an empty one', { despesas: [item('Autorizacao')] }, '', true],
  ['the plan is closed', { status: 'Fechado' }, null, false],
])('a justification can be changed if %s: %j', (_, dados, justificativa, editavel) => {
  // Both lists are emptied first, so that the example's own items can't count as sent.
  const vazio = { ...exemplo, status: 'Aberto', despesas: [], itensDePlanejamento: [] };
  expect(justificativaEditavel(politica({ justificativa }), Plano.fromJson({ ...vazio, ...dados }))).toBe(
    editavel,
  );
});

/**
 * Only an undefined valor drops the bar; an empty string would keep it. Non-breaking spaces become
 * usual ones, so that the expected texts can be typed normally.
 */
const escritas = (cada: PoliticaDoPlano | PoliticaDaReserva) =>
  linhasDaPolitica(cada, 'EUR').map(({ texto, valor, falha }) =>
    `${falha ? '! ' : ''}${texto}${valor === undefined ? '' : ` | ${valor}`}`.replaceAll('\u00a0', ' '),
  );

// Days lose their fraction, so 30.9 gives 30. A maximum of 2 without a minimum gives no line. Of
// the three forbidden items, id 2 has no valorViolado and gets no line of its own.
test.each<[string, object, string[]]>([
  ['nothing if it isn’t violated', { status: 'Cumprida', valor: 10, periodicidade: 'PorOcorrencia' }, []],
  [
    'another plan',
    { tipo: 'PoliticaPlanoDuplicadoPorPeriodo', planoReferencia: 131 },
    ['! Já existe um plano aberto neste período', '! Número do plano | 131'],
  ],
  [
    'a limit in the plan’s currency',
    { valor: 1250.5, periodicidade: 'PorMediaDiaria', regraViolada: 'Valor' },
    ['EUR 1.250,50 em média por dia', '! O valor passa do limite'],
  ],
  [
    'a number of items',
    {
      tipoLimiteOcorrencias: 'PorDia',
      minimoDeOcorrencias: 1,
      limiteDeOcorrencias: 2,
      periodoMinimoDoPlano: 3,
    },
    ['Itens: no mínimo 1 por dia', 'Itens: no máximo 2 por dia', 'Duração mínima do plano, em dias: 3'],
  ],
  ['nothing if a limit has no minimum', { tipoLimiteOcorrencias: 'PorDia', limiteDeOcorrencias: 2 }, []],
  [
    'a number of days',
    { tipo: 'PoliticaPlanoLimitePrestacaoDeContas', valor: 30.9, valorPlano: '45' },
    ['Prazo permitido | 30 dias', '! Tempo já passado | 45 dias'],
  ],
  [
    'a number of open plans',
    { tipo: 'PoliticaPlanoMaximoPlanosAbertosPorUsuario', valor: 1, valorPlano: '3' },
    ['Permitido | 1 plano', '! Abertos agora | 3 planos'],
  ],
  [
    'a forbidden item on a receipt, without its words',
    {
      regraViolada: 'ValidarItensNaoPermitidosNosComprovantes',
      itensPoliticaViolada: [{ id: 1, valorViolado: 'Tabaco', termosEncontrado: [] }],
    },
    ['! O comprovante tem itens não permitidos', '! Grupo não permitido: Tabaco'],
  ],
  [
    'several forbidden items',
    {
      regraViolada: 'ValidarItensNaoPermitidosNosComprovantes',
      itensPoliticaViolada: [
        { id: 1, valorViolado: 'Tabaco', termosEncontrado: ['cigarro'] },
        { id: 2 },
        { id: 3, valorViolado: 'Bebidas' },
      ],
    },
    [
      '! O comprovante tem itens não permitidos | Ver itens',
      '! Grupos não permitidos:',
      '! Tabaco',
      '! Bebidas',
    ],
  ],
])('a policy shows %s', (_, dados, linhas) => expect(escritas(politica(dados))).toEqual(linhas));

// The text follows the type of valor: true gives 'Sim', 7 gives '7 dias'. With moedaMenorTarifa
// null, the fare takes the currency that escritas passes, EUR.
test.each<[object, string[]]>([
  [
    { valor: true, moedaMenorTarifa: null },
    ['Exige a menor tarifa | Sim', '! Menor tarifa | EUR 389,90', 'Pedido de viagem | 9001'],
  ],
  [{ tipo: 'AntecedenciaMinima', valor: 7 }, ['Antecedência mínima | 7 dias', 'Pedido de viagem | 9001']],
  [{ tipo: 'Remarcacao', valor: false }, ['Permite remarcação | Não', 'Pedido de viagem | 9001']],
])('a policy of a booking: %j', (dados, linhas) =>
  expect(escritas(PoliticaDaReserva.fromJson({ ...politicaDaReserva, ...dados }))).toEqual(linhas),
);
