/*
 * Checks what follows when somebody approves a plan (Carla) or a travel order (Heitor), with the
 * real bloc and repositories talking to a test back-end. `preparar` fetches the list and returns
 * helpers; a test then changes the back-end's data or disturbs a route, and approves an item as it
 * was seen before. The outcome is read in three places: the state kept by id in `andamentos`, the
 * requests that reached the approval routes, and the ids left in the list. Many tests depend on
 * when the disturbance happens, before the approval is sent or while it is under way.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { origemDaFalha, SemEspacoException, statusDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { MudouException, NaoConferidoException, SemRespostaException } from '#/core/http/decidirSobre';
import { SILENCIO } from '#/core/http/silencio';
import { AutorizacaoStore } from '#/core/store/caixas';
import { AutorizacoesRepository } from '#/features/autorizacoes/dados/AutorizacoesRepository';
import { AutorizacoesTravelRepository } from '#/features/autorizacoes/dados/AutorizacoesTravelRepository';
import { IlegivelException, NaoEsperaMaisException } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';
import { linhasDoPlano } from '#/features/autorizacoes/lista/textoDoPlano';
import { linhasDoPedido } from '#/features/autorizacoes/travel/textosDoPedido';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Pedido } from '#/models/pedidos';
import type { Plano } from '#/models/planos';
import { pedidos } from '../../../../backend/dados/pedidos';
import { planos } from '../../../../backend/dados/planos';
import type { Backend } from '../../../../backend/servidor';
import { entrar } from '../../../../backend/testes/cliente';
import { AutorizacaoBloc } from './AutorizacaoBloc';
import { diferencas } from './diferencas';

/**
 * These ids have to match the back-end's data; they also stand in the paths of the two lists,
 * `planos/9/getAutorizacoes` and `pendenteAutorizacao/15`.
 */
const CARLA = 9;
const HEITOR = 15;
const AUTORIZACAO = 'POST /api/core.1/expense/planos/143/AutorizacaoPorDispositivoMovel';
const DO_PEDIDO = 'POST /Travel/controller/AutorizarWhatsApp.axd/AutorizarPedidoWhatsApp';
const recusa = { status: 400, body: { message: 'Esta autorização já foi usada' } };

/**
 * Orders have `passageiros` and plans don't, so the check picks the function and narrows the type
 * at once.
 */
const linhasDe = (item: Plano | Pedido) =>
  'passageiros' in item ? linhasDoPedido(item) : linhasDoPlano(item);

/** An approver's phone with her list. */
async function preparar(quem: 'carla' | 'heitor') {
  const aparelho = await aparelhoDeTeste(quem);
  const { ler, backend } = aparelho;
  const repositorio = ler<AutorizacoesRepository | AutorizacoesTravelRepository>(
    quem === 'carla' ? AutorizacoesRepository : AutorizacoesTravelRepository,
  );
  const idUsuario = quem === 'carla' ? CARLA : HEITOR;
  // Has to end before the list is read below, since `pedir` looks items up in that snapshot and
  // throws if they are missing.
  await repositorio.sincronizar(idUsuario);
  const bloc = new AutorizacaoBloc<Plano | Pedido, unknown>(
    repositorio,
    idUsuario,
    ler(ConnectivityService),
    linhasDe,
  );
  /** The list as people see it until it is fetched again. */
  const { itens } = await repositorio.consultar();
  // Without `visto`, the item comes from the snapshot taken in `preparar`. A change made in the
  // back-end after that isn't in it, which is how these tests approve something outdated.
  const pedir = (id: number, visto = itens.find((item) => item.id === id)) => {
    if (!visto) throw new Error(`${id} waits for ${quem}`);
    bloc.enviar({ caso: 'AutorizarEvent', visto });
  };
  return {
    ...aparelho,
    repositorio,
    bloc,
    pedir,
    // Reads the list anew at each call, unlike the snapshot that `pedir` uses.
    ids: async () => (await repositorio.consultar()).itens.map(({ id }) => id),
    // Counts approvals alone: the pattern matches a part of each of the two approval routes, and
    // lookups of plans or orders don't contain it.
    envios: () => backend.requests.filter(({ path }) => /AutorizacaoPorDispositivo|WhatsApp/.test(path)),
    /** Approves something, and waits until all that follows from it has ended. */
    autorizar: async (id: number, visto?: Plano | Pedido) => {
      pedir(id, visto);
      // Asks about the kind of event and not about the id, so an approval started earlier with
      // `pedir` is waited for as well. The state is read after that, when it is final.
      await vi.waitFor(() => expect(bloc.emCurso('AutorizarEvent')).toBe(false));
      return bloc.state.andamentos.get(id);
    },
  };
}

test('the approval sends the decoded token, and removes the plan from the device for good', async () => {
  const { backend, ler, autorizar, envios, ids, mudarRede, escopo } = await preparar('carla');
  backend.wholeDoubles = true;
  const autorizados: number[] = [];
  ler(AutorizacoesRepository).autorizados.ouvir((id) => autorizados.push(id));
  expect(await autorizar(143)).toMatchObject({ caso: 'feito', resultado: { idPlano: 143 } });
  expect(envios().map(({ body }) => body)).toEqual([{ token: 'ab+c+d' }]);
  expect(autorizados).toEqual([143]);
  // The agenda still has the event, and asks for its plan again.
  await ler(AutorizacoesRepository).buscarPorIds([143, 144], CARLA);
  // The call above asked for 143 by its id, and even so the list must not take it back.
  expect(await ids()).not.toContain(143);

  // Without a network, a newly created repository can show no more than the device has stored.
  // That 143 is missing there proves that it was removed from storage too, not just from memory.
  mudarRede('nenhuma');
  const { itens } = await escopo.criar(AutorizacoesRepository).consultar();
  expect(itens.map(({ id }) => id).sort()).toEqual([144, 145]);
  expect(await autorizar(144)).toMatchObject({ caso: 'semConexao' });
  // Still the one request for 143: the attempt without a connection sent nothing.
  expect(envios()).toHaveLength(1);
});

test('an approved plan leaves the list also if the phone is full', async () => {
  const { ler, autorizar, ids } = await preparar('carla');
  const autorizados: number[] = [];
  ler(AutorizacoesRepository).autorizados.ouvir((id) => autorizados.push(id));
  // The removal from storage fails here, yet the id must leave the list and be announced once, so
  // neither may depend on that removal.
  vi.spyOn(ler(AutorizacaoStore), 'excluirPorChave').mockRejectedValue(new SemEspacoException());
  await autorizar(143);
  expect([await ids(), autorizados]).toEqual([expect.not.arrayContaining([143]), [143]]);
});

test('plans that the agenda has fetched also appear in the list of approvals', async () => {
  const { ler } = await preparar('carla');
  const lista = ler(AutorizacoesRepository);
  const mostradas: number[][] = [];
  lista.publicacoes.ouvir(({ itens }) => mostradas.push(itens.map(({ id }) => id)));
  await lista.buscarPorIds([144], CARLA);
  // The outer array has one element, so exactly one publication is expected; other ids may stand
  // beside 144 in it.
  expect(mostradas).toEqual([expect.arrayContaining([144])]);
});

test.each([
  ['refused', recusa],
  ['that the back-end couldn’t deal with', { status: 503 }],
])('after an approval %s the plan stays in the list, and the next attempt works', async (_, resposta) => {
  const { backend, autorizar, ids } = await preparar('carla');
  // The failure is used up by the first attempt, so the second one reaches the working route.
  backend.fail(AUTORIZACAO, resposta);
  expect(await autorizar(143)).toMatchObject({ caso: 'falha' });
  expect(await ids()).toContain(143);
  expect(await autorizar(143)).toMatchObject({ caso: 'feito' });
});

test.each([
  ['somebody else', 12, true],
  ['nobody', undefined, false],
])('a plan that waits for %s by now sends nothing', async (_, idOutro, esperaOutraPessoa) => {
  const { backend, autorizar, envios } = await preparar('carla');
  // The data are changed in place after the phone has fetched its list, so the phone still shows
  // 143 as waiting for Carla.
  const plano = backend.dados.ler(planos).get(143);
  const [autorizacao] = plano?.autorizacoes ?? [];
  if (!plano || !autorizacao?.autorizadorNotificado) throw new Error('plan 143 waits for Carla');
  plano.autorizacoes =
    idOutro === undefined
      ? []
      : [
          {
            ...autorizacao,
            autorizadorNotificado: { ...autorizacao.autorizadorNotificado, id: idOutro },
          },
        ];
  const andamento = await autorizar(143);
  // If the approval hadn't failed, the `&&` would give something that can't match, so this one
  // line checks both that it failed and why.
  expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toMatchObject({ esperaOutraPessoa });
  expect(envios()).toEqual([]);
});

test.each([
  ['plan', 'carla', AUTORIZACAO, 143],
  ['travel order', 'heitor', DO_PEDIDO, 910],
] as const)('the approval of a %s is given also when the answer got lost', async (_, quem, rota, id) => {
  const { backend, autorizar, ids } = await preparar(quem);
  // The back-end records the approval but its answer doesn't arrive. The outcome `feito` therefore
  // has to come from looking at the item again, not from the answer.
  backend.dropAfterStoring(rota);
  expect(await autorizar(id)).toMatchObject({ caso: 'feito' });
  expect(await ids()).not.toContain(id);
});

test.each([
  ['plan', 'carla', AUTORIZACAO, 143, 'GET /api/core.1/expense/planos/143'],
  ['travel order', 'heitor', DO_PEDIDO, 910, 'GET /api/core.1/travel/pedidos/910'],
] as const)(
  'without an answer nobody says whether a %s is approved, and it is not approved again',
  async (_, quem, rota, id, consulta) => {
    const { backend, bloc, pedir, autorizar, envios } = await preparar(quem);
    // The delay leaves time to break the lookups once the approval is under way. If they failed
    // from the start, the check made before sending would stop the approval and nothing would be
    // sent.
    backend.delay(rota, 100);
    backend.dropAfterStoring(rota);
    pedir(id);
    await vi.waitFor(() => expect(envios()).toHaveLength(1));
    backend.fail(consulta, { status: 503 }, 3);
    await vi.waitFor(() => expect(bloc.emCurso('AutorizarEvent')).toBe(false));
    const origem = () => {
      const andamento = bloc.state.andamentos.get(id);
      return andamento?.caso === 'falha' && origemDaFalha(andamento.erro);
    };
    expect(origem()).toBeInstanceOf(SemRespostaException);
    // The lookups work again by now, so this attempt finds that the item no longer waits and ends
    // before sending; the count of requests stays at 1.
    await autorizar(id);
    expect(origem()).toBeInstanceOf(NaoEsperaMaisException);
    expect(envios()).toHaveLength(1);
  },
);

test.each([
  ['plan', 'carla', AUTORIZACAO, 143],
  ['travel order', 'heitor', DO_PEDIDO, 910],
] as const)(
  'the approval of a %s waits for an answer no longer than other changes do',
  async (_, quem, rota, id) => {
    const { backend, autorizar, envios } = await preparar(quem);
    backend.hold(rota);
    // Only timeouts are faked, and they also follow the real clock, so the steps before sending
    // still make progress. The long wait for the answer is then skipped by moving the clock.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
    // Registered at once, so the real timers come back even if an expectation below fails.
    onTestFinished(() => void vi.useRealTimers());
    const autorizacao = autorizar(id);
    // The approval has to be on its way before the clock jumps; otherwise the jump would pass
    // before the wait for its answer had begun.
    await vi.waitFor(() => expect(envios()).toHaveLength(1));
    await vi.advanceTimersByTimeAsync(SILENCIO.envio);
    const andamento = await autorizacao;
    expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(SemRespostaException);
  },
);

test('people who approve a plan together with others see and approve only their own part', async () => {
  const { backend, repositorio, autorizar } = await preparar('carla');
  const plano = backend.dados.ler(planos).get(144);
  const outro = plano?.autorizacoes[1];
  if (!plano || !outro?.autorizadorNotificado) throw new Error('two items of plan 144 wait for Carla');
  outro.autorizadorNotificado = { ...outro.autorizadorNotificado, id: 12 };
  // The list from `preparar` still has both items as Carla's, so it is fetched again after the
  // second one was handed to person 12.
  await repositorio.sincronizar(CARLA);
  const visto = (await repositorio.consultar()).itens.find(({ id }) => id === 144) as Plano;
  expect(visto.planejamento.map(({ id }) => id)).toEqual([2012]);

  backend.dropAfterStoring('POST /api/core.1/expense/planos/144/AutorizacaoPorDispositivoMovel');
  // The amount covers item 2012 alone. Even with the answer lost, the approval counts as given
  // although the plan still has an item waiting for somebody else.
  expect(await autorizar(144, visto)).toMatchObject({ caso: 'feito', resultado: { valorAutorizado: 900 } });
  // The first item has moved on, and the one that belongs to person 12 is untouched.
  expect(plano.itensDePlanejamento.map(({ status }) => status)).toEqual(['Conferencia', 'Autorizacao']);
});

test('while an approval of a plan is being sent, a second one isn’t', async () => {
  const { backend, pedir, autorizar, envios } = await preparar('carla');
  // Keeps the first request open while the second attempt is made.
  backend.delay(AUTORIZACAO, 50);
  pedir(143);
  // This result is the first approval's: `autorizar` waits until none is running, and a single
  // request was sent.
  expect(await autorizar(143)).toMatchObject({ caso: 'feito' });
  expect(envios()).toHaveLength(1);
});

test('people can try again while the list is still being fetched after a failure', async () => {
  const { backend, bloc, pedir, autorizar, ids } = await preparar('carla');
  backend.fail(AUTORIZACAO, recusa);
  // Holds back the list that is fetched after the refusal for 300 ms, so the second attempt takes
  // place while that request is still open.
  backend.delay('GET /api/core.1/expense/planos/9/getAutorizacoes/666', 300);
  pedir(143);
  await vi.waitFor(() => expect(bloc.state.andamentos.get(143)?.caso).toBe('falha'));
  expect(await autorizar(143)).toMatchObject({ caso: 'feito' });
  // This answer is older than the approval.
  expect(await ids()).not.toContain(143);
});

test('an answer that is older than an approval doesn’t let the agenda bring the plan back', async () => {
  const { backend, ler, repositorio, autorizar, ids } = await preparar('carla');
  backend.delay('GET /api/core.1/expense/planos/9/getAutorizacoes/666', 300);
  // Not awaited on purpose: the request has to leave before the approval and be answered after it.
  const lista = repositorio.sincronizar(CARLA);
  expect(await autorizar(143)).toMatchObject({ caso: 'feito' });
  await lista;
  await ler(AutorizacoesRepository).buscarPorIds([143], CARLA);
  expect(await ids()).not.toContain(143);
});

test('an approved order leaves the list at once; one that needs another approval comes back', async () => {
  const { backend, bloc, pedir, ids } = await preparar('heitor');
  backend.delay('GET /api/core.1/travel/pedidos/910', 300, 2);
  // This answer replaces the real handling of the route, so the phone hears a success while the
  // order goes on waiting for Heitor in the back-end. The next lookup therefore brings it back.
  backend.fail(DO_PEDIDO, { status: 200, body: {} });
  pedir(910);
  await vi.waitFor(() => expect(bloc.state.andamentos.get(910)?.caso).toBe('feito'));
  // The limit of 200 ms is shorter than the lookup's delay of 300 ms, so the order has to
  // disappear before that answer can put it back.
  await vi.waitFor(async () => expect(await ids()).not.toContain(910), 200);
  await vi.waitFor(async () => expect(await ids()).toContain(910));
});

test('an approved order never comes back, even if it can’t be fetched again; the next pages still come', async () => {
  const { backend, autorizar, ids, repositorio, envios } = await preparar('heitor');
  expect(await ids()).toHaveLength(20);
  // Gives time to break the lookup after the approval was sent; broken earlier, it would keep the
  // approval from being sent at all.
  backend.delay(DO_PEDIDO, 50);
  const autorizacao = autorizar(910);
  await vi.waitFor(() => expect(envios()).toHaveLength(1));
  backend.fail('GET /api/core.1/travel/pedidos/910', recusa, 2);
  expect(await autorizacao).toMatchObject({ caso: 'feito' });
  expect(await ids()).toHaveLength(19);
  await (repositorio as AutorizacoesTravelRepository).carregarMais(HEITOR);
  const todos = await repositorio.consultar();
  // Of the first 20 orders 19 are left, and the next page adds 5, which makes 24 and ends the
  // list.
  expect([todos.itens.length, todos.ehPaginaFinal]).toEqual([24, true]);
  expect(await ids()).not.toContain(910);
});

const PLANO = {
  quem: 'carla',
  id: 143,
  // Somebody else's decision, seen from the expenses: their status changes while the list of
  // approvers stays as it was.
  decidir: ({ dados }: Backend) => {
    const plano = dados.ler(planos).get(143);
    for (const despesa of plano?.despesas ?? []) despesa.status = 'Conferencia';
  },
} as const;
const PLANO_EXCLUIDO = {
  ...PLANO,
  // Here the lookup finds no plan at all, which has to count as decided and not as a failed check.
  decidir: ({ dados }: Backend) => {
    dados.ler(planos).delete(143);
  },
} as const;
const PEDIDO = {
  quem: 'heitor',
  id: 910,
  decidir: ({ dados }: Backend) => {
    const pedido = dados.ler(pedidos).find(({ id }) => id === 910);
    if (pedido) pedido.statusAutorizacao = 'autorizado';
  },
} as const;
const PEDIDO_CANCELADO = {
  ...PEDIDO,
  decidir: ({ dados }: Backend) => {
    const pedido = dados.ler(pedidos).find(({ id }) => id === 910);
    if (pedido) Object.assign(pedido, { status: 'Cancelado', statusAutorizacao: undefined });
  },
} as const;

/**
 * Both types are derived from the back-end's own data, so a change of its shape shows up here when
 * types are checked.
 */
type PedidoNoBackend = ReturnType<typeof pedidos>[number];
type PlanoNoBackend = NonNullable<ReturnType<ReturnType<typeof planos>['get']>>;

/** Changes one of the two items of a plan; with another id, it is another item. */
const noItem = (mudanca: { id?: number; nome?: string; total?: number }) => ({
  quem: 'carla' as const,
  id: 144,
  mudar({ dados }: Backend) {
    const { itensDePlanejamento = [], autorizacoes = [] } = dados.ler(planos).get(144) ?? {};
    const item = itensDePlanejamento.find(({ id }) => id === 2013);
    // `total` is split off because it belongs in the item's `valor`, where both amounts are set;
    // the other fields go on the item itself.
    const { total, ...outras } = mudanca;
    Object.assign(item ?? {}, outras);
    if (total) Object.assign(item?.valor ?? {}, { total, totalConvertido: total });
    // The item may have a new id by now. With 1999, approvals that pointed to 2013 are moved to
    // 1999; otherwise the replaced item would have no approver.
    for (const cada of autorizacoes) if (cada.idItem === 2013) cada.idItem = item?.id;
  },
});
/** Changes the only expense of a plan, or the plan. */
const naDespesa = (mudar: (despesa: object, plano: PlanoNoBackend) => void) => ({
  ...PLANO,
  mudar({ dados }: Backend) {
    const plano = dados.ler(planos).get(143);
    if (plano) mudar(plano.despesas[0] ?? {}, plano);
  },
});
/**
 * Hands over the order and the first part of its booking. If there is no booking, changes to that
 * part go into a throwaway object and have no effect.
 */
const noPedido = (mudar: (pedido: PedidoNoBackend, trecho: object) => void) => ({
  ...PEDIDO,
  mudar({ dados }: Backend) {
    const pedido = dados.ler(pedidos).find(({ id }) => id === 910);
    if (pedido) mudar(pedido, pedido.reservaEscolhida?.itens[0] ?? {});
  },
});

test.each([
  [
    'an item costs more',
    noItem({ total: 9999 }),
    'Refeições da equipe · R$ 9.999,00 / Refeições da equipe · R$ 380,00',
  ],
  [
    'an item was replaced by another one of the same price',
    noItem({ id: 1999, nome: 'Jantar' }),
    'Jantar / Refeições da equipe',
  ],
  [
    'an item was replaced by one with the same texts',
    noItem({ id: 1999 }),
    'Refeições da equipe · #1999 / Refeições da equipe · #2013',
  ],
  [
    'an expense is for something else',
    naDespesa((despesa) =>
      Object.assign(despesa, { tipo: { id: 114, nome: 'Papelaria', categoria: 'Escritorio' } }),
    ),
    'Hospedagem e refeições · Papelaria / Hospedagem e refeições · Hospedagem',
  ],
  [
    'an expense was paid otherwise',
    naDespesa((despesa) => Object.assign(despesa, { formaPagto: 'Dinheiro' })),
    'Hospedagem e refeições · Dinheiro / Hospedagem e refeições · Cartão pessoal',
  ],
  [
    'a plan violates a policy by now',
    naDespesa((_, { politicas }) => {
      politicas.push({ id: 1, status: 'Violada', tipo: 'PoliticaDespesa', tratamento: 'Justifica' });
    }),
    '1 política não cumprida / ',
  ],
  [
    'an order costs more',
    noPedido(({ reservaEscolhida }) => Object.assign(reservaEscolhida ?? {}, { total: 9999 })),
    'R$ 9.999,00 / R$ 470,90',
  ],
  [
    'somebody else travels',
    noPedido(({ passageiros: [alguem] }) => Object.assign(alguem ?? {}, { nomeCompleto: 'Davi Prado' })),
    'Davi Prado / Bruno Tavares Lima',
  ],
  [
    'another airline flies',
    noPedido((_, voo) => Object.assign(voo, { nomeCiaVenda: 'AZUL' })),
    'GRU - SSA · AZUL 1310 / GRU - SSA · LATAM 1310',
  ],
  [
    'the booking is gone',
    noPedido((pedido) => Object.assign(pedido, { reservaEscolhida: undefined })),
    expect.stringMatching(/^Sem reserva \/ R\$ 470,90, GRU - SSA · [\d/]+ - [\d:]+$/),
  ],
])('if %s, nothing is approved before people have seen that', async (_, caso, mudanca) => {
  const { backend, autorizar, envios, repositorio } = await preparar(caso.quem);
  // Has to be read before the back-end changes, since it is the side called `antes` in the
  // comparison below.
  const visto = (await repositorio.consultar()).itens.find(({ id }) => id === caso.id);
  caso.mudar(backend);
  const andamento = await autorizar(caso.id);
  expect(envios()).toEqual([]);
  const origem = andamento?.caso === 'falha' && origemDaFalha(andamento.erro);
  // The throw also narrows the types, so `visto` and `origem.atual` can be used below without
  // further checks.
  if (!visto || !(origem instanceof MudouException)) throw new Error('nothing says what has changed');
  const atual = origem.atual as Plano | Pedido;
  const [antes, agora] = [linhasDe(visto), linhasDe(atual)];
  // Compares in both directions, so the expected text reads as new lines, a slash, then old lines.
  // A higher price gives `R$ 9.999,00 / R$ 470,90`; a violated policy only adds a line, so nothing
  // follows its slash.
  const lidas = [diferencas(agora, antes), diferencas(antes, agora)].map((linhas) => linhas.join(', '));
  // Turns no-break spaces into ordinary ones, so the expected texts can be typed normally.
  expect(lidas.join(' / ').replaceAll('\u00a0', ' ')).toEqual(mudanca);
  // Approving the version that came with the failure succeeds, because it now equals what the
  // back-end has.
  expect(await autorizar(caso.id, atual)).toMatchObject({ caso: 'feito' });
});

/**
 * Who approves, the path of the single item, and the path of the list that contains it.
 */
const DA_CARLA = [
  'carla',
  '/api/core.1/expense/planos/144',
  '/api/core.1/expense/planos/9/getAutorizacoes/666',
];
const DO_HEITOR = [
  'heitor',
  '/api/core.1/travel/pedidos/910',
  '/api/core.1/travel/pedidos/pendenteAutorizacao/15',
];

test.each([
  ['an item of a plan', DA_CARLA, ({ itensDePlanejamento: [item] }) => delete item.nome],
  ['who approves an item', DA_CARLA, ({ autorizacoes: [autorizacao] }) => delete autorizacao.id],
  ['a flight', DO_HEITOR, ({ reservaEscolhida: { itens } }) => itens.push({ id: 1 })],
  ['a traveller', DO_HEITOR, ({ passageiros }) => passageiros.push({ id: 1 })],
  // biome-ignore lint/suspicious/noExplicitAny: the back-end's JSON, with something wrong in it.
] as [string, [quem: 'carla' | 'heitor', um: string, lista: string], (json: any) => unknown][])(
  'if %s can’t be read, nothing is approved, since people would approve what they don’t see',
  async (_, [quem, um, lista], estragar) => {
    const { backend, repositorio, autorizar, envios } = await preparar(quem);
    const { json } = await (await entrar(backend, quem)).get(um);
    estragar(json);
    // The list and the lookup return the same damaged JSON. The seen and the current item thus
    // agree, so the refusal has to come from what can't be read and not from a difference.
    backend.fail(`GET ${lista}`, { status: 200, body: [json] });
    backend.fail(`GET ${um}`, { status: 200, body: json });
    await repositorio.sincronizar(quem === 'carla' ? CARLA : HEITOR);
    const [visto] = (await repositorio.consultar()).itens;
    const andamento = await autorizar(json.id, visto);
    expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(IlegivelException);
    expect(envios()).toEqual([]);
  },
);

test('an order that never had a booking, or comes without its approvers, can be approved', async () => {
  const { backend, repositorio, autorizar } = await preparar('heitor');
  // The booking is removed before the list is fetched, so the order is seen without one. That
  // differs from a booking that disappears after people have seen it, which stops the approval.
  noPedido((pedido) => Object.assign(pedido, { reservaEscolhida: undefined })).mudar(backend);
  await repositorio.sincronizar(HEITOR);
  const visto = (await repositorio.consultar()).itens.find(({ id }) => id === 910) as Pedido;
  // An empty list of approvers must not be taken to mean that the order waits for nobody.
  const body = { ...visto.toJson(), tipoServico: visto.tipoDeServico, autorizacoes: [] };
  backend.fail('GET /api/core.1/travel/pedidos/910', { status: 200, body });
  expect(await autorizar(910, visto)).toMatchObject({ caso: 'feito' });
});

test.each([
  ['plan', PLANO],
  ['deleted plan', PLANO_EXCLUIDO],
  ['travel order', PEDIDO],
  ['cancelled order', PEDIDO_CANCELADO],
])('a %s that others have decided on isn’t sent, and leaves the list', async (_, caso) => {
  const { backend, autorizar, envios, ids } = await preparar(caso.quem);
  // The decision falls after the list was fetched, so the phone learns of it from the check that
  // precedes sending.
  caso.decidir(backend);
  const andamento = await autorizar(caso.id);
  expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(NaoEsperaMaisException);
  expect(envios()).toEqual([]);
  // Although the approval failed, the item has to go, since there is nothing left to decide.
  expect(await ids()).not.toContain(caso.id);
});

test.each([
  ['plan', PLANO, 'GET /api/core.1/expense/planos/143'],
  ['travel order', PEDIDO, 'GET /api/core.1/travel/pedidos/910'],
])(
  'if a %s can’t be fetched again, it isn’t approved, since its amount may have changed',
  async (_, caso, consulta) => {
    const { backend, autorizar, envios } = await preparar(caso.quem);
    backend.fail(consulta, { status: 503 });
    const andamento = await autorizar(caso.id);
    // Nothing was sent yet, so this is a different failure from `SemRespostaException`, which
    // leaves open whether the approval was given.
    expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(
      NaoConferidoException,
    );
    // People who may not see it any more aren't told to try again.
    backend.fail(consulta, { status: 403, body: { message: 'Sem permissão' } });
    const recusado = await autorizar(caso.id);
    expect(recusado?.caso === 'falha' && statusDaFalha(recusado.erro)).toBe(403);
    expect(envios()).toEqual([]);
  },
);

test('people who have approved their part on another phone hear that the plan doesn’t wait for them any more', async () => {
  const { backend, repositorio, autorizar, envios } = await preparar('carla');
  const plano = backend.dados.ler(planos).get(144);
  const [sua, outra] = plano?.autorizacoes ?? [];
  if (!plano || !sua || !outra?.autorizadorNotificado)
    throw new Error('two items of plan 144 wait for Carla');
  outra.autorizadorNotificado = { ...outra.autorizadorNotificado, id: 12 };
  await repositorio.sincronizar(CARLA);
  const visto = (await repositorio.consultar()).itens.find(({ id }) => id === 144);
  // Carla's own item is settled and her entry removed, while the plan goes on waiting for person
  // 12.
  for (const item of plano.itensDePlanejamento) if (item.id === sua.idItem) item.status = 'Conferencia';
  plano.autorizacoes = [outra];
  // Before sending, a plan that waits for others alone is a failure; after an approval without an
  // answer, the same situation counts as success, as the next test shows.
  const andamento = await autorizar(144, visto);
  expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(NaoEsperaMaisException);
  expect(envios()).toEqual([]);
});

/**
 * With a further stage, an approved plan or order goes on waiting: for other approvers, or for some that
 * the back-end doesn't name.
 */
test.each([
  ['plan', PLANO, AUTORIZACAO, 12, true],
  ['plan', PLANO, AUTORIZACAO, undefined, false],
  ['travel order', PEDIDO, DO_PEDIDO, 12, true],
] as const)(
  'without an answer, a %s that waits for others by now is approved: %#',
  async (_, caso, rota, outro, aprovado) => {
    const { backend, autorizar, envios } = await preparar(caso.quem);
    // The data below have to change within these 100 ms, after the check before sending and before
    // the 503 arrives, so that the lookup after the failure sees the further stage.
    backend.delay(rota, 100);
    backend.fail(rota, { status: 503 });
    const autorizacao = autorizar(caso.id);
    await vi.waitFor(() => expect(envios()).toHaveLength(1));
    const plano = backend.dados.ler(planos).get(143);
    const pedido = backend.dados.ler(pedidos).find(({ id }) => id === 910);
    if (!plano || !pedido) throw new Error('both wait');
    const seguintes = outro === undefined ? [] : [outro];
    // With `[12]` each approval is handed to person 12; with an empty list `flatMap` drops them
    // all, and the plan waits without naming anybody.
    plano.autorizacoes = plano.autorizacoes.flatMap((cada) =>
      seguintes.map((id) => ({ ...cada, autorizadorNotificado: { id, nome: 'Outra pessoa' } as never })),
    );
    // Heitor is still named, but without a token, while person 12 has one. Being named is thus not
    // enough for the order to count as waiting for him.
    pedido.autorizacoes = [{ idAutorizador: HEITOR }, { idAutorizador: 12, tokenDeAutorizacao: 'x' }];
    const andamento = await autorizacao;
    // If nobody is named, the data don't prove that the approval was recorded, so the outcome
    // stays unknown.
    if (aprovado) expect(andamento).toMatchObject({ caso: 'feito' });
    else
      expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(
        SemRespostaException,
      );
  },
);

test.each([
  ['plan', PLANO, AUTORIZACAO],
  ['travel order', PEDIDO, DO_PEDIDO],
])('if two people approve a %s at once, the second hears that it is decided', async (_, caso, rota) => {
  const { backend, bloc, pedir, envios } = await preparar(caso.quem);
  backend.delay(rota, 100);
  backend.fail(rota, recusa);
  pedir(caso.id);
  await vi.waitFor(() => expect(envios()).toHaveLength(1));
  // The other person's decision falls while the request is open. The refusal alone would read as
  // an ordinary failure; the lookup after it shows that the item no longer waits.
  caso.decidir(backend);
  await vi.waitFor(() => expect(bloc.emCurso('AutorizarEvent')).toBe(false));
  const andamento = bloc.state.andamentos.get(caso.id);
  expect(andamento?.caso === 'falha' && origemDaFalha(andamento.erro)).toBeInstanceOf(NaoEsperaMaisException);
});
