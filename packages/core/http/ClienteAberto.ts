import { doApp } from '#/base/Escopo';
import { ajustes } from '#/platform/ajustes';
import { naBorda } from '#/platform/borda';
import type { ClienteHttp, Pedido } from './ClienteHttp';
import { enviarComProgresso } from './enviarComProgresso';
import { Resposta } from './Resposta';

/** Sends requests as they are: for what needs no login, and below the one that adds the session. */
export class ClienteAberto implements ClienteHttp {
  static readonly receita = doApp(() => new ClienteAberto(ajustes.enderecoDoBackend));

  constructor(readonly enderecoDoBackend: string) {}

  enviar(endereco: string, pedido: Pedido): Promise<Resposta> {
    const { method, headers, body = null, signal = null, aoProgredir } = pedido;
    return naBorda(async () => {
      if (aoProgredir) return enviarComProgresso(endereco, pedido, aoProgredir);
      // Browsers would keep what they are sent, papers and bank accounts included, also after a logout.
      const resposta = await fetch(endereco, { method, headers, body, signal, cache: 'no-store' });
      const bytes = new Uint8Array(await resposta.arrayBuffer());
      return new Resposta(resposta.status, resposta.headers, bytes, { metodo: method, endereco });
    });
  }
}
