/*
 * Runs the conversation and ranking clients against a fresh test back-end, logged in as ana, and
 * checks both ends: the models that come back, and the query or body that the back-end recorded.
 * The recorded request is read with at(-1), so such a check must come before the next call to the
 * back-end. One group of cases makes sending fail and collects what goes into the reports.
 */
import { expect, test, vi } from 'vitest';
import { reportBlocFailure } from '#/core/reporting/reportBlocFailure';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { ParticipanteDaConversa } from '#/models/conversas';
import { erroParaRelatorio } from '#/platform/erroParaRelatorio';
import { relatorios } from '#/platform/relatorios';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { ConversaApi } from './ConversaApi';
import { RankingApi } from './RankingApi';

const ana = new ParticipanteDaConversa({ id: 7, nome: 'Ana Duarte' });

test('the list has the latest message of each conversation, and a single conversation has all', async () => {
  const backend = await backendDeTeste();
  const conversas = new ConversaApi(await apiDe('ana', backend));
  const todas = await conversas.consultarConversas();
  // toMatchObject ignores further fields but does compare the length of the array, so 502, which
  // has no messages, must be missing from the list.
  expect(todas).toMatchObject([{ id: '501' }, { id: '503' }]);
  const inteira = await conversas.consultarConversa('501');
  expect(backend.requests.at(-1)?.query).toEqual({ idConversa: '501', conversaType: '0' });
  expect(inteira.mensagens).toHaveLength(3);
  expect(inteira.ultimaMensagem).toEqual(todas[0]?.ultimaMensagem);
  expect((await conversas.consultarConversa('502')).mensagens).toEqual([]);
});

test('a message arrives as it was typed', async () => {
  const backend = await backendDeTeste();
  // Has quotes, a tag, a line break, a backslash and an emoji, which escaping for HTML, JSON or an
  // address could change on the way.
  const mensagem = 'Às 7h & "sem" <b>mala</b>?\n50% #ok + \\o/ 🛫';
  const conversa = await new ConversaApi(await apiDe('ana', backend)).enviarMensagem(mensagem, '501', ana);
  expect(conversa.mensagens).toHaveLength(4);
  expect(conversa.ultimaMensagem).toMatchObject({ mensagem, idUsuario: 7 });
  // The pattern for data ends in digits, colons and dots, so a time with a Z or an offset such as
  // -03:00 would fail.
  expect(backend.requests.at(-1)?.body).toEqual({
    id: 0,
    idConversa: '501',
    tipoConversa: '',
    mensagem,
    remetente: 'Ana Duarte',
    remetenteNome: '',
    remetenteSobrenome: '',
    tipoUsuario: 0,
    data: expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:.]+$/),
    tempo: '',
    notificadoConsultor: true,
    notificadoSolicitante: true,
    notificadoAutorizador: true,
    idUsuario: 7,
  });
});

test.each([
  ['is refused', { status: 500, body: { message: 'Tente mais tarde' } }, 'Tente mais tarde'],
  [
    'gets an answer that makes no sense',
    { status: 200, body: { mensagens: [{ mensagem: 'segredo' }] } },
    'id: esperava um texto',
  ],
  ['gets no answer', undefined, 'fetch failed'],
])('when a message %s, the report says why and not what people wrote', async (_, resposta, motivo) => {
  // Lines and errors land in one list, so the checks below cover both ways into a report.
  const relatado: unknown[] = [];
  vi.spyOn(relatorios, 'registrarLinha').mockImplementation((linha) => relatado.push(linha));
  vi.spyOn(relatorios, 'registrarErro').mockImplementation((erro) => relatado.push(erroParaRelatorio(erro)));
  const backend = await backendDeTeste();
  const conversas = new ConversaApi(await apiDe('ana', backend));
  // The state holds a conversation with message texts, as it would in the app. The report may name
  // it by its id, but must not quote it.
  const state = { caso: 'Enviando', conversa: await conversas.consultarConversa('503') };
  if (resposta) backend.fail('POST /api/core.1/blogs', resposta);
  else backend.dropAfterStoring('POST /api/core.1/blogs');

  // Turns the rejection into a value. If sending succeeded, erro would be the conversation, and
  // the check for motivo would notice.
  const erro = await conversas.enviarMensagem('segredo', '503', ana).catch((erro: unknown) => erro);
  reportBlocFailure(erro, { state });
  const texto = JSON.stringify(relatado);
  expect(texto).toContain(motivo);
  expect(texto).toContain('Conversa(id: 503)');
  expect(texto).not.toMatch(/segredo|O hotel já confirmou/);
});

test.each([
  [
    'the best ten in a category',
    (api: RankingApi) => api.obterRankingPorCategoria('economia'),
    [16, 9, 7, 12, 18, 8, 14, 10, 15, 17],
    { categoria: 'economia', $top: '10', $skip: '0' },
  ],
  [
    'some people',
    (api: RankingApi) => api.obterRankingPorUsuarios([7, 8]),
    [7, 8],
    { categoria: 'todas', idsUsuarios: '7,8' },
  ],
  [
    'who is logged in',
    (api: RankingApi) => api.obterRankingDoUsuarioDaSessao(),
    [7],
    { categoria: 'todas', filtrarUsuarioDaSessao: 'true' },
  ],
])('the ranking of %s', async (_, obter, esperados, query) => {
  const backend = await backendDeTeste();
  const itens = await obter(new RankingApi(await apiDe('ana', backend)));
  expect(itens.map(({ usuario }) => usuario.id)).toEqual(esperados);
  // The back-end sees every value as text: the numbers 7 and 8 arrive joined as 7,8 and true as a
  // word.
  expect(backend.requests.at(-1)?.query).toEqual(query);
});

test('the categories keep the order in which the back-end lists them', async () => {
  const { categorias } = await new RankingApi(await apiDe('ana', await backendDeTeste())).obterCategorias();
  // Compares entries, not the object, because toEqual ignores the order of an object's keys.
  expect(Object.entries(categorias).map(([chave, { enGB }]) => [chave, enGB])).toEqual([
    ['geral', 'Overall'],
    ['economia', 'Savings'],
    ['antecedencia', 'Booking ahead'],
  ]);
});
