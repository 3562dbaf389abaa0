/*
 * Checks how chat messages, conversations and search results are read when the back-end sends
 * little or odd data, and how unread messages are counted. A conversation has two sources for that
 * count: the number that the back-end sent, and the messages themselves compared with the last
 * reading on this device.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ResultadoDaBuscaUniversal } from './busca';
import { Conversa, MensagemDaConversa } from './conversas';

/**
 * One number serves as id and hour, so `mensagem(10)` is message 10, written at 10:00. It needs
 * two digits to make a valid time.
 */
const mensagem = (hora: number) => ({
  id: hora,
  idConversa: '900',
  tipoConversa: 'Aereo',
  mensagem: '<b>Oi</b>',
  remetente: 'ana',
  remetenteNome: 'Ana',
  remetenteSobrenome: 'Duarte',
  tipoUsuario: 6,
  data: `2024-05-31T${hora}:00:00.000`,
  tempo: '05',
  idUsuario: 7,
});

test('a new message is sent whole, with everybody to be told', () => {
  // The three flags aren't in the JSON that was read: they default to true.
  expect(MensagemDaConversa.fromJson(mensagem(10)).toJson()).toEqual({
    ...mensagem(10),
    notificadoConsultor: true,
    notificadoSolicitante: true,
    notificadoAutorizador: true,
  });
});

test('a message needs no more than its text', () => {
  const lida = MensagemDaConversa.fromJson({ mensagem: 'Oi' });
  expect(lida).toMatchObject({
    id: 0,
    idConversa: '0',
    tipoConversa: '',
    remetente: 'desconhecido',
    remetenteNome: '',
    tipoUsuario: 0,
    tempo: '00',
    idUsuario: 0,
  });
  expect(lida.data.mesmoDia(DataHora.agora())).toBe(true);
  // The text is the only required field; an id alone isn't a message.
  expect(() => MensagemDaConversa.fromJson({ id: 1 })).toThrow('mensagem');
});

// Digits in a text are accepted, but words and fractions become 0 instead of failing the message.
test.each([
  ['42', 42],
  ['agência', 0],
  [4.5, 0],
])('the sender %j is user %s', (idUsuario, id) => {
  expect(MensagemDaConversa.fromJson({ mensagem: 'Oi', idUsuario }).idUsuario).toBe(id);
});

test('a conversation remembers on this device how far it was read', () => {
  const conversa = Conversa.fromJson({
    idConversa: 900,
    mensagens: [mensagem(10), mensagem(11), mensagem(12)],
    quantidadeDeMensagensNaoLidas: 2,
    ultimaLeitura: '2024-05-31T11:00:00.000',
  });
  expect(conversa).toMatchObject({ id: '900', tipoConversa: '', quantidadeDeMensagensNaoLidas: 2 });
  // The JSON's `ultimaLeitura` is ignored, since only this device sets it.
  expect(conversa.ultimaLeitura).toBeUndefined();
  expect(conversa.ultimaMensagem?.id).toBe(12);

  // With the sent count at 0, the messages are counted instead. Nothing was read here yet, so all
  // three are unread.
  const semContagem = conversa.copyWith({ _quantidadeDeMensagensNaoLidas: 0 });
  expect(semContagem.quantidadeDeMensagensNaoLidas).toBe(3);
  const lida = semContagem.copyWith({ ultimaLeitura: DataHora.de(2024, 5, 31, 11) });
  // Of 10:00, 11:00 and 12:00, only the first lies before the reading at 11:00, so a message from
  // that very moment still counts as unread.
  expect(lida.quantidadeDeMensagensNaoLidas).toBe(2);
  expect(lida.toMap()).toMatchObject({
    _quantidadeDeMensagensNaoLidas: 0,
    ultimaLeitura: lida.ultimaLeitura,
  });
  // Unlike the JSON, the store does give back the last reading.
  expect(Conversa.fromMap(lida.toMap()).igualA(lida)).toBe(true);
});

test('a search result without a description has an empty one', () => {
  const json = { idRegistro: 1, descricao: null, tipo: 'Servico', tipoServico: 'Aereo', idPedido: 900 };
  expect(ResultadoDaBuscaUniversal.fromJson(json)).toMatchObject({ descricao: '', idPedido: 900 });
});
