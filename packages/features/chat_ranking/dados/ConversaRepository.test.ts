/*
 * Runs the repository on a test device against a test back-end, and checks what is stored and
 * emitted when answers, pushes and sent messages cross. Ana is the user, and conversation 501
 * begins with three messages on the back-end. Tests make single requests fail or wait to force a
 * certain order. Where the repository goes on fetching in the background, they poll, since no
 * promise tells when that ends.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { RascunhoStore } from '#/core/store/caixas';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';
import { entrar } from '../../../../backend/testes/cliente';
import { ConversaApi } from './ConversaApi';
import { ConversaRepository } from './ConversaRepository';

/**
 * Reads the stored list without asking the back-end, so it shows what earlier calls have left
 * there.
 */
const naoLidas = async (conversas: ConversaRepository) =>
  (await conversas.consultar()).itens
    .filter(({ quantidadeDeMensagensNaoLidas }) => quantidadeDeMensagensNaoLidas > 0)
    .map(({ id }) => id);

test('what was read stays read, whatever the back-end counts, until a new message comes', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  await conversas.sincronizar();
  expect(await naoLidas(conversas)).toContain('501');
  // Each mark sets ultimaLeitura just after the latest message. The two fetches below keep that
  // time from the stored summary, and count the unread messages from it.
  for (const conversa of (await conversas.consultar()).itens) await conversas.marcarLeitura(conversa);
  await conversas.sincronizar();
  await conversas.sincronizarConversa('501');
  expect(await naoLidas(conversas)).toEqual([]);

  const gabriela = await entrar(backend, 'gabriela');
  await gabriela.post('/api/core.1/blogs', { idConversa: '501', mensagem: 'Novo portão' });
  await conversas.sincronizar();
  // Only the new message is later than the time of reading, so 501 alone is unread again.
  expect(await naoLidas(conversas)).toEqual(['501']);
  expect((await conversas.consultarConversaLocal('501'))?.ultimaMensagem?.mensagem).toBe('Novo portão');
});

test('only conversations with new messages are fetched; one that fails doesn’t stop the others', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  const buscadas = () => backend.requests.filter(({ path }) => path.endsWith('/conversa')).length;
  // One failing answer hits the first of the two conversations. The loop still fetches the second,
  // and throws the first failure only at the end.
  backend.fail('GET /api/core.1/blogs/conversa', { status: 500 });
  await expect(conversas.sincronizar()).rejects.toThrow();
  // The summaries are stored before the whole conversations are fetched, so the list is complete
  // despite the failure.
  expect((await conversas.consultar()).itens).toHaveLength(2);
  expect(buscadas()).toBe(2);
  await conversas.sincronizar();
  await conversas.sincronizar();
  // The first run asks for both, which makes 2. The second asks again only for the one that
  // failed, which makes 3. The third finds the same latest ids and asks for nothing.
  expect(buscadas()).toBe(3);
});

test('if a conversation couldn’t be fetched, people read its latest message; a new one brings the rest', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  const quantas = async () => (await conversas.consultarConversaLocal('501'))?.mensagens.length;
  // Two failures, one for each conversation, so that neither is stored as a whole.
  backend.fail('GET /api/core.1/blogs/conversa', { status: 500 }, 2);
  await expect(conversas.sincronizar()).rejects.toThrow();
  // consultarConversaLocal falls back to the summary, which holds just the latest message.
  expect(await quantas()).toBe(1);
  await conversas.receberMensagem(new MensagemDaConversa({ id: 9001, idConversa: '501', mensagem: 'Agora' }));
  // The push starts a fetch that isn't awaited. It brings the three messages of the back-end, and
  // merging keeps 9001, which only the device has: 4 in all.
  await expect.poll(quantas).toBe(4);
});

test('a single message that was pushed doesn’t count as the whole conversation', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  const naLista = (await ler(ConversaApi).consultarConversas()).find(({ id }) => id === '501');
  backend.fail('GET /api/core.1/blogs/conversa', { status: 500 });
  // The pushed message is the latest one in the list too, so comparing ids would find nothing new.
  // Only the mark incompleta makes the next synchronization fetch the conversation.
  if (naLista?.ultimaMensagem) await conversas.receberMensagem(naLista.ultimaMensagem);
  // Wait until the push has sent its own request, so that the failure is spent on it and not on
  // the synchronization below.
  await expect.poll(() => backend.requests.at(-1)?.path).toContain('/blogs/conversa');
  await conversas.sincronizar();
  expect((await conversas.consultarConversaLocal('501'))?.mensagens).toHaveLength(3);
});

test('a pushed message brings those that weren’t pushed: the user has written them elsewhere, or the push was lost', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  await conversas.sincronizar();
  const [ana, gabriela] = [await entrar(backend, 'ana'), await entrar(backend, 'gabriela')];
  await ana.post('/api/core.1/blogs', { idConversa: '501', mensagem: 'Do computador' });
  const { json } = await gabriela.post('/api/core.1/blogs', { idConversa: '501', mensagem: 'Certo' });
  // Only Gabriela's answer is pushed. Ana's message from the computer can come only through the
  // fetch that follows.
  await conversas.receberMensagem(MensagemDaConversa.fromJson(json.mensagens.at(-1)));
  const ultimas = async () =>
    (await conversas.consultarConversaLocal('501'))?.mensagens.slice(-2).map(({ mensagem }) => mensagem);
  await expect.poll(ultimas).toEqual(['Do computador', 'Certo']);
});

test('a conversation without news is neither stored nor drawn again', async () => {
  const { ler } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  await conversas.sincronizarConversa('501');
  const antes = await conversas.consultarConversaLocal('501');
  let publicadas = 0;
  conversas.publicacoes.ouvir(() => publicadas++);
  // An unchanged conversation is still emitted, but as the very object that was stored, hence
  // toBe. Storing it again would also publish the list, which the counter would show.
  conversas.conversasStream.ouvir((conversa) => expect(conversa).toBe(antes));
  await conversas.sincronizarConversa('501');
  expect(publicadas).toBe(0);
});

test('an open conversation hears that its trip leads elsewhere now', async () => {
  const { ler } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  await conversas.sincronizarConversa('501');
  const naApi = await ler(ConversaApi).consultarConversa('501');
  // The messages stay the same, so only the comparison of destino can tell that there is something
  // to store.
  vi.spyOn(ler(ConversaApi), 'consultarConversa').mockResolvedValue(naApi.copyWith({ destino: 'Olinda' }));
  const destinos: (string | undefined)[] = [];
  conversas.conversasStream.ouvir(({ destino }) => destinos.push(destino));
  await conversas.sincronizarConversa('501');
  expect(destinos).toEqual(['Olinda']);
  expect((await conversas.consultarConversaLocal('501'))?.destino).toBe('Olinda');
});

test('an older answer doesn’t remove messages that have come since', async () => {
  const { ler } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  // Dated a day ahead, so that it is later than everything in the back-end's answers. Merging
  // keeps an unknown message only if it is later than the last one received.
  const nova = { id: 9001, idConversa: '501', mensagem: 'Agora', data: DataHora.agora().mais({ dias: 1 }) };
  await conversas.receberMensagem(new MensagemDaConversa(nova));
  await conversas.sincronizar();
  await conversas.sincronizarConversa('501');
  expect((await conversas.consultarConversaLocal('501'))?.mensagens).toHaveLength(4);
  expect((await conversas.consultar()).itens[0]?.ultimaMensagem?.mensagem).toBe('Agora');
});

test('the list keeps a newer message than the conversation has, unread until people see it', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const conversas = ler(ConversaRepository);
  const daLista = async () => (await conversas.consultar()).itens.find(({ id }) => id === '501');
  // The delay lets the new message arrive while the older answer is still on its way.
  backend.delay('GET /api/core.1/blogs/conversa', 200);
  const antiga = conversas.sincronizarConversa('501');
  await expect.poll(() => backend.requests.at(-1)?.path).toContain('/blogs/conversa');
  const gabriela = await entrar(backend, 'gabriela');
  await gabriela.post('/api/core.1/blogs', { idConversa: '501', mensagem: 'Novo portão' });
  // Both fetches of whole conversations fail, so the new message reaches the summary alone.
  backend.fail('GET /api/core.1/blogs/conversa', { status: 500 }, 2);
  await expect(conversas.sincronizar()).rejects.toThrow();
  // The older answer is stored now. Its summary is merged with the stored one, which keeps the
  // newer message.
  await antiga;
  expect((await daLista())?.ultimaMensagem?.mensagem).toBe('Novo portão');
  const vista = await conversas.consultarConversaLocal('501');
  expect(vista?.mensagens).toHaveLength(3);
  if (vista) await conversas.marcarLeitura(vista);
  // People saw three messages, so the time of reading lies just after the third. The fourth is
  // later and still counts: 1 unread.
  expect((await daLista())?.quantidadeDeMensagensNaoLidas).toBe(1);
});

test('a message without a date gets the present time', async () => {
  const conversas = (await aparelhoDeTeste('ana')).ler(ConversaRepository);
  // Year 1 stands for a missing date. Any date more than 70,000 days back, about 191 years, is
  // replaced by the present.
  await conversas.receberMensagem(
    new MensagemDaConversa({ idConversa: '777', mensagem: 'Oi', data: DataHora.de(1) }),
  );
  const conversa = await conversas.consultarConversaLocal('777');
  expect(conversa?.ultimaMensagem?.data.ano).toBeGreaterThan(2000);
});

test('a message that waits for its turn is neither sent in the name of the next user nor left for them', async () => {
  const { ler, backend, escopo, armazem } = await aparelhoDeTeste('ana');
  const [conversas, autenticacao] = [ler(ConversaRepository), ler(AutenticacaoRepository)];
  const ana = new ParticipanteDaConversa({ id: 7, nome: 'Ana Beatriz Moreira' });
  backend.delay('POST /api/core.1/blogs', 500);
  // Both messages go into the same queue of conversation 501. The delayed answer to the first
  // holds the second back.
  const envios = ['Um', 'Dois'].map((texto) => conversas.enviarMensagem(texto, '501', ana));
  // Collect the results now, so that a rejection during the logout below is already handled.
  const resultados = Promise.allSettled(envios);
  await expect.poll(() => backend.requests.filter(({ path }) => path.endsWith('/blogs'))).toHaveLength(1);

  await autenticacao.encerrarSessao();
  // Closing the scope ends the first user's repository. The second message checks this when its
  // turn comes, and fails before any request is made.
  escopo.fechar();
  const gabriela = { idLicenciado: 121, usuario: 'gabriela', senha: 'Senha1', nomeLicenciado: 'tamarindo' };
  await autenticacao.loginPorSenha(gabriela);
  await resultados;
  // Still one request: the second message was never sent, neither as Ana nor as Gabriela.
  expect(backend.requests.filter(({ path }) => path.endsWith('/blogs'))).toHaveLength(1);
  expect(await new RascunhoStore(armazem).fetchAll()).toEqual([]);
});
