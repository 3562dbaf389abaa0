import { expect, test } from 'vitest';
import { avisoDoPush } from './avisoDoPush';

const mensagem = JSON.stringify({ idConversa: 501, mensagem: 'Cheguei', remetente: 'gabriela' });
const conversa = {
  tipo: 'MensagemGrupoPedido',
  mensagem: expect.objectContaining({ idConversa: '501', mensagem: 'Cheguei' }),
  idConversa: '501',
  remetente: 'gabriela',
  texto: 'Cheguei',
};

test.each([
  [
    'by index',
    { content: '{"title":"Plano","eventoDeNotificacao":1}', url: 'plano/42' },
    { tipo: 'Conferencia', idPlano: 42 },
  ],
  [
    'by name',
    { eventoDeNotificao: 'Autorizacao', url: 'plano/143/autorizacao' },
    { tipo: 'Autorizacao', idPlano: 143 },
  ],
  [
    'with an empty content',
    { content: 'null', eventoDeNotificao: 'DespesaComprovanteAdicionada' },
    { tipo: 'DespesaComprovanteAdicionada' },
  ],
  [
    'a chat by name',
    { eventoDeNotificao: 'MensagemGrupoPedido', data: JSON.stringify({ mensagem }) },
    conversa,
  ],
  ['a chat with nothing else', { data: JSON.stringify({ mensagem }) }, conversa],
  [
    'a chat with a text of its own',
    { content: '{"body":"Oi","eventoDeNotificacao":2}', mensagem },
    { ...conversa, texto: 'Oi' },
  ],
  [
    'a chat that is too long for a notice',
    { content: JSON.stringify({ body: '🧳'.repeat(141), eventoDeNotificacao: 2 }), mensagem },
    { ...conversa, texto: `${'🧳'.repeat(140)}…` },
  ],
  ['of a kind that leads nowhere', { eventoDeNotificao: 'DespesaComComprovante' }, undefined],
  ['without anything to tell', { eventoDeNotificacao: 'Autorizacao' }, undefined],
  ['with other data', { data: '{"outro":1}' }, undefined],
])('a message is read %s', (_, data, aviso) => {
  expect(avisoDoPush(data)).toEqual(aviso);
});

test.each([
  { eventoDeNotificao: 'Outro' },
  { content: '{"eventoDeNotificacao":7}' },
  { content: '[]' },
  { eventoDeNotificao: 'Autorizacao', url: 'plano' },
])('%j can’t be read', (data) => {
  expect(() => avisoDoPush(data)).toThrow();
});
