/*
 * Checks how the raw data of a push message becomes the notice that the app shows. The first table
 * pairs data with the expected notice, or with undefined where there is nothing to show. The
 * second holds data that must make the reader throw.
 */
import { expect, test } from 'vitest';
import { avisoDoPush } from './avisoDoPush';

/**
 * A JSON text of its own, so within `data` it is encoded twice and must be parsed twice. Its id is
 * the number 501, which the notice has to give as the text '501'.
 */
const mensagem = JSON.stringify({ idConversa: 501, mensagem: 'Cheguei', remetente: 'gabriela' });
const conversa = {
  tipo: 'MensagemGrupoPedido',
  mensagem: expect.objectContaining({ idConversa: '501', mensagem: 'Cheguei' }),
  idConversa: '501',
  remetente: 'gabriela',
  texto: 'Cheguei',
};

// The suitcase takes two UTF-16 units, so 141 of them must be cut to 140 whole letters and an
// ellipsis; a cut by `length` would keep 70.
test.each([
  [
    'the number of its kind',
    { content: '{"title":"Plano","eventoDeNotificacao":1}', url: 'plano/42' },
    { tipo: 'Conferencia', idPlano: 42 },
  ],
  [
    'the name of its kind',
    { eventoDeNotificao: 'Autorizacao', url: 'plano/143/autorizacao' },
    { tipo: 'Autorizacao', idPlano: 143 },
  ],
  [
    'an empty content',
    { content: 'null', eventoDeNotificao: 'DespesaComprovanteAdicionada' },
    { tipo: 'DespesaComprovanteAdicionada' },
  ],
  [
    'a chat message and the name of its kind',
    { eventoDeNotificao: 'MensagemGrupoPedido', data: JSON.stringify({ mensagem }) },
    conversa,
  ],
  ['only a chat message', { data: JSON.stringify({ mensagem }) }, conversa],
  [
    'a chat message and another text',
    { content: '{"body":"Oi","eventoDeNotificacao":2}', mensagem },
    { ...conversa, texto: 'Oi' },
  ],
  [
    'a chat message that is too long for a notification',
    { content: JSON.stringify({ body: '🧳'.repeat(141), eventoDeNotificacao: 2 }), mensagem },
    { ...conversa, texto: `${'🧳'.repeat(140)}…` },
  ],
  ['a kind that leads nowhere', { eventoDeNotificao: 'DespesaComComprovante' }, undefined],
  ['neither a kind nor a chat message', { eventoDeNotificacao: 'Autorizacao' }, undefined],
  ['data without a chat message', { data: '{"outro":1}' }, undefined],
])('a push message with %s', (_, data, aviso) => {
  expect(avisoDoPush(data)).toEqual(aviso);
});

// An unknown name, an unknown number, a list without any number (which gives NaN), and an address
// without an id.
test.each([
  { eventoDeNotificao: 'Outro' },
  { content: '{"eventoDeNotificacao":7}' },
  { content: '[]' },
  { eventoDeNotificao: 'Autorizacao', url: 'plano' },
])('%j can’t be read', (data) => {
  expect(() => avisoDoPush(data)).toThrow();
});
