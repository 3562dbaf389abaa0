/*
 * Runs the outbox for typed expenses against a test back-end that can be slowed down, made to
 * fail, or made to lose its answers. `preparar` sets up a device and returns helpers that type
 * expenses, list what waits, read the plans and count requests. A typical test types an expense,
 * disturbs a route, calls `sincronizar`, and then compares the outbox with the plan. Many begin
 * with a lost answer: the back-end has stored the expense, but the device sees an error and keeps
 * it. Disturbances and listeners must be in place before the run that they are for.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { DespesaOfflineStore } from '#/core/store/caixas';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ValorConvertido } from '#/models/despesas';
import { cotacao } from '../../../../backend/dados/cotacao';
import { planos as planosDoServidor } from '../../../../backend/dados/planos';
import { tiposDeItem } from '../../../../backend/dados/tiposDeItem';
import { DespesaOfflineRepository } from './DespesaOfflineRepository';
import { DespesaRepository } from './DespesaRepository';

/**
 * A plan in reais that takes expenses; most tests send here.
 */
const CURITIBA = 132;
/** A plan that refuses every expense. */
const BETIM = 133;
/**
 * A second plan that takes expenses, used as the target when one moves.
 */
const FEIRA = 134;
/** A plan in euros. */
const LISBOA = 135;
/**
 * The `*` stands for any plan in `fail`, `delay` and `dropAfterStoring`. To disturb or count a
 * single plan, tests put its number in place of the first `*`, which gives
 * `.../planos/134/processadespesasoffline` for `FEIRA`.
 */
const PROCESSAR = 'POST /api/core.1/expense/planos/*/processadespesasoffline';
/**
 * The route for correcting an expense that is already in a plan. Its first five characters are the
 * method and a space, so `MUDAR.slice(5)` is the bare path, which a test reuses for `DELETE`.
 */
const MUDAR = 'POST /api/core.1/expense/planos/*/despesas/*';
const COMPROVANTES = 'POST /api/core.1/expense/comprovantes';

/**
 * Differs from the 12.5 that `digitar` types, so a 99 in a plan shows that the change has arrived.
 */
const outroValor = new ValorConvertido({ valorBase: 99, total: 99, totalConvertido: 99 });
const TRAJETO = { origem: { endereco: 'Rua das Flores, 10' }, destino: { endereco: 'Aeroporto' } };
/**
 * The day after the one that `digitar` uses. The day is one of the three things compared when a
 * number isn't unique.
 */
const outroDia = DataHora.de(2025, 3, 6);

/**
 * With `{ backend }` from an earlier call, this is a second phone on the same server. With
 * `armazem` as well, it is the same phone after a restart.
 */
async function preparar(opcoes?: Parameters<typeof aparelhoDeTeste>[1]) {
  const aparelho = await aparelhoDeTeste('ana', opcoes);
  const { backend, ler } = aparelho;
  const offline = ler(DespesaOfflineRepository);
  const planos = ler(PlanosDataSource);
  // Apart from plan, name and picture, typed expenses are equal. Two calls with the same plan and
  // name thus give twins that only their numbers tell apart.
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
    ...aparelho,
    offline,
    digitar,
    esperando: async () =>
      (await offline.consultar()).map(({ nome, planoInvalido }) => [nome, planoInvalido]),
    comFotoRecusada: async () => (await offline.consultar()).map(({ fotoRecusada }) => fotoRecusada),
    // Expenses without an `idOffline` didn't come from an outbox, so they are left out and don't
    // disturb the expected lists.
    noPlano: async (idPlano: number) =>
      (await planos.consultarPorId(idPlano)).despesas.filter(({ idOffline }) => idOffline !== undefined),
    // Compares the whole text, so a route with a `*` in it would count nothing: the plan's number
    // must be filled in first.
    quantas: (rota: string) =>
      backend.requests.filter(({ method, path }) => `${method} ${path}` === rota).length,
  };
}

test('a typed expense waits on the device, then goes to its plan and is deleted here', async () => {
  const { offline, digitar, esperando, noPlano } = await preparar();
  const sincronizadas: string[] = [];
  offline.quando('aceitos', (aceitas) => sincronizadas.push(...aceitas.map(({ nome }) => nome)));
  // Until the back-end answers, the expense has id 0 and a type of its own, so `idOffline` is what
  // identifies it.
  expect(await digitar(CURITIBA, 'Café')).toMatchObject({
    id: 0,
    status: 'Criado',
    tipo: { categoria: 'Offline' },
    ehDespesaOffline: true,
  });
  expect(await esperando()).toEqual([['Café', false]]);
  await offline.sincronizar();
  expect(await esperando()).toEqual([]);
  expect(sincronizadas).toEqual(['Café']);
  expect(await noPlano(CURITIBA)).toMatchObject([{ nome: 'Café', valor: { total: 12.5 } }]);
});

// Each row holds the change made on the phone after the lost answer, and the plan, name and
// payment expected for that expense.
test.each([
  ['as it was', {}, [CURITIBA, 'Café', 'Dinheiro']],
  ['changed since', { nome: 'Chá', formaDePagamento: 'CartaoPessoal' }, [CURITIBA, 'Chá', 'CartaoPessoal']],
  ['now for another plan', { idPlano: FEIRA }, [FEIRA, 'Café', 'Dinheiro']],
])('after a lost answer, an expense, %s, arrives once', async (_, mudancas, esperada) => {
  const { backend, offline, digitar, esperando, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
  // The expense gets into the plan, but the device can't tell this from a request that never
  // arrived. Sending it again blindly would store it twice.
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toMatchObject({ acao: 'sincronizar despesas' });
  expect(await esperando()).toHaveLength(1);
  // Somebody adds a cost centre to the expense in its plan.
  const noServidor = backend.dados.ler(planosDoServidor).get(CURITIBA)?.despesas.at(-1);
  // `corrigir` starts from the expense as the plan has it and lays only the typed changes over it,
  // so this cost centre must survive.
  Object.assign(noServidor ?? {}, { centrosDeCusto: [{ id: 191, rateio: 1 }] });

  await offline.alterarDespesaOffline(idOffline, mudancas);
  // A twin with equal name, day and amount. It must arrive as a second expense and not be taken
  // for the one that is there already.
  await digitar(CURITIBA, 'Café');
  await offline.sincronizar();
  expect(await esperando()).toEqual([]);
  // `FEIRA` comes first so that the expense under test is at index 0 in each row, whether it has
  // moved or not. The twin follows it.
  const chegadas = [...(await noPlano(FEIRA)), ...(await noPlano(CURITIBA))];
  expect(chegadas.map((cada) => [cada.idPlano, cada.nome, cada.formaDePagamento])).toEqual([
    esperada,
    [CURITIBA, 'Café', 'Dinheiro'],
  ]);
  expect(chegadas[0]?.centrosDeCusto).toMatchObject([{ id: 191 }]);
});

// The last column is the payment expected at the end. The deletion fails, so that row keeps the
// typed 'Dinheiro'.
test.each([
  ['changed', 'POST', 'Faturado'],
  ['deleted, which fails,', 'DELETE', 'Dinheiro'],
])(
  'a change that waits here isn’t lost when the expense is %s in its plan',
  async (_, metodo, formaDePagamento) => {
    const { backend, ler, offline, digitar, noPlano } = await preparar();
    const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
    backend.dropAfterStoring(PROCESSAR);
    await expect(offline.sincronizar()).rejects.toThrow();
    const planos = ler(PlanoRepository);
    const plano = await planos.sincronizarPlanoPorId(CURITIBA);
    const cafe = plano.despesas.findLast(({ nome }) => nome === 'Café');
    if (!cafe) throw new Error('A despesa não chegou');
    // The correction to 99 fails once and stays in the outbox, while the plan still has 12.5. The
    // change made in the plan now meets one that waits here.
    backend.fail(MUDAR, { status: 503 });
    await offline.alterarDespesaOffline(idOffline, { valor: outroValor });
    await expect(offline.sincronizar()).rejects.toThrow();

    if (metodo === 'POST')
      await ler(DespesaRepository).alterar(cafe, plano, () => ({ formaDePagamento }), undefined);
    else {
      // The expense must still exist after the failed deletion, and the waiting correction must
      // still reach it.
      backend.fail(`DELETE ${MUDAR.slice(5)}`, { status: 503 });
      await expect(planos.excluirDespesa(CURITIBA, cafe.id)).rejects.toThrow();
    }
    await offline.sincronizar();
    expect(await noPlano(CURITIBA)).toMatchObject([{ nome: 'Café', valor: { total: 99 }, formaDePagamento }]);
  },
);

// The number says how often the back-end refuses the first correction; with 0 it goes through.
test.each([
  ['sent', 0],
  ['refused', 1],
])(
  'a change that people make while an earlier one is %s for a change in the plan isn’t lost',
  async (_, recusas) => {
    const { backend, ler, offline, digitar, noPlano, quantas } = await preparar();
    const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
    backend.dropAfterStoring(PROCESSAR);
    await expect(offline.sincronizar()).rejects.toThrow();
    const plano = await ler(PlanoRepository).sincronizarPlanoPorId(CURITIBA);
    const cafe = plano.despesas.findLast(({ nome }) => nome === 'Café');
    if (!cafe) throw new Error('A despesa não chegou');
    await offline.alterarDespesaOffline(idOffline, { valor: outroValor });
    // Holds the request for 100 ms, so that the next change is made while this one is under way.
    backend.delay(MUDAR, 100);
    backend.fail(MUDAR, { status: 422 }, recusas);
    // Not awaited yet: the promise is kept so that the phone can change the expense again in the
    // meantime.
    const nome = ler(DespesaRepository).alterar(cafe, plano, () => ({ nome: 'Chá' }), undefined);
    const rota = `POST /api/core.1/expense/planos/${CURITIBA}/despesas/${cafe.id}`;
    // Goes on as soon as the first correction is at the back-end. The 5 ms interval is short
    // enough to notice it well within the delay of 100 ms.
    await vi.waitFor(() => expect(quantas(rota)).toBe(1), { interval: 5 });
    await offline.alterarDespesaOffline(idOffline, { formaDePagamento: 'Faturado' });
    await nome;
    await offline.sincronizar();
    // One value from each of the three changes: the name from the plan, the amount from before the
    // request, and the payment from during it.
    const esperada = { nome: 'Chá', valor: { total: 99 }, formaDePagamento: 'Faturado' };
    expect(await noPlano(CURITIBA)).toMatchObject([esperada]);
  },
);

test('a correction after a lost answer brings back nothing that somebody has changed meanwhile', async () => {
  const { backend, offline, digitar, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toThrow();
  // A second phone on the same back-end, with which somebody changes the expense that has arrived.
  const outro = await preparar({ backend });
  const [chegada] = await outro.noPlano(CURITIBA);
  // The plan knows the typed amount as `valorSolicitado`, which is also the name that `digitadoEm`
  // compares.
  const mudancas = { data: outroDia, valorSolicitado: outroValor, formaDePagamento: 'CartaoCorporativo' };
  if (chegada) await outro.ler(PlanoRepository).adicionarDespesaAoPlano(CURITIBA, chegada, mudancas);
  // Day, amount and payment on this phone are now out of date but equal to what was sent, so
  // `corrigir` finds one difference, the name, and sends only that.
  await offline.alterarDespesaOffline(idOffline, { nome: 'Chá' });
  await offline.sincronizar();
  expect(await noPlano(CURITIBA)).toMatchObject([{ ...mudancas, nome: 'Chá' }]);
});

test('a correction of an expense that has arrived is at once in its plan on the phone, too', async () => {
  const { backend, ler, offline, digitar } = await preparar();
  const planos = ler(PlanoRepository);
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toThrow();
  // Puts the plan on the phone before the correction, so that there is a kept copy to bring up to
  // date.
  await planos.sincronizarPlanosPorIds([CURITIBA]);
  await offline.alterarDespesaOffline(idOffline, { valor: outroValor });
  await offline.sincronizar();
  // `corrigir` emits the corrected expense without waiting for its listeners, so the kept plan may
  // change a little after `sincronizar` has ended.
  await vi.waitFor(async () => {
    const [plano] = await planos.consultarGuardados([CURITIBA]);
    expect(plano?.despesas.find((despesa) => despesa.idOffline === idOffline)?.valor).toEqual(outroValor);
  });
});

// Both refusals carry the same message from the back-end. With 400 people read that message; with
// 422 they read a fixed text about the plan instead.
test.each([
  [422, 'Este plano não aceita a despesa'],
  [400, 'O valor passou do limite'],
])(
  'people hear why the back-end refuses to correct an expense that is sent to an approver next (%i)',
  async (status, texto) => {
    const { backend, offline, digitar, noPlano } = await preparar();
    const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
    backend.dropAfterStoring(PROCESSAR);
    await expect(offline.sincronizar()).rejects.toThrow();
    const ditas: unknown[] = [];
    offline.mudancasTardias.ouvir((dita) => ditas.push(dita));
    backend.fail(MUDAR, { status, body: { message: 'O valor passou do limite' } }, 2);
    await offline.alterarDespesaOffline(idOffline, { valor: outroValor });
    const [chegada] = await noPlano(CURITIBA);
    // Settles the expense before it goes on to an approver. The correction is refused, yet the
    // expense leaves the outbox, and people are told once.
    if (chegada) await offline.reconhecer(chegada);
    expect(ditas).toEqual([{ titulo: 'Café', texto }]);
    expect(await offline.consultar()).toEqual([]);
  },
);

test('after a lost answer, an amount that is changed on the phone never becomes kilometres', async () => {
  const { backend, offline, digitar, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toThrow();
  const noServidor = backend.dados.ler(planosDoServidor).get(CURITIBA)?.despesas.at(-1);
  const { quilometragem: tipo } = backend.dados.ler(tiposDeItem);
  // Ten kilometres that come to 15. If the type stayed, a corrected base of 99 would count as 99
  // kilometres.
  const km = { valorBase: 10, total: 15, totalConvertido: 15 };
  // Written straight into the back-end's data, as if somebody had turned the amount into
  // kilometres. As the amount has changed on the phone, `corrigir` must drop the type, the unit
  // and the route.
  Object.assign(noServidor ?? {}, { tipo, valor: km, valorSolicitado: km, unidade: 'km', ...TRAJETO });
  await offline.alterarDespesaOffline(idOffline, { valor: outroValor });
  await offline.sincronizar();
  const [chegada] = await noPlano(CURITIBA);
  expect(chegada?.valor).toEqual(outroValor);
  expect(chegada && ehDespesaPorKm(chegada)).toBe(false);
});

// The first row keeps dollars but changes the plan's currency from euros to reais; the second
// stays in the euro plan and goes from dollars to pounds. Either way the old rate no longer fits.
test.each([
  ['moves to a plan in reais', { idPlano: CURITIBA, moeda: 'USD' }, 'BRL'],
  ['gets another currency', { idPlano: LISBOA, moeda: 'GBP' }, 'EUR'],
])('after a lost answer, an expense that %s gets a new exchange rate', async (_, mudancas, moedaDoPlano) => {
  const { backend, offline, digitar, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(LISBOA, 'Café');
  // Removes the rate of 1 that `digitar` gives. Without a rate of people's own, `corrigir` sends
  // none, and the back-end chooses it.
  await offline.alterarDespesaOffline(idOffline, { moeda: 'USD', cambio: undefined });
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toThrow();
  await offline.alterarDespesaOffline(idOffline, mudancas);
  await offline.sincronizar();
  // Computed from the back-end's own rates, so the test holds whatever these are.
  const cambio = cotacao(backend.dados, mudancas.moeda, moedaDoPlano);
  expect(await noPlano(mudancas.idPlano)).toMatchObject([{ ...mudancas, cambio }]);
});

test.each([
  [
    'changed',
    (offline: DespesaOfflineRepository, id: number) => offline.alterarDespesaOffline(id, { nome: 'Chá' }),
  ],
  ['deleted', (offline: DespesaOfflineRepository, id: number) => offline.remover(id)],
])(
  'after a lost answer, an expense that is %s too late stays as it was approved, and people hear that',
  async (_, mudar) => {
    const { backend, ler, offline, digitar, esperando, noPlano } = await preparar();
    const falhasTardias = vi.fn();
    ler(PlanoRepository).falhasTardias.ouvir(falhasTardias);
    const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
    backend.dropAfterStoring(PROCESSAR);
    await expect(offline.sincronizar()).rejects.toThrow();
    const noServidor = backend.dados.ler(planosDoServidor).get(CURITIBA)?.despesas.at(-1);
    // Approval happens at the back-end, and the phone doesn't know of it when the change is made.
    Object.assign(noServidor ?? {}, { status: 'Autorizado' });

    await mudar(offline, idOffline);
    await offline.sincronizar();
    expect(await noPlano(CURITIBA)).toMatchObject([{ nome: 'Café', status: 'Autorizado' }]);
    expect(await esperando()).toEqual([]);
    // A second run must not repeat the message: the change has been given up, so 'Café' is
    // reported once.
    await offline.sincronizar();
    expect(falhasTardias.mock.calls.map(([{ titulo }]) => titulo)).toEqual(['Café']);
  },
);

// Four plans, four outcomes: `BETIM` refuses, `FEIRA` fails, 9999 doesn't exist and `CURITIBA`
// accepts. The run goes through all of them before it rejects.
test('a plan that refuses, fails or is gone doesn’t stop the others; an expense can move to another plan', async () => {
  const { backend, offline, digitar, esperando, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(BETIM, 'Recusada');
  await digitar(FEIRA, 'Falhou');
  await digitar(9999, 'Sem plano');
  await digitar(CURITIBA, 'Café');
  backend.fail(PROCESSAR.replace('*', String(FEIRA)), { status: 500, body: { message: 'Erro' } });
  await expect(offline.sincronizar()).rejects.toMatchObject({ acao: 'sincronizar despesas' });
  // A refusal or a missing plan marks the expense, as people must choose another plan. A failure
  // of the server doesn't, since the same plan may accept it later.
  expect(await esperando()).toEqual([
    ['Recusada', true],
    ['Falhou', false],
    ['Sem plano', true],
  ]);
  expect(await noPlano(CURITIBA)).toHaveLength(1);

  // `alterarDespesaOffline` keeps `planoInvalido` only while the plan stays the same, so the move
  // clears the mark at once.
  await offline.alterarDespesaOffline(idOffline, { idPlano: CURITIBA });
  expect(await esperando()).toContainEqual(['Recusada', false]);
  await offline.sincronizar();
  expect(await esperando()).toEqual([['Sem plano', true]]);
  expect((await noPlano(CURITIBA)).map(({ nome }) => nome)).toEqual(['Café', 'Recusada']);
});

// The rows numbered 3 change just one of name, day and amount, because two of them must still be
// equal for such a number. A number of this version is enough alone, so the first row changes all
// three and the plan.
test.each([
  ['by this version', undefined, FEIRA, { nome: 'Chá', valorSolicitado: outroValor, data: outroDia }],
  ['by an earlier version', 3, CURITIBA, { valorSolicitado: outroValor }],
  ['by an earlier version', 3, CURITIBA, { nome: 'Chá' }],
  ['by an earlier version', 3, FEIRA, { data: outroDia }],
])(
  'after a lost answer, an expense numbered %s (%s) is there once, even if it was changed on another phone',
  async (_, numero, idPlano, mudancas) => {
    const { backend, armazem, offline, digitar, esperando, noPlano } = await preparar();
    const digitada = await digitar(CURITIBA, 'Café');
    if (numero !== undefined) {
      const store = new DespesaOfflineStore(armazem);
      // Stores the expense with a small number, as earlier versions gave them, which other devices
      // may have used too.
      await store.save([digitada.copyWith({ idOffline: numero })]);
    }
    backend.dropAfterStoring(PROCESSAR);
    await expect(offline.sincronizar()).rejects.toThrow();

    const outro = await preparar({ backend });
    const [chegada] = await outro.noPlano(CURITIBA);
    if (!chegada) throw new Error('A despesa não chegou');
    const planos = outro.ler(PlanoRepository);
    // With `FEIRA` as the target this moves the expense out of `CURITIBA`. `procurar` then has to
    // look beyond the plan named in the signal.
    await planos.adicionarDespesaAoPlano(idPlano, chegada.copyWith({ idPlano: CURITIBA, ...mudancas }));
    await offline.sincronizar();
    expect(await esperando()).toEqual([]);
    const todas = [...(await noPlano(CURITIBA)), ...(await noPlano(FEIRA))];
    expect(todas).toMatchObject([{ idPlano, ...mudancas }]);
  },
);

test('what an earlier version has left isn’t taken for another expense of that day with the same number', async () => {
  const { backend, armazem, offline, digitar, noPlano } = await preparar();
  const primeiro = await digitar(CURITIBA, 'Táxi');
  const store = new DespesaOfflineStore(armazem);
  await store.save([primeiro.copyWith({ idOffline: 0 })]);
  await offline.sincronizar();
  // Same number, name and day as the taxi that has arrived, but 99 instead of 12.5. Two of three
  // are equal, which is usually enough, so here all three must be, or the second taxi would count
  // as sent and be lost.
  await store.save([primeiro.copyWith({ idOffline: 0, valor: outroValor })]);
  backend.fail(PROCESSAR, { status: 500, body: { message: 'Erro interno' } });
  await expect(offline.sincronizar()).rejects.toThrow();
  await offline.sincronizar();
  expect((await noPlano(CURITIBA)).map(({ nome, valor }) => [nome, valor.total])).toEqual([
    ['Táxi', 12.5],
    ['Táxi', 99],
  ]);
});

test('an expense that moves to another plan during a run doesn’t take others along', async () => {
  const { backend, offline, digitar, esperando, noPlano } = await preparar();
  await digitar(CURITIBA, 'Café');
  await digitar(BETIM, 'Fica');
  const { idOffline = -1 } = await digitar(BETIM, 'Muda');
  // Keeps the run busy with a request while 'Muda' leaves `BETIM`.
  backend.delay(PROCESSAR, 100);
  const envio = offline.sincronizar();
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toContain('processadespesasoffline'));
  // `enviarGrupo` takes the plan from the first expense of a group. A group that still held 'Fica'
  // and 'Muda' together would send one of them to the wrong plan.
  await offline.alterarDespesaOffline(idOffline, { idPlano: FEIRA });
  await envio;
  expect(await esperando()).toEqual([['Fica', true]]);
  expect((await noPlano(FEIRA)).map(({ nome }) => nome)).toEqual(['Muda']);
});

// 'Café' has no picture, but it goes in one request with 'Com foto' and so waits for that upload.
// The user changes during this wait.
test('an expense that waits for another one’s picture isn’t sent in the name of the next user', async () => {
  const { backend, ler, offline, digitar, esperando, quantas } = await preparar();
  await digitar(CURITIBA, 'Café');
  await digitar(CURITIBA, 'Com foto', new Uint8Array([1, 2, 3]));
  backend.delay(COMPROVANTES, 200);
  // The run may fail when the user changes. Catching this at once keeps a rejection from going
  // unhandled while the test logs in.
  const envio = offline.sincronizar().catch(() => undefined);
  await vi.waitFor(() => expect(quantas(COMPROVANTES)).toBe(1));
  const entrar = (usuario: string) =>
    ler(AutenticacaoRepository).loginPorSenha({
      idLicenciado: 121,
      usuario,
      senha: 'Senha1',
      nomeLicenciado: 'tamarindo',
    });
  await entrar('bruno');
  await envio;
  expect(quantas(PROCESSAR.replace('*', String(CURITIBA)))).toBe(0);
  await entrar('ana');
  // Both expenses are still there for their owner: the change of user has neither sent nor deleted
  // them.
  expect(await esperando()).toHaveLength(2);
});

test.each([
  [400, 'O valor passa do limite'],
  [403, 'Você não pode registrar despesas'],
])('an expense refused with %i says why, and stops no other of its plan', async (status, message) => {
  const { backend, offline, digitar, noPlano } = await preparar();
  await digitar(CURITIBA, 'Recusada');
  await digitar(CURITIBA, 'Café');
  // First the plan refuses both together, and then only the first one.
  backend.fail(PROCESSAR, { status, body: { message } }, 2);
  // Doesn't reject: a refusal with a reason is an outcome for people to read, not a failed run.
  await offline.sincronizar();
  const [recusada, ...outras] = await offline.consultar();
  expect([recusada, outras]).toMatchObject([
    { nome: 'Recusada', motivoFalhaUltimaSincronizacao: message, planoInvalido: false },
    [],
  ]);
  expect((await noPlano(CURITIBA)).map(({ nome }) => nome)).toEqual(['Café']);
  // The reason doesn't lock the expense. The next run tries it again unchanged, and this time the
  // back-end takes it.
  await offline.sincronizar();
  expect(await offline.consultar()).toEqual([]);
});

test('an expense that makes the back-end fail again and again doesn’t stop the others of its plan', async () => {
  const { backend, offline, digitar, esperando, noPlano } = await preparar();
  await digitar(CURITIBA, 'Difícil');
  await digitar(CURITIBA, 'Café');
  backend.fail(PROCESSAR, { status: 500, body: { message: 'Erro interno' } }, 2);
  // The first run sends both together and fails. From then on `grupoDe` gives each a group of its
  // own, such as -8 for number 7, which can't be mistaken for a plan. In the second run 'Difícil'
  // uses up the other failure and 'Café' gets through.
  for (const _ of [1, 2]) await expect(offline.sincronizar()).rejects.toThrow();
  expect(await esperando()).toEqual([['Difícil', false]]);
  expect((await noPlano(CURITIBA)).map(({ nome }) => nome)).toEqual(['Café']);
});

test('a picture is uploaded once; if one can’t be, only its own expense waits', async () => {
  const { backend, offline, digitar, esperando, noPlano, quantas } = await preparar();
  const foto = new Uint8Array([1, 2, 3]);
  const { idOffline = -1 } = await digitar(BETIM, 'Recusada', foto);
  await offline.sincronizar();
  // The plan refuses again, but the receipt from the first upload is still on the expense, so
  // `preparar` has nothing to upload.
  await offline.sincronizar();
  expect(quantas(COMPROVANTES)).toBe(1);
  // A refused expense can't have arrived, so it isn't searched for.
  expect(quantas(`GET /api/core.1/expense/planos/${BETIM}`)).toBe(0);

  // Other bytes, so `alterarDespesaOffline` drops the old receipt and the new picture must be
  // uploaded.
  await offline.alterarDespesaOffline(idOffline, { imagemComprovante: new Uint8Array([1, 2, 4]) });
  await digitar(CURITIBA, 'Sem foto');
  backend.fail(COMPROVANTES, { status: 500, body: { message: 'Erro' } });
  await expect(offline.sincronizar()).rejects.toThrow();
  expect(await esperando()).toEqual([['Recusada', true]]);

  // Only the plan changes here. The picture goes up again because its last upload failed.
  await offline.alterarDespesaOffline(idOffline, { idPlano: CURITIBA });
  await offline.sincronizar();
  // The first picture, the failed upload of the second, and its repetition.
  expect(quantas(COMPROVANTES)).toBe(3);
  expect((await noPlano(CURITIBA)).map(({ comprovante }) => comprovante?.nome)).toEqual([
    undefined,
    'comprovante.jpeg',
  ]);
});

// The empty change keeps the picture and its refusal, but it is still a change by people, and that
// is what lets the upload be tried again.
test.each([
  ['changed', { imagemComprovante: new Uint8Array([4, 5, 6]) }, 'comprovante.jpeg'],
  ['removed', { imagemComprovante: undefined }, undefined],
  ['sent again', {}, 'comprovante.jpeg'],
])(
  'a refused picture marks its expense, and isn’t uploaded again until it is %s',
  async (_, mudancas, nome) => {
    const { backend, offline, digitar, comFotoRecusada, noPlano, quantas } = await preparar();
    const { idOffline = -1 } = await digitar(CURITIBA, 'Café', new Uint8Array([1, 2, 3]));
    // Servers answer with an error page if a picture is too large.
    backend.fail(COMPROVANTES, { status: 413, body: '<html>' }, 1);
    await offline.sincronizar();
    // Neither run rejects, and the second doesn't upload: `soPessoasResolvem` says that a refused
    // picture waits for people, not for another attempt.
    await offline.sincronizar();
    expect(quantas(COMPROVANTES)).toBe(1);
    expect(await comFotoRecusada()).toEqual([true]);

    await offline.alterarDespesaOffline(idOffline, mudancas);
    await offline.sincronizar();
    expect(await comFotoRecusada()).toEqual([]);
    expect((await noPlano(CURITIBA)).map(({ comprovante }) => comprovante?.nome)).toEqual([nome]);
  },
);

test('an expense that is deleted while it is sent is deleted in its plan, too, even after the app was killed', async () => {
  const { backend, armazem, desligar, offline, digitar, noPlano } = await preparar();
  const { idOffline = -1 } = await digitar(CURITIBA, 'Café');
  await digitar(CURITIBA, 'Chá');
  backend.delay(PROCESSAR, 300);
  const envio = offline.sincronizar();
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toContain('processadespesasoffline'));
  // The request is already under way and can't be called back, so the deletion is noted on the
  // device and carried out later.
  expect(await offline.remover(idOffline)).toBe(true);
  await envio;
  // 'Café' has arrived in spite of the deletion. Only the note in storage can remove it now.
  expect(await noPlano(CURITIBA)).toHaveLength(2);
  // Stops the first app before another one opens the same storage.
  desligar();

  const depois = await preparar({ backend, armazem });
  await depois.offline.sincronizar();
  expect((await depois.noPlano(CURITIBA)).map(({ nome }) => nome)).toEqual(['Chá']);
});

test('an expense that is deleted in its plan before the device knows that it has arrived isn’t sent again', async () => {
  const { backend, ler, offline, digitar, esperando, noPlano } = await preparar();
  await digitar(CURITIBA, 'Café');
  await digitar(CURITIBA, 'Almoço');
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toThrow();
  const repositorio = ler(PlanoRepository);
  // Fetches the plan without running the outbox, so the expenses are visible in the plan while the
  // outbox still counts both as unsent.
  await repositorio.sincronizarPlanosPorIds([CURITIBA]);
  const [cafe] = await noPlano(CURITIBA);
  await repositorio.excluirDespesa(CURITIBA, cafe?.id ?? 0);
  // Deleting 'Café' in the plan takes it out of the outbox, too; otherwise the next run wouldn't
  // find it and would send it again.
  expect(await esperando()).toEqual([['Almoço', false]]);
  // 'Almoço' had arrived with the lost answer as well. It is found in the plan and not sent twice.
  await offline.sincronizar();
  expect((await noPlano(CURITIBA)).map(({ nome }) => nome)).toEqual(['Almoço']);
});
