import { doApp } from '#/base/Escopo';
import { GeneralException } from '#/base/falhas';
import { juntar } from '#/base/juntar';
import { ajustes } from '#/platform/ajustes';
import { naBorda } from '#/platform/borda';
import { rede } from '#/platform/rede';
import type { ClienteHttp, Pedido } from './ClienteHttp';
import { enviarComProgresso } from './enviarComProgresso';
import { Resposta } from './Resposta';
import { ateSilenciar } from './silencio';

/**
 * Larger bodies are sent with `XMLHttpRequest`: only that tells how much has been sent, and so
 * whether the upload still moves.
 */
const SAI_DE_UMA_VEZ = 50_000;

/** How many redirects are followed, the same as in browsers. */
const MAXIMO_DE_DESVIOS = 20;

/** Sends requests unchanged: those that need no login, and those to which `ApiClient` has added the session. */
export class ClienteAberto implements ClienteHttp {
  static readonly receita = doApp(() => new ClienteAberto(ajustes.enderecoDoBackend));

  constructor(readonly enderecoDoBackend: string) {}

  enviar(endereco: string, pedido: Pedido): Promise<Resposta> {
    const { body = '', aoProgredir } = pedido;
    const enviar = aoProgredir || body.length > SAI_DE_UMA_VEZ ? enviarComProgresso : buscar;
    return naBorda(() =>
      ateSilenciar(pedido, (signal, aoMover) => enviar(endereco, { ...pedido, signal }, aoMover)),
    );
  }
}

async function buscar(
  endereco: string,
  pedido: Pedido,
  aoMover: () => void,
  desvios = MAXIMO_DE_DESVIOS,
): Promise<Resposta> {
  const { method, headers, body, signal } = pedido;
  const { SecurityToken: token, ...semToken } = headers;
  const resposta = await fetch(endereco, {
    method,
    headers,
    body: body ?? null,
    signal: signal ?? null,
    // Follow redirects of requests with a token here in the app: by itself, `fetch` would take the token along to any
    // host. Browsers don't tell the address, so such a request ends with the redirect.
    redirect: token ? 'manual' : 'follow',
    // Otherwise browsers would store the answers, with documents and bank accounts, even after a logout.
    cache: 'no-store',
    // Otherwise they would also store the cookie by which web pages recognise the user.
    credentials: 'omit',
  });
  const bytes = await lerTudo(resposta, aoMover);
  if (rede.entregaMetades && faltam(bytes, resposta)) throw new GeneralException('Resposta pela metade');
  const desvio = resposta.status >= 300 && resposta.status < 400 && resposta.headers.get('location');
  if (desvio && method === 'GET' && desvios > 0) {
    const destino = new URL(desvio, endereco);
    const emCasa = destino.origin === new URL(endereco).origin;
    const seguinte = { ...pedido, headers: emCasa ? headers : semToken };
    return buscar(destino.href, seguinte, aoMover, desvios - 1);
  }
  return new Resposta(resposta.status, resposta.headers, bytes, { metodo: method, endereco });
}

async function lerTudo({ body }: Response, aoMover: () => void): Promise<Uint8Array> {
  const leitor = body?.getReader();
  const partes: Uint8Array[] = [];
  for (;;) {
    aoMover();
    const parte = await leitor?.read();
    if (!parte?.value) return juntar(partes);
    partes.push(parte.value);
  }
}

/**
 * Whether a part of the answer is missing. For a compressed answer, the length in the header says nothing about that.
 */
const faltam = ({ length }: Uint8Array, { headers }: Response): boolean =>
  !headers.has('content-encoding') && length < Number(headers.get('content-length'));
