import type { Resposta } from './Resposta';

export type Metodo = 'GET' | 'POST' | 'PATCH' | 'DELETE';

/** Told again and again while a body leaves: its part that is sent, 0 to 1. */
export type AoProgredir = (parte: number) => void;

export interface Pedido {
  readonly method: Metodo;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string | Uint8Array<ArrayBuffer> | undefined;
  readonly signal?: AbortSignal | undefined;
  /** Milliseconds without a byte sent or received after which it fails: one of `SILENCIO`. */
  readonly espera?: number | undefined;
  readonly aoProgredir?: AoProgredir | undefined;
  /** Log in anew first, for a body that is too large to be sent twice. */
  readonly comSessaoNova?: boolean | undefined;
}

/** Sends requests: `ClienteAberto` as they are, `ApiClient` in the name of who is logged in. */
export interface ClienteHttp {
  /** Scheme and host of the back-end, without a path. */
  readonly enderecoDoBackend: string;
  /** Gives the reply, whatever its status; fails when there is none. */
  enviar(endereco: string, pedido: Pedido): Promise<Resposta>;
}
