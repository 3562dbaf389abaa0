/*
 * Runs PagamentosBloc on a test phone against a simulated back-end and checks three things: the
 * result of an action, the requests it sent, and what the list and the back-end hold afterwards. A
 * test calls `preparar`, reads a payment or repayment as the card shows it, then changes the
 * back-end's data or disturbs a request, and passes an event to `fazer`. That order matters: the
 * `acerto` in an event stands for what the person saw, so reading it after the list is refreshed
 * would hide the difference under test. Results are pairs such as 'feito' and
 * 'sucesso_agendou_pagamento'.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { GeneralException, SemEspacoException } from '#/base/falhas';
import { SILENCIO } from '#/core/http/silencio';
import { PlanoPendenteParaPagamentoStore, RascunhoStore } from '#/core/store/caixas';
import {
  chaveDoAcerto,
  PlanoPagamentosRepository,
} from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import { PlanosPendentesParaPagamentoDataSource } from '#/features/conferencia_pagamentos/dados/PlanosPendentesParaPagamentoDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Acerto, Devolucao, Pagamento } from '#/models/pagamentos';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import type { Backend } from '../../../../backend/servidor';
import { avisoDoAcerto, mensagemDoAcerto, PagamentosBloc, textoDoAcerto } from './PagamentosBloc';

const ELISA = 11;
/**
 * A GET on this path fetches the list; with an id behind it, such as /138, it fetches one plan.
 * The tests delay or fail the two separately.
 */
const PLANOS = '/api/core.1/expense/planos';
/** The request to pay a refund of plan 138, which also has a repayment. */
const CONFIRMACAO = `POST ${PLANOS}/138/pagamentos/51/confirmacao`;
/**
 * The bytes needn't form a real picture: the tests look at whether a receipt arrives, how often it
 * is uploaded and which id it gets.
 */
const foto = new Uint8Array([1, 2, 3]);

/** A payer's phone with her list. */
async function preparar() {
  const aparelho = await aparelhoDeTeste('elisa');
  const { ler, backend } = aparelho;
  const repositorio = ler(PlanoPagamentosRepository);
  // The list has to be on the device first. Without it `acertos` would find no plan, and the bloc,
  // whose constructor at once looks for waiting photos, would have no payments to go through.
  await repositorio.sincronizar(ELISA);
  const bloc = ler(PagamentosBloc);
  // Asks the repository again on each call, so a test sees the plan as the device knows it at that
  // moment.
  const plano = async (id: number) => (await repositorio.consultar()).itens.find((cada) => cada.id === id);
  // Gives the first payment and the first repayment of a plan: 51 and 52 for plan 138, but 53 and
  // 53 for plan 139. Ids are thus unique only within their kind, which is why keys look like
  // 'pagamento 53'.
  const acertos = async (id: number) => {
    const { pagamentos = [], devolucoes = [] } = (await plano(id)) ?? {};
    // The casts hide that both values are undefined once the plan has left the list, so call this
    // while it is still there.
    return { acerto: pagamentos[0] as Pagamento, devolucao: devolucoes[0] as Devolucao };
  };
  return {
    ...aparelho,
    repositorio,
    bloc,
    acertos,
    /** The payments that still wait, as the cards show them. */
    pendentes: async () =>
      (await repositorio.consultar()).itens.flatMap(({ pendentes }) =>
        pendentes.map((acerto) => `${chaveDoAcerto(acerto)} ${acerto.status}`),
      ),
    // Leaves out GET requests, since an action may also fetch the plan to check it. The tests
    // compare counts before and after, or look at the last request.
    envios: () =>
      backend.requests.filter(({ method, path }) => method !== 'GET' && path.includes('/expense/')),
    /** Does something, and waits until all that follows from it has ended. */
    fazer: async (evento: Extract<Parameters<typeof bloc.enviar>[0], { acerto: Acerto }>) => {
      // This returns before the action has ended, hence the wait that follows.
      bloc.enviar(evento);
      // The wait goes by the kind of action, not by the payment: two simultaneous actions of the
      // same kind would wait for each other.
      await vi.waitFor(() => expect(bloc.emCurso(evento.caso)).toBe(false));
      const andamento = bloc.state.andamentos.get(chaveDoAcerto(evento.acerto));
      // Besides catching a missing result, this narrows the type: `mensagemDoAcerto` doesn't
      // accept an action that is still running.
      if (!andamento || andamento.caso === 'emCurso') throw new Error('it is still on its way');
      return [andamento.caso, mensagemDoAcerto(andamento)];
    },
  };
}

test('a payment is scheduled, unscheduled and confirmed; after its last payment, the plan leaves the list', async () => {
  const { acertos, fazer, pendentes, envios, backend, repositorio } = await preparar();
  const { acerto, devolucao } = await acertos(138);
  const dia = DataHora.de(2030, 5, 31);
  expect(await fazer({ caso: 'AgendarPagamentoEvent', idPlano: 138, acerto, dia })).toEqual([
    'feito',
    'sucesso_agendou_pagamento',
  ]);
  // The day travels as text with the time at midnight. Months count from 1, so 5 becomes 05.
  expect(envios().at(-1)?.body).toEqual({ data: '2030-05-31 00:00:00.000', status: 'Agendado' });
  expect((await acertos(138)).acerto).toMatchObject({ status: 'Agendado', dataPagamento: dia });

  // Read again, because cancelling has to start from the scheduled payment, not from the pending
  // one that was read first.
  const agendado = (await acertos(138)).acerto;
  await fazer({ caso: 'CancelarAgendamentoEvent', idPlano: 138, acerto: agendado });
  expect(await pendentes()).toContain('pagamento 51 Pendente');
  // The first `acerto` fits again here: after the cancellation the payment is pending, as it was
  // when it was read.
  await fazer({ caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto });
  expect(await pendentes()).toEqual([
    'devolucao 52 Pendente',
    'pagamento 53 Agendado',
    'devolucao 53 Pendente',
  ]);
  // Cancelling settles a repayment just as confirming does. With payment 51 paid and repayment 52
  // cancelled, nothing in plan 138 is pending, so only plan 139 stays in the list.
  await fazer({ caso: 'CancelarDevolucaoEvent', idPlano: 138, acerto: devolucao });
  expect((await repositorio.consultar()).itens.map(({ id }) => id)).toEqual([139]);
  const outra = (await acertos(139)).devolucao;
  // Repayment 53 shares its id with payment 53, which must remain in the list.
  await fazer({ caso: 'ConfirmarDevolucaoEvent', idPlano: 139, acerto: outra });
  expect(await pendentes()).toEqual(['pagamento 53 Agendado']);
  // The plan has left the device's list, but the back-end still has it, with the final status of
  // both.
  const { pagamentos, devolucoes } = backend.dados.ler(planosDoBackend).get(138) ?? {};
  expect([pagamentos?.[0]?.status, devolucoes?.[0]?.status]).toEqual(['Pago', 'Cancelado']);
});

test('a refusal changes nothing and shows only on its own card; the next attempt works', async () => {
  const { backend, acertos, fazer, pendentes, bloc } = await preparar();
  const antes = await pendentes();
  const { acerto } = await acertos(138);
  // The failure applies to one request, so the second attempt below gets through. The message in
  // the body is what turns the result into 'recusado' instead of a general failure.
  backend.fail(CONFIRMACAO, { status: 400, body: { message: 'Não agora' } });
  const confirmar = { caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto } as const;
  expect(await fazer(confirmar)).toEqual(['falha', 'recusado']);
  expect(textoDoAcerto('recusado', bloc.state.andamentos.get('pagamento 51'))).toContain('Não agora');
  // The state keeps results by key, so one entry means that no other card shows this refusal.
  expect([...bloc.state.andamentos.keys()]).toEqual(['pagamento 51']);
  expect(await pendentes()).toEqual(antes);
  expect(await fazer(confirmar)).toEqual(['feito', 'sucesso_confirmou_pagamento']);
});

test('offline nothing is sent, and a second tap sends nothing either', async () => {
  const { backend, mudarRede, acertos, fazer, envios, bloc } = await preparar();
  const { acerto } = await acertos(138);
  const confirmar = { caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto } as const;
  const antes = envios().length;
  mudarRede('nenhuma');
  expect(await fazer(confirmar)).toEqual(['semConexao', 'usuario_sem_internet']);
  // Being offline is told once, as the result of the action. The card keeps a notice of it only
  // for a photo that waits.
  expect(avisoDoAcerto(bloc.state.andamentos.get(chaveDoAcerto(acerto)), acerto)).toBeUndefined();
  expect(envios()).toHaveLength(antes);
  mudarRede('wifi');
  // The delay keeps the first request on its way while the second tap arrives. Without it the
  // first could already have ended, and the test would show nothing about double taps.
  backend.delay(CONFIRMACAO, 50);
  bloc.enviar(confirmar);
  await fazer(confirmar);
  expect(envios()).toHaveLength(antes + 1);
});

test('a payment whose answer was lost counts as paid, and isn’t sent again', async () => {
  const { backend, acertos, fazer, pendentes } = await preparar();
  const { acerto } = await acertos(138);
  // The back-end carries out the payment, but its answer never reaches the app. The app can still
  // report success because the plan can be fetched and shows the payment as paid.
  backend.dropAfterStoring(CONFIRMACAO);
  const confirmar = { caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto } as const;
  expect(await fazer(confirmar)).toEqual(['feito', 'sucesso_confirmou_pagamento']);
  expect(await pendentes()).not.toContain('pagamento 51 Pendente');
});

test('without an answer, nobody says whether a payment was made; it is checked before it is sent again', async () => {
  const { backend, acertos, fazer, envios } = await preparar();
  const { acerto } = await acertos(138);
  const confirmar = { caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto } as const;
  const antes = envios().length;
  // The delay leaves time to make the fetches of the plan fail after the payment has been sent. If
  // they failed earlier, the check before sending would stop the payment, and the result would be
  // 'nao_conferido'.
  backend.delay(CONFIRMACAO, 100);
  backend.dropAfterStoring(CONFIRMACAO);
  const primeira = fazer(confirmar);
  await vi.waitFor(() => expect(envios()).toHaveLength(antes + 1));
  // The four failures have to last through the checks of the first two attempts. By the third the
  // plan can be fetched again, and it shows the payment as paid.
  backend.fail(`GET ${PLANOS}/138`, { status: 503 }, 4);
  expect(await primeira).toEqual(['falha', 'sem_resposta']);
  expect(await fazer(confirmar)).toEqual(['falha', 'sem_resposta']);
  expect(await fazer(confirmar)).toEqual(['feito', 'sucesso_confirmou_pagamento']);
  // Three attempts, one request: the second stops because it can't check, and the third finds that
  // the work is done.
  expect(envios()).toHaveLength(antes + 1);
});

test('nobody says that a payment wasn’t made while the back-end may still be working on it', async () => {
  const { backend, acertos, fazer, envios } = await preparar();
  const { acerto } = await acertos(138);
  const confirmar = { caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto } as const;
  const antes = envios().length;
  // The request arrives but stays unanswered, so the payment remains pending at the back-end while
  // the app waits.
  backend.hold(CONFIRMACAO);
  // Only these two timers are replaced, and their clock also moves along with real time, so other
  // waiting in the test doesn't come to a standstill.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  // Registered at once, so real timers return even if an expectation below fails.
  onTestFinished(() => void vi.useRealTimers());
  const primeira = fazer(confirmar);
  // The request has to be out before the clock jumps; otherwise the jump could pass before the app
  // has begun to wait for an answer.
  await vi.waitFor(() => expect(envios()).toHaveLength(antes + 1));
  await vi.advanceTimersByTimeAsync(SILENCIO.envio);
  // The back-end still shows the payment as pending, but with a request under way this doesn't
  // prove that it failed. Hence 'sem_resposta' and not 'falha_confirmou_pagamento'.
  expect(await primeira).toEqual(['falha', 'sem_resposta']);
  // The back-end finishes late. The next attempt notices this and sends nothing.
  umPagamento(backend).status = 'Pago';
  expect(await fazer(confirmar)).toEqual(['feito', 'sucesso_confirmou_pagamento']);
  expect(envios()).toHaveLength(antes + 1);
});

test('the message on a payment without an answer stays until the list shows what became of it', async () => {
  const { backend, acertos, fazer, bloc, repositorio } = await preparar();
  const { acerto } = await acertos(138);
  backend.delay(CONFIRMACAO, 100);
  backend.dropAfterStoring(CONFIRMACAO);
  // DIA_28 is declared further down. That works because the test's body runs after the whole
  // module has been evaluated.
  const agendamento = fazer({ caso: 'AgendarPagamentoEvent', idPlano: 138, acerto, dia: DIA_28 });
  // Waits until the back-end has stored the new status; only then are the fetches made to fail, so
  // the app can't find out about it.
  await vi.waitFor(() => expect(umPagamento(backend).status).toBe('Agendado'));
  backend.fail(`GET ${PLANOS}/138`, { status: 503 }, 3);
  expect(await agendamento).toEqual(['falha', 'sem_resposta']);
  const aviso = async () =>
    avisoDoAcerto(bloc.state.andamentos.get(chaveDoAcerto(acerto)), (await acertos(138)).acerto);
  // The list still shows the payment as pending, the same status as in the event, so the message
  // remains true.
  expect(await aviso()).toBe('sem_resposta');
  await repositorio.sincronizar(ELISA);
  // The list now says 'Agendado' while the event's payment was pending. The two differ, and
  // 'sem_resposta' isn't one of the messages that outlive a change, so it goes.
  expect(await aviso()).toBeUndefined();
});

test('an amount to which nobody has agreed isn’t paid; the card shows it, and then it can be paid', async () => {
  const { backend, acertos, fazer, envios } = await preparar();
  const { acerto } = await acertos(138);
  const pagamento = backend.dados.ler(planosDoBackend).get(138)?.pagamentos[0];
  // Changes the amount after the card was read, so the person has agreed to the old one.
  if (pagamento) pagamento.valor = 8400;
  const antes = envios().length;
  const confirmar = { caso: 'ConfirmarPagamentoEvent', idPlano: 138 } as const;
  expect(await fazer({ ...confirmar, acerto })).toEqual(['falha', 'valor_do_acerto_mudou']);
  expect(envios()).toHaveLength(antes);
  // The refused attempt has also brought the new amount to the device, without another fetch of
  // the list by the test.
  const visto = (await acertos(138)).acerto;
  expect(visto.valor).toBe(8400);
  expect(await fazer({ ...confirmar, acerto: visto })).toEqual(['feito', 'sucesso_confirmou_pagamento']);
});

const DIA_28 = DataHora.de(2030, 1, 28);
/**
 * Returns the back-end's own object, so changing it changes the stored plan. It throws if there is
 * none, since a change that silently did nothing could let a test pass for the wrong reason.
 */
const umPagamento = (backend: Backend) => {
  const pagamento = backend.dados.ler(planosDoBackend).get(138)?.pagamentos[0];
  if (!pagamento) throw new Error('plan 138 has a payment');
  return pagamento;
};

// Each row has the end of the test's name, a change at the back-end and the expected message. The
// last row differs from 'sem_resposta': there the check fails before anything is sent, so it is
// certain that nothing was paid.
test.each([
  [
    'somebody else has scheduled the payment',
    (backend: Backend) => Object.assign(umPagamento(backend), { status: 'Agendado', dataPagamento: DIA_28 }),
    'acerto_mudou',
  ],
  [
    'somebody else has deleted the plan',
    (backend: Backend) => backend.dados.ler(planosDoBackend).delete(138),
    'acerto_ja_resolvido',
  ],
  [
    'the plan can’t be fetched before',
    (backend: Backend) => backend.fail(`GET ${PLANOS}/138`, { status: 503 }),
    'nao_conferido',
  ],
])('nothing is paid if %s', async (_, mudar, motivo) => {
  const { backend, acertos, fazer, envios } = await preparar();
  const { acerto } = await acertos(138);
  // Has to come after `acertos`, so the event carries the state from before the change.
  mudar(backend);
  const antes = envios().length;
  expect(await fazer({ caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto })).toEqual(['falha', motivo]);
  expect(envios()).toHaveLength(antes);
});

test('a payment that got another day meanwhile keeps it, and its card shows it', async () => {
  const { backend, acertos, fazer } = await preparar();
  // The device fetched its list in `preparar`, so the `acerto` read below is still pending
  // although the back-end already has it scheduled.
  const pagamento = Object.assign(umPagamento(backend), { status: 'Agendado', dataPagamento: DIA_28 });
  const agendar = { caso: 'AgendarPagamentoEvent', idPlano: 138, dia: DataHora.de(2030, 2, 1) } as const;
  const { acerto } = await acertos(138);
  expect(await fazer({ ...agendar, acerto })).toEqual(['falha', 'acerto_mudou']);
  const visto = (await acertos(138)).acerto;
  expect(visto.dataPagamento?.mesmoDia(DIA_28)).toBe(true);
  // The status stays 'Agendado' and only the day moves, from 28 to 29 January. The refusal below
  // shows that the day is compared too.
  pagamento.dataPagamento = DataHora.de(2030, 1, 29);
  expect(await fazer({ ...agendar, acerto: visto })).toEqual(['falha', 'acerto_mudou']);
  // Reading the payment again picks up 29 January, which the refused attempt brought to the
  // device. What was seen and what is stored now agree, so 1 February is accepted.
  expect(await fazer({ ...agendar, acerto: (await acertos(138)).acerto })).toEqual([
    'feito',
    'sucesso_agendou_pagamento',
  ]);
});

test('what somebody else has paid stays paid, and leaves the list', async () => {
  const { backend, acertos, fazer, pendentes } = await preparar();
  const { acerto } = await acertos(138);
  const pagamento = backend.dados.ler(planosDoBackend).get(138)?.pagamentos[0];
  if (pagamento) pagamento.status = 'Pago';
  const agendar = { caso: 'AgendarPagamentoEvent', idPlano: 138, acerto, dia: DataHora.agora() } as const;
  // A paid payment counts as settled rather than merely changed, so the message differs from
  // 'acerto_mudou' and the payment leaves the list.
  expect(await fazer(agendar)).toEqual(['falha', 'acerto_ja_resolvido']);
  expect(pagamento?.status).toBe('Pago');
  expect(await pendentes()).not.toContain('pagamento 51 Pendente');
});

test('an older answer with the list doesn’t bring a payment back; two actions on one plan both count', async () => {
  const { backend, acertos, fazer, repositorio, pendentes } = await preparar();
  const { acerto, devolucao } = await acertos(139);
  // Holds back the answer with the list until both actions have had time to end, so it arrives
  // with knowledge older than theirs.
  backend.delay(`GET ${PLANOS}`, 100);
  const lista = repositorio.sincronizar(ELISA);
  // Both actions change the same stored plan at the same time. If one wrote back a copy that it
  // read before the other ended, either the receipt or the repayment's new status would be lost.
  await Promise.all([
    fazer({ caso: 'InserirComprovanteEvent', idPlano: 139, acerto, imagem: foto }),
    fazer({ caso: 'ConfirmarDevolucaoEvent', idPlano: 139, acerto: devolucao }),
  ]);
  // Without this wait the expectations could run before the old answer has had its chance to
  // overwrite anything.
  await lista;
  expect(await pendentes()).toEqual([
    'pagamento 51 Pendente',
    'devolucao 52 Pendente',
    'pagamento 53 Agendado',
  ]);
  expect((await acertos(139)).acerto.comprovante).toBeDefined();
});

test('people can pay also if the phone is full', async () => {
  const { acertos, fazer, ler } = await preparar();
  const { acerto } = await acertos(138);
  // Makes both storing and deleting the plan fail, whichever the payment leads to. The bloc
  // reports such an error and still ends with 'feito', because the back-end has accepted the
  // payment.
  for (const guardar of ['put', 'excluirPorChave'] as const) {
    vi.spyOn(ler(PlanoPendenteParaPagamentoStore), guardar).mockRejectedValue(new SemEspacoException());
  }
  expect(await fazer({ caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto })).toEqual([
    'feito',
    'sucesso_confirmou_pagamento',
  ]);
});

test('an accepted payment counts, even if its plan isn’t stored any more', async () => {
  const { acertos, fazer, repositorio, escopo } = await preparar();
  const { acerto } = await acertos(138);
  const outro = escopo.criar(PlanoPagamentosRepository);
  for (const { id, pendentes } of (await outro.consultar()).itens) {
    // Settles everything on the device alone. The back-end isn't told, so it still has payment 51
    // as pending and accepts it below.
    for (const cada of pendentes) await outro.guardar(id, cada, { status: 'Pago' });
  }
  // Shows that both repositories work on the same stored plans: what the second one settled has
  // gone from the first.
  expect((await repositorio.consultar()).itens).toEqual([]);
  expect(await fazer({ caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto })).toEqual([
    'feito',
    'sucesso_confirmou_pagamento',
  ]);
});

test('a receipt that was uploaded, but not attached, is attached by the next attempt without another upload', async () => {
  const { backend, acertos, fazer, envios, bloc } = await preparar();
  const { acerto } = await acertos(138);
  // Uploading and attaching are two requests. The upload succeeds here and only the attaching
  // fails.
  backend.fail(`POST ${PLANOS}/138/pagamentos/51/comprovante`, { status: 503 });
  const inserir = { caso: 'InserirComprovanteEvent', idPlano: 138, acerto, imagem: foto } as const;
  expect(await fazer(inserir)).toEqual(['falha', 'falha_inseriu_comprovante']);
  const andamento = bloc.state.andamentos.get(chaveDoAcerto(acerto));
  if (andamento?.caso !== 'falha') throw new Error('nothing to try again');
  // Sends the event kept with the failure, as a card does when people try again. The photo is the
  // same, so the earlier upload can be used.
  expect(await fazer(andamento.evento)).toEqual(['feito', 'sucesso_inseriu_comprovante']);
  expect(envios().filter(({ path }) => path.endsWith('/expense/comprovantes'))).toHaveLength(1);
});

test('people read that a photo is too large, since no other attempt would help', async () => {
  const { backend, acertos, fazer } = await preparar();
  const { acerto } = await acertos(138);
  // Status 413 has a message of its own, because sending the same photo again would fail again.
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 413 });
  const inserir = { caso: 'InserirComprovanteEvent', idPlano: 138, acerto, imagem: foto } as const;
  expect(await fazer(inserir)).toEqual(['falha', 'foto_grande_demais']);
});

test('the photo of a receipt waits on the disk until the back-end has it, also if the app is ended', async () => {
  const { armazem, backend, acertos, fazer, mudarRede, desligar, bloc: antes } = await preparar();
  const { acerto } = await acertos(138);
  // Opens a new store on each call, so it counts what is really on the disk and not what the
  // running app remembers.
  const rascunhos = async () => (await new RascunhoStore(armazem).fetchAll()).length;
  mudarRede('nenhuma');
  expect(await fazer({ caso: 'InserirComprovanteEvent', idPlano: 138, acerto, imagem: foto })).toEqual([
    'semConexao',
    'usuario_sem_internet',
  ]);
  // The card goes on offering the photo, also when the network is back.
  expect(avisoDoAcerto(antes.state.andamentos.get(chaveDoAcerto(acerto)), acerto)).toBe(
    'falha_inseriu_comprovante',
  );
  // The bloc doesn't wait until the draft is written, so the test has to, before it ends the app.
  await vi.waitFor(async () => expect(await rascunhos()).toBeGreaterThan(0));
  desligar();

  // A second start of the app, with the same disk and the same back-end as the first.
  const { ler } = await aparelhoDeTeste(undefined, { backend, armazem });
  const bloc = ler(PagamentosBloc);
  const andamento = () => bloc.state.andamentos.get(chaveDoAcerto(acerto));
  // The new bloc looks for drafts by itself and enters the photo as a failure without an error,
  // which gives this message. The key is text, so the `acerto` from before the restart still finds
  // it.
  await vi.waitFor(() => expect(avisoDoAcerto(andamento(), acerto)).toBe('falha_inseriu_comprovante'));
  const guardado = andamento();
  if (guardado?.caso === 'falha') bloc.enviar(guardado.evento);
  await vi.waitFor(() => expect(andamento()?.caso).toBe('feito'));
  const [pago] = backend.dados.ler(planosDoBackend).get(138)?.pagamentos ?? [];
  expect(pago?.comprovante).toBeDefined();
  // The draft is emptied once the receipt has been accepted, again without the bloc waiting for
  // the disk.
  await vi.waitFor(async () => expect(await rascunhos()).toBe(0));
});

test('a photo that couldn’t be sent goes along when people pay: afterwards there is no card to try again', async () => {
  const { backend, acertos, fazer, mudarRede, bloc } = await preparar();
  const { acerto } = await acertos(138);
  mudarRede('nenhuma');
  await fazer({ caso: 'InserirComprovanteEvent', idPlano: 138, acerto, imagem: foto });
  mudarRede('wifi');
  // One failure: the photo that goes along with the scheduling is refused, and the one that goes
  // along with the payment gets through.
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 503 });
  // Sent without `fazer`, because the result changes twice: first to 'feito' for the scheduling,
  // then to a failure for the photo that still waits. `fazer` could return either.
  bloc.enviar({
    caso: 'AgendarPagamentoEvent',
    idPlano: 138,
    acerto,
    dia: DataHora.agora().mais({ dias: 3 }),
  });
  const aviso = async () => {
    const { acerto: atual } = await acertos(138);
    return [atual.status, avisoDoAcerto(bloc.state.andamentos.get(chaveDoAcerto(atual)), atual)];
  };
  await vi.waitFor(async () => expect(await aviso()).toEqual(['Agendado', 'falha_inseriu_comprovante']));
  // The screen goes on saying that the payment is scheduled.
  expect(bloc.state.caso).toBe('feito');

  // The payment is read again, since it is scheduled by now and the pending one would be refused
  // as changed.
  const pagar = {
    caso: 'ConfirmarPagamentoEvent',
    idPlano: 138,
    acerto: (await acertos(138)).acerto,
  } as const;
  expect(await fazer(pagar)).toEqual(['feito', 'sucesso_confirmou_pagamento']);
  const [pago] = backend.dados.ler(planosDoBackend).get(138)?.pagamentos ?? [];
  expect([pago?.status, pago?.comprovante?.id]).toEqual(['Pago', expect.any(Number)]);
});

// The success mentions the receipt only if the new status is 'Pago'. A cancelled repayment ends as
// 'Cancelado', so its usual message stays although its photo is still waiting.
test.each([
  ['a payment', 'acerto', 'ConfirmarPagamentoEvent', 'sucesso_sem_comprovante'],
  ['a repayment', 'devolucao', 'ConfirmarDevolucaoEvent', 'sucesso_sem_comprovante'],
  [
    'a cancelled repayment, which needs none',
    'devolucao',
    'CancelarDevolucaoEvent',
    'sucesso_cancelou_devolucao',
  ],
] as const)(
  'the success says so if the receipt couldn’t be sent with %s',
  async (_, qual, caso, mensagem) => {
    const { backend, acertos, fazer } = await preparar();
    const acerto = (await acertos(138))[qual];
    // Two failures: the first for the attempt to add the receipt, the second for the photo that
    // goes along with the next action.
    backend.fail('POST /api/core.1/expense/comprovantes', { status: 503 }, 2);
    await fazer({ caso: 'InserirComprovanteEvent', idPlano: 138, acerto, imagem: foto });
    // The cast is needed because TypeScript can't tell that `caso` and `acerto` from the same row
    // belong together.
    expect(await fazer({ caso, idPlano: 138, acerto } as Parameters<typeof fazer>[0])).toEqual([
      'feito',
      mensagem,
    ]);
  },
);

test('a receipt that has arrived without an answer isn’t called missing', async () => {
  const { backend, acertos, fazer, ler } = await preparar();
  const { acerto } = await acertos(138);
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 503 });
  await fazer({ caso: 'InserirComprovanteEvent', idPlano: 138, acerto, imagem: foto });
  const fonte = ler(PlanosPendentesParaPagamentoDataSource);
  // Keeps the real method before the spy takes its place; calling it through `fonte` inside the
  // replacement would no longer reach it reliably.
  const inserir = fonte.inserirComprovante.bind(fonte);
  // Applies to one call, the one for the waiting photo: the receipt is really attached, but the
  // app gets an error.
  vi.spyOn(fonte, 'inserirComprovante').mockImplementationOnce(async (...pedido) => {
    await inserir(...pedido);
    // The app can't look either.
    backend.fail(`GET ${PLANOS}/138`, { status: 503 });
    throw new GeneralException('A conexão caiu');
  });
  // The plan fetched for the payment shows a receipt that the card didn't have, so the bloc
  // concludes that the photo has arrived and doesn't report it as missing.
  expect(await fazer({ caso: 'ConfirmarPagamentoEvent', idPlano: 138, acerto })).toEqual([
    'feito',
    'sucesso_confirmou_pagamento',
  ]);
  expect(backend.dados.ler(planosDoBackend).get(138)?.pagamentos[0]?.comprovante).toBeDefined();
});

test('a receipt belongs to the payment or the repayment with that id; it can be replaced and removed', async () => {
  const { acertos, fazer, envios } = await preparar();
  const inserir = async (imagem: Uint8Array) => {
    const acerto: Acerto = (await acertos(139)).devolucao;
    await fazer({ caso: 'InserirComprovanteEvent', idPlano: 139, acerto, imagem });
    const depois = await acertos(139);
    // Payment 53 of the same plan must not get the receipt meant for repayment 53.
    expect(depois.acerto.comprovante).toBeUndefined();
    return depois.devolucao;
  };
  const primeira = await inserir(foto);
  const segunda = await inserir(new Uint8Array([4, 5]));
  expect(primeira.comprovante?.id).toBeDefined();
  expect(segunda.comprovante?.id).not.toBe(primeira.comprovante?.id);
  // The last request attaches the uploaded picture by its id, under the path for repayments.
  expect(envios().at(-1)).toMatchObject({
    path: `${PLANOS}/139/devolucoes/53/comprovante`,
    body: { Id: segunda.comprovante?.id },
  });
  // Another phone still has the first receipt.
  const remover = { caso: 'RemoverComprovanteEvent', idPlano: 139 } as const;
  // The event carries the replaced receipt, so removing is refused; otherwise people would delete
  // a receipt that they have never seen.
  expect(await fazer({ ...remover, acerto: primeira })).toEqual(['falha', 'acerto_mudou']);
  expect((await acertos(139)).devolucao.comprovante?.id).toBe(segunda.comprovante?.id);
  await fazer({ ...remover, acerto: segunda });
  expect((await acertos(139)).devolucao.comprovante).toBeUndefined();
});
