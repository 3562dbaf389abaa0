/*
 * Lets tests talk to a real back-end over HTTP. `backendDeTeste` starts one, and `entrar` logs in
 * through a new `Cliente` and keeps the token from the reply's header there, so that later
 * requests carry it.
 */
import { onTestFinished } from 'vitest';
import { type Backend, iniciarBackend, type OpcoesDoBackend } from '../servidor';

/** Starts a back-end for a test, and stops it afterwards. */
export async function backendDeTeste(opcoes?: OpcoesDoBackend): Promise<Backend> {
  const servidor = await iniciarBackend(opcoes);
  // Registers with the running test, so call this inside a test. The back-end is also stopped when
  // the test fails.
  onTestFinished(() => servidor.fechar());
  return servidor;
}

interface Resposta {
  readonly status: number;
  readonly headers: Headers;
  /** The body as it was sent: after `JSON.parse` one couldn't see how numbers were written. */
  readonly texto: string;
  // biome-ignore lint/suspicious/noExplicitAny: tests compare replies of every kind.
  readonly json: any;
}

/** Sends requests like the app. */
export class Cliente {
  constructor(
    readonly servidor: Backend,
    public token?: string,
  ) {}

  readonly get = (caminho: string) => this.enviar('GET', caminho);
  readonly post = (caminho: string, corpo?: unknown) => this.enviar('POST', caminho, corpo);
  readonly patch = (caminho: string, corpo: unknown) => this.enviar('PATCH', caminho, corpo);
  readonly delete = (caminho: string) => this.enviar('DELETE', caminho);

  /**
   * Headers given by the caller come last and win. A form gets no content type here, because
   * `fetch` must add the boundary itself.
   */
  async enviar(method: string, caminho: string, corpo?: unknown, headers = {}): Promise<Resposta> {
    const resposta = await fetch(this.servidor.endereco + caminho, {
      method,
      headers: {
        ...(corpo instanceof FormData ? {} : { 'content-type': 'application/json' }),
        ...(this.token === undefined ? {} : { SecurityToken: this.token }),
        ...headers,
      },
      body: corpo === undefined || corpo instanceof FormData ? (corpo ?? null) : JSON.stringify(corpo),
    });
    const texto = await resposta.text();
    return {
      status: resposta.status,
      headers: resposta.headers,
      texto,
      // Parsed only when read, so replies that aren't JSON can still be checked by status and
      // text.
      get json() {
        return texto === '' ? undefined : JSON.parse(texto);
      },
    };
  }
}

export async function entrar(servidor: Backend, usuario: string, senha = 'Senha1'): Promise<Cliente> {
  const cliente = new Cliente(servidor);
  const { headers } = await cliente.post('/api/core.1/acesso', { idLicenciado: 121, usuario, senha });
  // Without the header the token is an empty text, which is still sent.
  cliente.token = headers.get('securitytoken') ?? '';
  return cliente;
}
