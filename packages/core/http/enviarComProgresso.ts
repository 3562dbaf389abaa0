/*
 * Turns the events of one `XMLHttpRequest` into a promise of a `Resposta`. The body is prepared
 * first, then the handlers are set, and the request is sent last. Movement in either direction is
 * told to `aoMover`, while `aoProgredir` hears only of the upload. An HTTP error status still
 * gives an answer; a broken connection or an abort rejects.
 */
import { GeneralException } from '#/base/falhas';
import { comCorpo } from '#/platform/corpoDoEnvio';
import type { Pedido } from './ClienteHttp';
import { Resposta } from './Resposta';

/** Sends a request with `XMLHttpRequest`: `fetch` doesn't tell how much of a body was sent. */
export const enviarComProgresso = (
  endereco: string,
  pedido: Pedido,
  aoMover: () => void,
): Promise<Resposta> => comCorpo(pedido.body ?? '', (corpo) => enviar(endereco, pedido, corpo, aoMover));

const enviar = (
  endereco: string,
  { method, headers, signal, aoProgredir }: Pedido,
  corpo: XMLHttpRequestBodyInit,
  aoMover: () => void,
): Promise<Resposta> =>
  new Promise((pronto, falhar) => {
    const envio = new XMLHttpRequest();
    const interromper = () => envio.abort();
    envio.open(method, endereco);
    envio.responseType = 'arraybuffer';
    // Otherwise phones would send and store cookies.
    envio.withCredentials = false;
    // Headers can only be set between `open` and `send`; elsewhere this throws.
    for (const [nome, valor] of Object.entries(headers)) envio.setRequestHeader(nome, valor);

    envio.upload.addEventListener('progress', ({ loaded, total }) => {
      aoMover();
      // The total is 0 if the length isn't known. Otherwise 750,000 of 3,000,000 bytes give 0.25.
      if (total > 0) aoProgredir?.(loaded / total);
    });
    envio.onprogress = aoMover;
    envio.onload = () => {
      const bytes = new Uint8Array((envio.response as ArrayBuffer | null) ?? []);
      const pedido = { metodo: method, endereco };
      pronto(new Resposta(envio.status, lerHeaders(envio.getAllResponseHeaders()), bytes, pedido));
    };
    envio.onerror = () => falhar(new GeneralException('Sem resposta do servidor'));
    envio.onabort = () => falhar(new GeneralException('Envio interrompido'));
    // Runs after success, error and abort alike, so a signal that outlives the request doesn't
    // keep it.
    envio.onloadend = () => signal?.removeEventListener('abort', interromper);

    // A signal that is already aborted fires no further event, so the listener alone would miss
    // it.
    if (signal?.aborted) return falhar(new GeneralException('Envio interrompido'));
    signal?.addEventListener('abort', interromper);
    envio.send(corpo);
  });

/** Reads headers from a text with one in each line, such as "content-type: application/json". */
function lerHeaders(texto: string): Headers {
  const headers = new Headers();
  for (const linha of texto.trim().split(/[\r\n]+/)) {
    const [, nome, valor] = /^([^:]+):\s*(.*)$/.exec(linha) ?? [];
    // An empty value is kept, a line without a colon is skipped, and `append` joins repeated
    // names.
    if (nome !== undefined && valor !== undefined) headers.append(nome, valor);
  }
  return headers;
}
