/*
 * Drives a ConversaBloc with a test device and a test back-end, and checks what people would see
 * in a conversation. A test makes a device, opens a conversation with abrir, and then writes,
 * receives or leaves. Failures, delays and lost answers are set on the back-end before the request
 * they are meant for. Tests that restart the app pass the same back-end and storage to a second
 * device, so that what was stored is found again.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { RascunhoStore } from '#/core/store/caixas';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';
import { entrar } from '../../../../backend/testes/cliente';
import { ConversaBloc } from './ConversaBloc';

const ENVIAR = 'POST /api/core.1/blogs';
const ana = new ParticipanteDaConversa({ id: 7, nome: 'Ana Duarte' });

type Aparelho = Awaited<ReturnType<typeof aparelhoDeTeste>>;

/**
 * Opens a conversation as the page does: it sends the event to open it and then the one that says
 * people are looking. The helpers read the bloc's current state at each call, so they can be used
 * again after every step.
 */
function abrir({ ler }: Aparelho, id = '501') {
  const conversas = ler(ConversaRepository);
  const bloc = new ConversaBloc(id, ana, conversas, ler(ConnectivityService), ler(Novidades));
  // Some tests close the bloc earlier themselves, to leave the conversation; it is then closed a
  // second time here.
  onTestFinished(() => bloc.fechar());
  // Waits for opening and sending alone. OlharConversaEvent must stay out of this list: its
  // handler loops for as long as people look, so the wait would never end.
  const quieto = () =>
    vi.waitFor(() => expect(bloc.emCurso('AbrirConversaEvent', 'EnviarMensagemEvent')).toBe(false));
  bloc.enviar({ caso: 'AbrirConversaEvent' });
  const olhar = (olhando: boolean) => bloc.enviar({ caso: 'OlharConversaEvent', olhando });
  olhar(true);
  // Gives undefined as long as no conversation is loaded, hence the optional calls in the tests.
  const textos = () => bloc.state.conversa?.mensagens.map(({ mensagem }) => mensagem);
  // Pairs of text and failure: undefined while the message is on its way, 'certa' once it is known
  // not to have arrived.
  const naoConfirmadas = () => bloc.state.enviadas.map(({ mensagem, falha }) => [mensagem.mensagem, falha]);
  const escrever = (texto: string) => bloc.enviar({ caso: 'EnviarMensagemEvent', texto });
  return { bloc, conversas, quieto, olhar, textos, naoConfirmadas, escrever };
}

/** The conversations with unread messages. */
const naoLidas = async (conversas: ConversaRepository) =>
  (await conversas.consultar()).itens
    .filter(({ quantidadeDeMensagensNaoLidas: quantas }) => quantas > 0)
    .map(({ id }) => id);

test('two quick messages appear at once, and each arrives once, in their order', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const { quieto, textos, naoConfirmadas, escrever } = abrir(aparelho);
  await quieto();
  escrever('um');
  escrever('dois');
  // Nothing is awaited since the two calls, so this proves that messages show up without waiting
  // for the back-end.
  expect(naoConfirmadas()).toEqual([
    ['um', undefined],
    ['dois', undefined],
  ]);
  await quieto();
  expect(naoConfirmadas()).toEqual([]);
  expect(textos()?.slice(-2)).toEqual(['um', 'dois']);
  // The conversation starts with 3 messages, and 3 + 2 = 5 leaves no room for a duplicate.
  expect(textos()).toHaveLength(5);
});

test('a failed message stays on the screen until people leave, and is then in the field again; sent again, it arrives once', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const primeira = abrir(aparelho);
  await primeira.quieto();
  aparelho.backend.fail(ENVIAR, { status: 500 });
  primeira.escrever('<Oi>?');
  await primeira.quieto();
  // The message holds HTML, so its opening bracket is escaped here. The field gets the text back
  // as it was typed, which the second visit checks.
  expect(primeira.naoConfirmadas()).toEqual([['&lt;Oi>?', 'certa']]);
  // Written after the failure, so that leaving has to join two texts: the failed one comes first,
  // then a line break, then this one.
  primeira.bloc.rascunho.escrever('Alguém');
  primeira.bloc.fechar();

  const segunda = abrir(aparelho);
  await segunda.quieto();
  expect(segunda.naoConfirmadas()).toEqual([]);
  expect(segunda.bloc.rascunho.ler()).toBe('<Oi>?\nAlguém');
  segunda.escrever('Oi?');
  await segunda.quieto();
  expect(segunda.textos()?.filter((texto) => texto === 'Oi?')).toHaveLength(1);

  aparelho.backend.fail(ENVIAR, { status: 500 });
  // Sending through the bloc doesn't empty the field, which still holds the two joined lines.
  // Without this step, 'Tchau' wouldn't be alone in it at the end.
  segunda.bloc.rascunho.escrever('');
  segunda.escrever('Tchau');
  // Closes before the failure is known, so the text has to get back into the field with no bloc
  // open, and the check below has to wait for it.
  segunda.bloc.fechar();
  await vi.waitFor(() => expect(segunda.bloc.rascunho.ler()).toBe('Tchau'));
});

test('of the same text, sent twice, the one that fails isn’t taken for the one that has arrived', async () => {
  const { backend, ...aparelho } = await aparelhoDeTeste('ana');
  const { quieto, textos, naoConfirmadas, escrever } = abrir({ backend, ...aparelho });
  await quieto();
  backend.delay(ENVIAR, 100);
  escrever('Alô?');
  escrever('Alô?');
  // The failure may be set only once the first message is with the back-end, or it would hit that
  // one. The delay leaves time for this.
  await vi.waitFor(() => expect(backend.requests.at(-1)?.method).toBe('POST'));
  backend.fail(ENVIAR, { status: 500 });
  await quieto();
  expect(textos()?.filter((texto) => texto === 'Alô?')).toHaveLength(1);
  expect(naoConfirmadas()).toEqual([['Alô?', 'certa']]);
});

test('people who have left learn of a message that wasn’t sent, once the network is back to tell', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const { bloc, conversas, quieto, escrever } = abrir(aparelho);
  await conversas.sincronizar();
  await quieto();
  const naoEnviadas: string[] = [];
  conversas.naoEnviadas.ouvir((id) => naoEnviadas.push(id));
  aparelho.backend.fail(ENVIAR, { status: 500 });
  // With this request failing too, the app can't find out whether the message arrived, so it
  // mustn't report anything yet.
  aparelho.backend.fail('GET /api/core.1/blogs/conversa', { status: 500 });
  escrever('Cheguei');
  bloc.fechar();
  const feitos = () => aparelho.backend.requests.slice(-2).map(({ method }) => method);
  await vi.waitFor(() => expect(feitos()).toEqual(['POST', 'GET']));
  expect(naoEnviadas).toEqual([]);
  // This time the back-end answers, which settles that the message is missing, and the listener
  // hears of the conversation once.
  await conversas.sincronizar();
  expect(naoEnviadas).toEqual(['501']);
});

test('a message that is being sent is still there when people come back, and delays no other conversation', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const primeira = abrir(aparelho);
  await primeira.quieto();
  aparelho.backend.delay(ENVIAR, 300);
  primeira.escrever('Já volto');
  primeira.bloc.fechar();

  const outra = abrir(aparelho, '503');
  await outra.quieto();
  outra.escrever('Aqui também');
  // The limit of 250 ms is below the delay of 300 ms on the first message: if the conversations
  // shared one queue, this message would come too late.
  await vi.waitFor(() => expect(outra.textos()?.at(-1)).toBe('Aqui também'), 250);
  const segunda = abrir(aparelho);
  // Checked right after opening: the bloc takes the unconfirmed messages into its very first
  // state, before any event is handled.
  expect(segunda.naoConfirmadas()).toEqual([['Já volto', undefined]]);
  await vi.waitFor(() => expect(segunda.naoConfirmadas()).toEqual([]));
  await segunda.quieto();
  expect(segunda.textos()?.filter((texto) => texto === 'Já volto')).toHaveLength(1);
});

// The columns are the end of the title, how the back-end withholds its answer, the texts expected
// back in the field, and how often the message is on the back-end. The two rows differ in whether
// the message was stored before the answer stalled.
test.each([
  ['that had arrived is there once', 'holdAfterStoring', [], 1],
  ['that hadn’t is in the field again', 'hold', ['Estou no portão'], 0],
] as const)('after the app was ended, a message %s', async (_, semResposta, noCampo, noServidor) => {
  const antes = await aparelhoDeTeste('ana');
  const { backend, armazem } = antes;
  const { quieto, escrever } = abrir(antes);
  await quieto();
  backend[semResposta](ENVIAR);
  escrever('Estou no portão');
  // The app may end only when the text is in the device's storage and the request is out; ended
  // earlier, the test would check another situation.
  await vi.waitFor(async () => expect(await new RascunhoStore(armazem).fetchAll()).toHaveLength(1));
  await vi.waitFor(() => expect(backend.requests.at(-1)?.method).toBe('POST'));
  antes.desligar();

  // No user is named here: the session comes from the storage of the first device.
  const depois = abrir(await aparelhoDeTeste(undefined, { backend, armazem }));
  await depois.quieto();
  expect(depois.naoConfirmadas().map(([texto]) => texto)).toEqual(noCampo);
  depois.bloc.fechar();
  // Joining gives the text itself for the list with one entry, and an empty field for the empty
  // list.
  expect(depois.bloc.rascunho.ler()).toBe(noCampo.join());
  expect(depois.textos()?.filter((texto) => texto === 'Estou no portão')).toHaveLength(noServidor);
});

test('a message whose answer was lost counts as sent', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  aparelho.backend.dropAfterStoring(ENVIAR);
  const { bloc, quieto, textos, naoConfirmadas, escrever } = abrir(aparelho);
  await quieto();
  // Collects the states on the way, since a failure that shows up briefly and is then corrected
  // couldn't be seen in the last state.
  const casos = new Set<string>();
  bloc.ouvir(({ caso }) => casos.add(caso));
  escrever('Cheguei');
  await quieto();
  expect(casos).not.toContain('FalhaEnvioMensagem');
  expect(naoConfirmadas()).toEqual([]);
  expect(textos()?.at(-1)).toBe('Cheguei');
});

test('offline, people read what is stored, and can write as soon as there is a connection', async () => {
  const antes = await aparelhoDeTeste('ana');
  // Fills the storage while there is a network, so that the restart without one has 3 messages to
  // show.
  await antes.ler(ConversaRepository).sincronizar();
  antes.desligar();
  const { backend, armazem } = antes;
  const aparelho = await aparelhoDeTeste(undefined, { backend, armazem, rede: 'nenhuma' });
  const { bloc, quieto, textos, naoConfirmadas, escrever } = abrir(aparelho);
  await quieto();
  expect(bloc.state.caso).toBe('ConversaSemConexao');
  expect(textos()).toHaveLength(3);
  escrever('Alguém?');
  await quieto();
  expect([bloc.state.caso, naoConfirmadas()]).toEqual(['EnvioSemConexao', [['Alguém?', 'certa']]]);

  const gabriela = await entrar(backend, 'gabriela');
  await gabriela.post('/api/core.1/blogs', { idConversa: '501', mensagem: 'Portão 12' });
  // Nobody opens the conversation again: the bloc does so itself when it hears of the connection,
  // and so gets the message written meanwhile.
  aparelho.mudarRede('wifi');
  await vi.waitFor(() => expect(textos()?.at(-1)).toBe('Portão 12'));
  escrever('Obrigada');
  await quieto();
  expect(textos()?.at(-1)).toBe('Obrigada');
  // The connection doesn't send a failed message by itself; it stays marked as failed beside the
  // new one.
  expect(naoConfirmadas()).toEqual([['Alguém?', 'certa']]);
});

test('a message that comes while people read appears at once, once, and counts as read', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const { conversas, quieto, textos } = abrir(aparelho);
  await quieto();
  const nova = new MensagemDaConversa({ id: 9001, idConversa: '501', mensagem: 'Mudou', idUsuario: 13 });
  await conversas.receberMensagem(nova);
  await conversas.receberMensagem(nova);
  await conversas.receberMensagem(nova.copyWith({ id: 9002, idConversa: '503' }));
  // Skips the first 2 of the 3 original messages, so the third and a single 'Mudou' remain,
  // although it was received twice. The message for 503 doesn't show up here.
  expect(textos()?.slice(2)).toEqual([expect.stringContaining('Pronto'), 'Mudou']);
  await vi.waitFor(async () => expect(await naoLidas(conversas)).toEqual(['503']));
});

test('a message that comes while another page covers the conversation counts as read once people are back', async () => {
  const { conversas, quieto, olhar, textos } = abrir(await aparelhoDeTeste('ana'));
  await quieto();
  olhar(false);
  await conversas.receberMensagem(new MensagemDaConversa({ id: 9001, idConversa: '501', mensagem: 'Mudou' }));
  expect(textos()?.at(-1)).toBe('Mudou');
  expect(await naoLidas(conversas)).toEqual(['501']);
  olhar(true);
  await vi.waitFor(async () => expect(await naoLidas(conversas)).toEqual([]));
});

test('without push messages, people who look at a conversation still get its news, and only they ask for them', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  // Has to come before abrir, which starts the wait between two requests. Only setTimeout is
  // replaced, so the rest runs in real time.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const { bloc, olhar, textos } = abrir(aparelho);
  const gabriela = await entrar(aparelho.backend, 'gabriela');
  const dizer = (mensagem: string) => gabriela.post('/api/core.1/blogs', { idConversa: '501', mensagem });
  const consultas = () => aparelho.backend.requests.filter(({ path }) => path.endsWith('/conversa')).length;
  await vi.waitUntil(() => !bloc.emCurso('AbrirConversaEvent'));
  await dizer('Portão 12');
  // Exactly one INTERVALO of the bloc, after which it asks for news.
  await vi.advanceTimersByTimeAsync(30_000);
  await vi.waitUntil(() => textos()?.at(-1) === 'Portão 12');
  olhar(false);
  const antes = consultas();
  // Three intervals pass, and not one more request may have been made.
  await vi.advanceTimersByTimeAsync(90_000);
  expect(consultas()).toBe(antes);
});

test('a conversation that couldn’t be opened doesn’t count as read', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  aparelho.backend.fail('GET /api/core.1/blogs/conversa', { status: 500 });
  const { bloc, conversas, quieto } = abrir(aparelho);
  await quieto();
  // Without a conversation in the state, the bloc has nothing to mark as read, even though people
  // are looking.
  expect(bloc.state).toEqual({ caso: 'FalhaAoSincronizarConversa', enviadas: [] });
  expect((await conversas.consultar()).itens).toEqual([]);
});
