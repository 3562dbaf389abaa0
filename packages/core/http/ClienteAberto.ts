import { doApp } from '#/base/Escopo';
import { juntar } from '#/base/juntar';
import { ajustes } from '#/platform/ajustes';
import { naBorda } from '#/platform/borda';
import type { ClienteHttp, Pedido } from './ClienteHttp';
import { enviarComProgresso } from './enviarComProgresso';
import { Resposta } from './Resposta';
import { ateSilenciar } from './silencio';

/** Letters or bytes that leave at once on any network. Only the older way to send tells how more is getting on. */
const SAI_DE_UMA_VEZ = 50_000;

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
  { method, headers, body, signal }: Pedido,
  aoMover: () => void,
): Promise<Resposta> {
  // Browsers would keep what they are sent, papers and bank accounts included, also after a logout.
  const resposta = await fetch(endereco, {
    method,
    headers,
    body: body ?? null,
    signal: signal ?? null,
    cache: 'no-store',
  });
  const bytes = await lerTudo(resposta, aoMover);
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
