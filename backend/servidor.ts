import { once } from 'node:events';
import type { Server, ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { DataHora } from '#/base/DataHora';
import { type MensagemDePush, push } from './dados/push';
import { relatorios } from './dados/relatorios';
import { sessoes } from './dados/sessoes';
import { criarApp } from './nucleo/criarApp';
import { Dados } from './nucleo/dados';
import { Interruptores } from './nucleo/interruptores';

export interface OpcoesDoBackend {
  /** The port; any free one when not given. */
  readonly porta?: number | undefined;
  /** Whether only this machine can connect. Otherwise the whole network can, such as phones. */
  readonly soAqui?: boolean | undefined;
  /** The folder of the browser build. */
  readonly app?: string | undefined;
  /** Stops the clock at this time. The dates of the first records count from it. */
  readonly agora?: DataHora | undefined;
}

/** A running back-end, with switches for tests. */
export class Backend extends Interruptores {
  /** The back-end's data, for tests that check or change them. */
  readonly dados: Dados;
  readonly #http: Server;
  readonly #respostas = new Set<ServerResponse>();
  #relogioParado: DataHora | undefined;

  constructor({ app, agora }: OpcoesDoBackend) {
    super();
    this.#relogioParado = agora;
    this.dados = new Dados(() => this.now);
    const { fetch } = criarApp(this.dados, this, app);
    this.#http = createAdaptorServer({ fetch, overrideGlobalObjects: false }) as Server;
    // If a reused connection breaks, browsers repeat the request by themselves, and the app wouldn't notice.
    this.#http.maxRequestsPerSocket = 1;
    this.#http.on('request', (_, resposta) => {
      this.#respostas.add(resposta);
      resposta.once('close', () => this.#respostas.delete(resposta));
    });
  }

  async ouvir({ porta = 0, soAqui }: OpcoesDoBackend): Promise<this> {
    this.#http.listen(porta, soAqui ? '127.0.0.1' : undefined);
    await once(this.#http, 'listening');
    return this;
  }

  async fechar(): Promise<void> {
    if (!this.#http.listening) return;
    const fechado = once(this.#http, 'close');
    this.#http.close();
    // End the streams that are still open: whoever reads them takes a mere cut for a failure.
    for (const resposta of this.#respostas) if (resposta.headersSent) resposta.end();
    this.#http.closeAllConnections();
    await fechado;
  }

  get endereco(): string {
    return `http://localhost:${(this.#http.address() as AddressInfo).port}`;
  }

  /** The back-end's clock. Setting it stops it at that time. */
  get now(): DataHora {
    return this.#relogioParado ?? DataHora.agora();
  }
  set now(agora: DataHora) {
    this.#relogioParado = agora;
  }

  /** The crash reports that the browser build has sent. */
  get relatorios(): readonly unknown[] {
    return this.dados.ler(relatorios);
  }

  /** Makes all present tokens invalid, of one user or of all. People can still log in with passwords and codes. */
  expireTokens(idUsuario?: number): void {
    this.dados.ler(sessoes).expirar(idUsuario);
  }

  /** Sends a push message to the user's devices. */
  push(idUsuario: number, mensagem: MensagemDePush): void {
    this.dados.ler(push).enviar(idUsuario, mensagem);
  }

  /** Whether the user has the app open. If not, messages are delivered at its next start. */
  temAppAberto(idUsuario: number): boolean {
    return this.dados.ler(push).temAppAberto(idUsuario);
  }
}

/** Starts a back-end. Several can run at the same time. */
export const iniciarBackend = (opcoes: OpcoesDoBackend = {}): Promise<Backend> =>
  new Backend(opcoes).ouvir(opcoes);
