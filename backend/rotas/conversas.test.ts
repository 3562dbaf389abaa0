/*
 * These tests drive the API over HTTP as logged-in users of a fresh test server. The first is one
 * story told in order: each unread count depends on the messages read or sent before it, so its
 * steps can't be swapped. The second compares the ids of the ranking including their order.
 */
import { expect, test } from 'vitest';
import { push } from '../dados/push';
import { backendDeTeste, entrar } from '../testes/cliente';

const BLOGS = '/api/core.1/blogs';

test('a message reaches the other people of the order, and counts as unread until they open it', async () => {
  const servidor = await backendDeTeste();
  const [ana, gabriela] = [await entrar(servidor, 'ana'), await entrar(servidor, 'gabriela')];
  const naoLidas = async () => {
    const { json } = await ana.get(`${BLOGS}/getconversas`);
    return json.map((conversa: Record<string, unknown>) => conversa['quantidadeDeMensagensNaoLidas']);
  };
  expect(await naoLidas()).toEqual([1, 0]);
  expect((await ana.get(`${BLOGS}/conversa?idConversa=501&conversaType=0`)).json.mensagens).toHaveLength(3);
  expect(await naoLidas()).toEqual([0, 0]);
  // An order without messages still opens, with an empty list instead of an error.
  expect((await ana.get(`${BLOGS}/conversa?idConversa=502&conversaType=0`)).json.mensagens).toEqual([]);

  const recebidas: Record<string, string>[] = [];
  servidor.dados.ler(push).registrar('celular-da-ana', 7);
  servidor.dados.ler(push).ouvir('celular-da-ana', ({ data }) => recebidas.push(data));
  const mensagem = { id: 0, idConversa: '502', mensagem: 'Confirmado!', tipoUsuario: 0 };
  const { mensagens } = (await gabriela.post(BLOGS, mensagem)).json;
  expect(mensagens.at(-1)).toMatchObject({ id: expect.any(Number), mensagem: 'Confirmado!', idUsuario: 13 });
  // Ana has opened 501 and 502, so the 1 is the message that Gabriela has just sent.
  expect(await naoLidas()).toEqual([0, 0, 1]);

  // The defaults make a missing push fail at the expectation below, not in the destructuring.
  const [{ eventoDeNotificao, data = '' } = {}] = recebidas;
  expect(eventoDeNotificao).toBe('MensagemGrupoPedido');
  expect(JSON.parse(JSON.parse(data).mensagem)).toEqual(mensagens.at(-1));
});

test.each([
  ['categoria=geral&$top=10&$skip=0', [9, 12, 16, 8, 10, 15, 18, 11, 13, 17]],
  ['categoria=todas&idsUsuarios=7,8', [7, 8]],
  ['categoria=todas&filtrarUsuarioDaSessao=true', [7]],
])('the ranking with %s names %j', async (consulta, esperados) => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const { json } = await ana.get(`/api/reports.1/ranking/0/GetRanking?${consulta}`);
  expect(json.map(({ usuario }: { usuario: { id: number } }) => usuario.id)).toEqual(esperados);
});
