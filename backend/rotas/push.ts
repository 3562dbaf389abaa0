/*
 * Ties devices to users and streams their messages to browsers as server-sent events. Both routes
 * use the same push service from the backend's data: one registers a token there, the other
 * listens to it for as long as the stream is open.
 */
import { push as servico } from '../dados/push';
import { semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

export const push: Recurso = ({ rotas, abertas, dados }) => {
  rotas.post('/api/core.1/pushNotification/0/registrarToken', (r) => {
    const { idUsuario, token } = r.corpo({ idUsuario: 'i', token: 't', plataforma: 't' });
    if (idUsuario !== r.usuario.id) throw semPermissao();
    dados.ler(servico).registrar(token, idUsuario);
  });

  // The stream of messages for browsers. Phones have their own push service.
  abertas.get('/push/:token', (r) => {
    // Does nothing until start has replaced it, so cancel can call it at any time.
    let parar = () => {};
    const fluxo = new ReadableStream<Uint8Array>({
      start(saida) {
        const enviar = (texto: string) => saida.enqueue(new TextEncoder().encode(`${texto}\n\n`));
        enviar(': aberto');
        parar = dados.ler(servico).ouvir(r.param('token'), (mensagem) => {
          // JSON.stringify escapes line breaks, so a message can't be split into two events.
          enviar(`data: ${JSON.stringify(mensagem)}`);
        });
      },
      cancel: () => parar(),
    });
    return r.c.body(fluxo, 200, {
      'content-type': 'text/event-stream; charset=utf-8',
      'cache-control': 'no-store',
    });
  });
};
