import { expect, test, vi } from 'vitest';
import { RascunhoStore } from '#/core/store/caixas';
import { PlanoConferenciaRepository } from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { planos } from '../../../../backend/dados/planos';
import { tiposDeItem } from '../../../../backend/dados/tiposDeItem';
import { type ConferenciaItensBloc, criarConferenciaItensBloc, type Decisao } from './ConferenciaItensBloc';

const DIEGO = 10;
const JOINVILLE = 136;
const [ALMOCO, HOTEL, TAXIS, IDA] = [1030, 1031, 1032, 1033];
const CONFERENCIA = 'POST /api/core.1/expense/planos/136/conferencia';
const recusa = { status: 422, body: { message: 'Valor acima do permitido' } };

/** Diego's phone with his list, and one of its plans open. */
async function preparar(idPlano = JOINVILLE) {
  const aparelho = await aparelhoDeTeste('diego');
  const { ler, backend } = aparelho;
  const repositorio = ler(PlanoConferenciaRepository);
  await repositorio.sincronizar(DIEGO);
  const bloc = criarConferenciaItensBloc(ler, idPlano);
  const terminar = () =>
    vi.waitFor(
      () =>
        expect(bloc.emCurso('CarregarConferenciaEvent', 'DecidirEvent', 'AtualizarPlanoEvent')).toBe(false),
      5000,
    );
  bloc.enviar({ caso: 'CarregarConferenciaEvent' });
  await terminar();
  return {
    ...aparelho,
    repositorio,
    bloc,
    terminar,
    decidir: (decisao: Decisao) => {
      bloc.enviar({ caso: 'DecidirEvent', decisao });
      return terminar();
    },
    naLista: async () => (await repositorio.consultar()).itens.map(({ id }) => id),
    enviados: () =>
      backend.requests
        .filter(({ path }) => /conferencia$|devolucao$/.test(path))
        .map(({ path, body }) => [path.split('/').at(-1), body]),
  };
}

const digitar = (bloc: ConferenciaItensBloc, idItem: number, valor: string, observacoes: string) => {
  bloc.formularioDe(idItem).alterar('valor', valor);
  bloc.formularioDe(idItem).alterar('observacoes', observacoes);
};

test('what was typed for an item survives a refusal, is sent with the next attempt, and belongs to no other item', async () => {
  const { backend, bloc, decidir, enviados, naLista, repositorio } = await preparar();
  const conferidos: number[] = [];
  repositorio.conferidos.ouvir((id) => conferidos.push(id));
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  await decidir('conferir');
  expect(bloc.state.idItem).toBe(HOTEL);

  digitar(bloc, HOTEL, '150,00', 'Sem o frigobar');
  backend.fail(CONFERENCIA, recusa);
  await decidir('conferir');
  expect(bloc.state).toMatchObject({
    idItem: HOTEL,
    recusa: { decisao: 'conferir', nome: 'Hotel da obra', motivo: 'Valor acima do permitido' },
  });
  await decidir('conferir');
  expect(bloc.state).toMatchObject({ idItem: TAXIS, recusa: undefined });
  await decidir('devolver');
  await decidir('conferir');

  const hotel = { idItem: HOTEL, observacoes: 'Sem o frigobar', valorConferido: 150 };
  expect(enviados()).toEqual([
    ['conferencia', [{ idItem: ALMOCO, observacoes: '', valorConferido: 100 }]],
    ['conferencia', [hotel]],
    ['conferencia', [hotel]],
    ['devolucao', [{ idItem: TAXIS, observacoes: '' }]],
    // The kilometres, not their price.
    ['conferencia', [{ idItem: IDA, observacoes: '', valorConferido: 120 }]],
  ]);
  expect(bloc.state.itens).toEqual([]);
  expect(await naLista()).not.toContain(JOINVILLE);
  expect(conferidos).toEqual([JOINVILLE]);
});

test('what was typed is still there when people close the plan and open it again', async () => {
  const { ler, bloc, decidir } = await preparar();
  bloc.enviar({ caso: 'ExibirItemDaConferenciaEvent', idItem: ALMOCO });
  digitar(bloc, ALMOCO, '90,00', 'Sem a sobremesa');
  digitar(bloc, HOTEL, '150,00', 'Sem o frigobar');
  await decidir('conferir');
  bloc.fechar();
  const deNovo = criarConferenciaItensBloc(ler, JOINVILLE);
  deNovo.enviar({ caso: 'CarregarConferenciaEvent' });
  await vi.waitFor(() => expect(deNovo.state.itens[0]?.valor.total).toBe(150));
  expect(deNovo.formularioDe(HOTEL).valores.observacoes).toBe('Sem o frigobar');
  expect(() => deNovo.formularioDe(ALMOCO)).toThrow();
});

test.each([
  ['still counts', 200, 150],
  ['doesn’t count if another amount is requested now', 180, 180],
])('what was typed before the app was ended %s', async (_, solicitado, conferido) => {
  const { armazem, backend, bloc, desligar } = await preparar();
  digitar(bloc, HOTEL, '150,00', 'Sem o frigobar');
  const rascunho = () => new RascunhoStore(armazem).fetchAll();
  await vi.waitFor(async () => expect(await rascunho()).toHaveLength(1));
  desligar();

  const hotel = backend.dados
    .ler(planos)
    .get(JOINVILLE)
    ?.despesas.find(({ id }) => id === HOTEL);
  Object.assign(hotel?.valor ?? {}, {
    valorBase: solicitado,
    total: solicitado,
    totalConvertido: solicitado,
  });
  const depois = await aparelhoDeTeste(undefined, { backend, armazem });
  // Closed before the plan is there.
  criarConferenciaItensBloc(depois.ler, JOINVILLE).fechar();
  const deNovo = criarConferenciaItensBloc(depois.ler, JOINVILLE);
  const parado = () => expect(deNovo.emCurso('CarregarConferenciaEvent', 'AtualizarPlanoEvent')).toBe(false);
  deNovo.enviar({ caso: 'CarregarConferenciaEvent' });
  await vi.waitFor(parado);
  expect(deNovo.state.itens.find(({ id }) => id === HOTEL)?.valor.total).toBe(conferido);
  deNovo.enviar({ caso: 'DecidirEvent', decisao: 'conferirTodos' });
  await vi.waitFor(() => expect(deNovo.state.itens).toEqual([]));
  expect(backend.requests.find(({ path }) => path.endsWith('136/conferencia'))?.body).toContainEqual({
    idItem: HOTEL,
    observacoes: 'Sem o frigobar',
    valorConferido: conferido,
  });
  await vi.waitFor(async () => expect(await rascunho()).toEqual([]));
});

test('all items are approved together, with the amounts that were typed; it ends when nothing waits any more', async () => {
  const { backend, bloc, decidir, enviados } = await preparar();
  bloc.enviar({ caso: 'ExibirItemDaConferenciaEvent', idItem: IDA });
  digitar(bloc, IDA, '100,00', 'Rota mais curta');
  bloc.enviar({ caso: 'VoltarAoResumoDaConferenciaEvent' });
  const ida = bloc.state.itens.find(({ id }) => id === IDA);
  const preco = ida && 'unidade' in ida ? (ida.tipo?.valorUnitario ?? 0) : 0;
  expect(ida?.valor).toMatchObject({ valorBase: 100, total: 100 * preco, totalConvertido: 100 * preco });

  // Another expense was approved meanwhile.
  const plano = backend.dados.ler(planos).get(JOINVILLE);
  const [almoco] = plano?.despesas ?? [];
  if (almoco) plano?.despesas.push({ ...almoco, id: 1039, nome: 'Jantar' });
  await decidir('conferirTodos');
  expect(enviados()).toEqual([
    [
      'conferencia',
      [
        { idItem: ALMOCO, observacoes: '', valorConferido: 100 },
        { idItem: HOTEL, observacoes: '', valorConferido: 200 },
        { idItem: TAXIS, observacoes: '', valorConferido: 300 },
        { idItem: IDA, observacoes: 'Rota mais curta', valorConferido: 100 },
      ],
    ],
  ]);
  expect(bloc.state.itens.map(({ nome }) => nome)).toEqual(['Jantar']);
  expect(bloc.state.idItem).toBeUndefined();
});

test('a stored plan is fetched again as soon as it is opened', async () => {
  const { backend, ler, repositorio } = await preparar(137);
  const plano = backend.dados.ler(planos).get(JOINVILLE);
  if (plano) plano.despesas = plano.despesas.slice(1);
  const bloc = criarConferenciaItensBloc(ler, JOINVILLE);
  const vistos: number[] = [];
  bloc.ouvir(({ itens }) => vistos.push(itens.length));
  bloc.enviar({ caso: 'CarregarConferenciaEvent' });
  await vi.waitFor(() => expect(vistos).toEqual([0, 4, 3]));
  expect((await repositorio.consultarPlanoConferenciaPorId(JOINVILLE)).despesas).toHaveLength(3);
});

test('during one decision there can’t be another; people who have gone back meanwhile aren’t disturbed', async () => {
  const { backend, bloc, terminar, enviados } = await preparar();
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  backend.delay(CONFERENCIA, 50);
  for (const decisao of ['conferir', 'devolver', 'conferirTodos'] as const) {
    bloc.enviar({ caso: 'DecidirEvent', decisao });
  }
  bloc.enviar({ caso: 'VoltarAoResumoDaConferenciaEvent' });
  await terminar();
  expect(enviados()).toHaveLength(1);
  expect(bloc.state).toMatchObject({ idItem: undefined, itens: [{ id: HOTEL }, { id: TAXIS }, { id: IDA }] });
});

test('an accepted decision counts, even if neither its answer nor the plan arrives', async () => {
  const { backend, bloc, decidir, enviados, naLista, repositorio } = await preparar();
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  backend.dropAfterStoring(CONFERENCIA);
  await decidir('conferir');
  expect(bloc.state).toMatchObject({ idItem: HOTEL, recusa: undefined });

  backend.delay(CONFERENCIA, 60);
  const decidido = decidir('conferir');
  await vi.waitFor(() => expect(enviados()).toHaveLength(2));
  backend.fail('GET /api/core.1/expense/planos/136', { status: 503 });
  await decidido;
  expect(bloc.state).toMatchObject({ idItem: TAXIS, recusa: undefined });
  const guardado = await repositorio.consultarPlanoConferenciaPorId(JOINVILLE);
  expect(guardado.itemDoPlanoPorId(HOTEL)).toBeUndefined();
  expect(await naLista()).toContain(JOINVILLE);
});

test('a decision without an answer is checked before it is sent again', async () => {
  const { backend, bloc, decidir, terminar, enviados } = await preparar();
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  backend.delay(CONFERENCIA, 100);
  backend.dropAfterStoring(CONFERENCIA);
  bloc.enviar({ caso: 'DecidirEvent', decisao: 'conferir' });
  await vi.waitFor(() => expect(enviados()).toHaveLength(1));
  backend.fail('GET /api/core.1/expense/planos/136', { status: 503 }, 6);
  await terminar();
  expect(bloc.state).toMatchObject({ idItem: ALMOCO, recusa: { semResposta: true } });
  // Nobody says that nothing was done while that can’t be checked.
  await decidir('conferir');
  expect(bloc.state).toMatchObject({ idItem: ALMOCO, recusa: { semResposta: true } });
  await decidir('conferir');
  expect(bloc.state).toMatchObject({ idItem: HOTEL, recusa: undefined });
  expect(enviados()).toHaveLength(1);
});

test.each(['conferir', 'conferirTodos'] as const)(
  'if there was no answer, and the items still wait, the auditor reads why: %s',
  async (decisao) => {
    const { backend, bloc, terminar, enviados } = await preparar();
    if (decisao === 'conferir') bloc.enviar({ caso: 'IniciarConferenciaEvent' });
    backend.delay(CONFERENCIA, 100);
    backend.fail(CONFERENCIA, { status: 503 });
    bloc.enviar({ caso: 'DecidirEvent', decisao });
    await vi.waitFor(() => expect(enviados()).toHaveLength(1));
    backend.fail('GET /api/core.1/expense/planos/136', { status: 503 }, 3);
    await terminar();
    expect(bloc.state).toMatchObject({ caso: 'PlanoAtualizado', recusa: { semResposta: true } });
    const guardado = backend.dados.ler(planos).get(JOINVILLE);
    for (const item of guardado?.despesas ?? [])
      if (item.id === ALMOCO || decisao !== 'conferir') item.status = 'Autorizado';
    bloc.enviar({ caso: 'AtualizarPlanoEvent' });
    await terminar();
    expect(bloc.state.recusa).toBeUndefined();
  },
);

test.each([
  ['while the plan is open', false],
  ['after the app was ended', true],
])('an amount that was typed %s never counts as kilometres', async (_, reiniciar) => {
  const { armazem, backend, bloc, terminar, desligar } = await preparar();
  digitar(bloc, HOTEL, '150,00', 'Sem o frigobar');
  await vi.waitFor(async () => expect(await new RascunhoStore(armazem).fetchAll()).toHaveLength(1));
  const hotel = backend.dados
    .ler(planos)
    .get(JOINVILLE)
    ?.despesas.find(({ id }) => id === HOTEL);
  const { quilometragem: tipo } = backend.dados.ler(tiposDeItem);
  Object.assign(hotel ?? {}, { tipo, valor: { valorBase: 200, total: 300, totalConvertido: 300 } });
  if (reiniciar) desligar();
  const { ler } = reiniciar ? await aparelhoDeTeste(undefined, { backend, armazem }) : { ler: undefined };
  const atual = ler ? criarConferenciaItensBloc(ler, JOINVILLE) : bloc;
  atual.enviar({ caso: reiniciar ? 'CarregarConferenciaEvent' : 'AtualizarPlanoEvent' });
  await vi.waitFor(() =>
    expect(atual.emCurso('CarregarConferenciaEvent', 'AtualizarPlanoEvent')).toBe(false),
  );
  await terminar();
  const { valores, campos } = atual.formularioDe(HOTEL);
  expect([valores, campos.valor.rotulo]).toEqual([
    { valor: '200,00', observacoes: 'Sem o frigobar' },
    'quantidade_conferida',
  ]);
});

test.each([
  ['costs less', { valor: { valorBase: 5, total: 5, totalConvertido: 5 } }, '5,00, Cartão pessoal'],
  ['is for something else', { tipo: { id: 114, nome: 'Papelaria', categoria: 'Escritorio' } }, 'mudou'],
  ['was paid otherwise', { formaPagto: 'Dinheiro' }, '200,00, Dinheiro'],
])('an item that %s by now isn’t approved before the auditor has seen that', async (_, mudanca, agora) => {
  const { backend, bloc, decidir, enviados } = await preparar();
  bloc.enviar({ caso: 'ExibirItemDaConferenciaEvent', idItem: HOTEL });
  const hotel = backend.dados
    .ler(planos)
    .get(JOINVILLE)
    ?.despesas.find(({ id }) => id === HOTEL);
  Object.assign(hotel ?? {}, mudanca);
  await decidir('conferir');
  expect([bloc.state.recusa?.porque, enviados()]).toEqual([expect.stringContaining(agora), []]);
  await decidir('conferir');
  expect(enviados()).toHaveLength(1);
});

test('if another auditor returns an item meanwhile, people don’t read that it was approved', async () => {
  const { backend, bloc, terminar, enviados } = await preparar();
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  backend.delay(CONFERENCIA, 50);
  backend.fail(CONFERENCIA, { status: 503 });
  bloc.enviar({ caso: 'DecidirEvent', decisao: 'conferir' });
  await vi.waitFor(() => expect(enviados()).toHaveLength(1));
  const almoco = backend.dados
    .ler(planos)
    .get(JOINVILLE)
    ?.despesas.find(({ id }) => id === ALMOCO);
  Object.assign(almoco ?? {}, { status: 'Criado' });
  await terminar();
  expect(bloc.state).toMatchObject({ idItem: HOTEL, decididos: 0, recusa: { decisao: 'conferir' } });
});

test('lists are updated when the auditor closes the plan, even during a decision', async () => {
  const { backend, bloc, decidir, repositorio, enviados } = await preparar();
  const publicados: (number | undefined)[] = [];
  repositorio.publicacoes.ouvir(({ itens }) =>
    publicados.push(itens.find(({ id }) => id === JOINVILLE)?.despesas.length),
  );
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  await decidir('conferir');
  expect(publicados).toEqual([]);
  backend.delay(CONFERENCIA, 50);
  bloc.enviar({ caso: 'DecidirEvent', decisao: 'conferir' });
  await vi.waitFor(() => expect(enviados()).toHaveLength(2));
  bloc.fechar();
  // The first plan was fetched again and is done. The second isn't in the list any more.
  await vi.waitFor(() => expect(publicados).toEqual([4, 3]));
});

test('a plan on which others have decided meanwhile leaves the lists, too', async () => {
  const { backend, bloc, decidir, repositorio } = await preparar();
  const publicados: (readonly number[])[] = [];
  repositorio.publicacoes.ouvir(({ itens }) => publicados.push(itens.map(({ id }) => id)));
  for (const despesa of backend.dados.ler(planos).get(JOINVILLE)?.despesas ?? []) despesa.status = 'Criado';
  await decidir('conferirTodos');
  expect(bloc.state.itens).toEqual([]);
  await vi.waitFor(() => expect(publicados).toEqual([[137]]));
});

test('people who have left hear that a decision was refused', async () => {
  const { backend, bloc, ler } = await preparar();
  const falhasTardias = vi.fn();
  ler(PlanoRepository).falhasTardias.ouvir(falhasTardias);
  backend.fail(CONFERENCIA, recusa);
  bloc.enviar({ caso: 'DecidirEvent', decisao: 'conferirTodos' });
  bloc.fechar();
  await vi.waitFor(() => expect(falhasTardias).toHaveBeenCalledOnce());
  expect(falhasTardias.mock.lastCall?.[0]).toMatchObject({
    idPlano: JOINVILLE,
    texto: expect.stringContaining(recusa.body.message),
  });
});

test('people who open a plan again during a decision see its result', async () => {
  const { backend, ler, bloc, enviados } = await preparar();
  backend.delay(CONFERENCIA, 200);
  bloc.enviar({ caso: 'DecidirEvent', decisao: 'conferirTodos' });
  await vi.waitFor(() => expect(enviados()).toHaveLength(1));
  bloc.fechar();
  const outro = criarConferenciaItensBloc(ler, JOINVILLE);
  const vistos: number[] = [];
  outro.ouvir(({ itens }) => vistos.push(itens.length));
  outro.enviar({ caso: 'CarregarConferenciaEvent' });
  await vi.waitFor(() => expect(outro.state.plano).toBeDefined());
  expect(new Set(vistos)).toEqual(new Set([0]));
});

test('an older answer with the list doesn’t bring back what was decided', async () => {
  const { backend, bloc, decidir, naLista, repositorio } = await preparar();
  backend.delay('GET /api/core.1/expense/planos', 150);
  const antiga = repositorio.sincronizar(DIEGO);
  await decidir('conferirTodos');
  expect(bloc.state.itens).toEqual([]);
  await antiga;
  expect(await naLista()).toEqual([137]);
});

test('the same holds for a plan that people have opened from a message', async () => {
  const { ler, backend } = await aparelhoDeTeste('diego');
  const bloc = criarConferenciaItensBloc(ler, JOINVILLE);
  for (const espera of [0, 300]) backend.delay('GET /api/core.1/expense/planos/136', espera);
  const vistos: number[] = [];
  bloc.ouvir(({ itens }) => vistos.push(itens.length));
  bloc.enviar({ caso: 'CarregarConferenciaEvent' });
  await vi.waitFor(() => expect(bloc.state.itens).toHaveLength(4));
  bloc.enviar({ caso: 'DecidirEvent', decisao: 'conferirTodos' });
  await vi.waitFor(() => expect(bloc.emCurso('DecidirEvent', 'AtualizarPlanoEvent')).toBe(false));
  expect(vistos.slice(vistos.indexOf(0, 1))).not.toContain(4);
});

test('offline nothing is sent, and an empty amount isn’t either', async () => {
  const { bloc, decidir, enviados, mudarRede } = await preparar(137);
  bloc.enviar({ caso: 'IniciarConferenciaEvent' });
  digitar(bloc, 2010, '', '');
  await decidir('conferir');
  expect(bloc.formularioDe(2010).falha('valor')).toBe('campo_nao_informado');
  digitar(bloc, 2010, '400,00', '');
  mudarRede('nenhuma');
  await decidir('conferir');
  expect(bloc.state.caso).toBe('DecisaoSemConexao');
  expect(enviados()).toEqual([]);
  mudarRede('wifi');
  await decidir('conferir');
  expect(enviados()).toEqual([['conferencia', [{ idItem: 2010, observacoes: '', valorConferido: 400 }]]]);
});
