/*
 * Checks that messages pushed to a user arrive at that user's devices over an event stream. Each
 * test starts its own backend, logs two people in and registers device tokens over HTTP. It then
 * pushes through the server object and reads the stream with a shared helper. Registration comes
 * first, because a push names a user id while a stream names a device token, and only the
 * registration links the two.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, entrar } from '../testes/cliente';

/** Opens the stream of a device, and reads its messages one at a time. */
async function ouvir(endereco: string, token: string) {
  const resposta = await fetch(`${endereco}/push/${encodeURIComponent(token)}`);
  expect(resposta.headers.get('content-type')).toBe('text/event-stream; charset=utf-8');
  const leitor = resposta.body?.pipeThrough(new TextDecoderStream()).getReader();
  // Kept between calls, since one chunk may hold several messages or only a part of one.
  let texto = '';
  return async () => {
    for (;;) {
      // The pattern needs the blank line that ends an event, so half a message waits for more
      // chunks. The ": aberto" line at the start has no "data: " and is cut off together with the
      // first message.
      const linha = /^data: (.*)\n\n/m.exec(texto);
      if (linha) {
        texto = texto.slice(linha.index + linha[0].length);
        return JSON.parse(linha[1] ?? '');
      }
      const parte = await leitor?.read();
      if (!parte || parte.done) return undefined;
      texto += parte.value;
    }
  };
}

const registro = (idUsuario: number, token: string) => ({
  idUsuario,
  token,
  plataforma: 'web',
  navegador: 'AppMobile',
  versaoNavegador: null,
});
const REGISTRAR = '/api/core.1/pushNotification/0/registrarToken';
const aviso = (url: string) => ({ data: { eventoDeNotificao: 'Autorizacao', url } });

test('messages reach the devices of their user, even if they were sent before one was listening', async () => {
  const servidor = await backendDeTeste();
  const [ana, bruno] = [await entrar(servidor, 'ana'), await entrar(servidor, 'bruno')];
  await ana.post(REGISTRAR, registro(7, 'Aparelho:1'));
  await bruno.post(REGISTRAR, registro(8, 'aparelho:2'));

  // Nobody listens to this device yet, so the message has to be kept until the stream opens.
  servidor.push(7, aviso('plano/143/autorizacao'));
  const proxima = await ouvir(servidor.endereco, 'Aparelho:1');
  servidor.push(8, aviso('plano/1'));
  servidor.push(7, { data: { mensagem: 'Olá, São Paulo' } });

  expect(await proxima()).toEqual({ messageId: expect.any(String), ...aviso('plano/143/autorizacao') });
  expect(await proxima()).toMatchObject({ data: { mensagem: 'Olá, São Paulo' } });
  // Closing the server has to end the open stream too, or the next read would wait for ever.
  await servidor.fechar();
  expect(await proxima()).toBeUndefined();
});

test('a device with a new user gets no messages for the former one', async () => {
  const servidor = await backendDeTeste();
  const [ana, bruno] = [await entrar(servidor, 'ana'), await entrar(servidor, 'bruno')];
  expect((await bruno.post(REGISTRAR, registro(7, 'x'))).status).toBe(403);
  await ana.post(REGISTRAR, registro(7, 'x'));
  await bruno.post(REGISTRAR, registro(8, 'x'));
  servidor.push(7, aviso('plano/1'));
  servidor.push(8, aviso('plano/2'));
  // The message for user 7 was sent first, so reading plano/2 first shows that the token no longer
  // belongs to that user.
  expect((await (await ouvir(servidor.endereco, 'x'))()).data.url).toBe('plano/2');
});
