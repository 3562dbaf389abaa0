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

/** Letters or bytes that leave at once on any network. Only the older way to send tells how more is getting on. */
const SAI_DE_UMA_VEZ = 50_000;

/** As many as browsers follow. */
const MAXIMO_DE_DESVIOS = 20;

/** Sends requests as they are: for what needs no login, and below the one that adds the session. */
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
    // Whoever follows takes the token along, to any host. Browsers don't tell where it would lead: it ends there.
    redirect: token ? 'manual' : 'follow',
    // Browsers would keep what they are sent, papers and bank accounts included, also after a logout.
    cache: 'no-store',
    // So would they the cookie by which web pages know their visitor.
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

/** The length of a compressed reply says nothing of what it holds. */
const faltam = ({ length }: Uint8Array, { headers }: Response): boolean =>
  !headers.has('content-encoding') && length < Number(headers.get('content-length'));
