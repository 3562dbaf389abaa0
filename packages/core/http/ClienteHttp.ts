import type { Resposta } from './Resposta';

export type Metodo = 'GET' | 'POST' | 'PATCH' | 'DELETE';

/** Called repeatedly during an upload, with the part that was sent, from 0 to 1. */
export type AoProgredir = (parte: number) => void;

export interface Pedido {
  readonly method: Metodo;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string | Uint8Array<ArrayBuffer> | undefined;
  readonly signal?: AbortSignal | undefined;
  /** The request fails after so many milliseconds in which nothing was sent or received: one of `SILENCIO`. */
  readonly espera?: number | undefined;
  readonly aoProgredir?: AoProgredir | undefined;
  /** Renews the session first. Use it for bodies that are too large to be sent twice. */
  readonly comSessaoNova?: boolean | undefined;
}

/** Sends requests: `ClienteAberto` sends them unchanged, `ApiClient` in the name of the logged-in user. */
export interface ClienteHttp {
  /** Scheme and host of the back-end, without a path. */
  readonly enderecoDoBackend: string;
  /** Gives the answer, whatever its status. Fails only without an answer. */
  enviar(endereco: string, pedido: Pedido): Promise<Resposta>;
}
