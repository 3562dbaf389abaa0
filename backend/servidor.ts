import { once } from 'node:events';
import type { Server } from 'node:http';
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
  /** Any free one when not given. */
  readonly porta?: number | undefined;
  /** The folder with the browser build. */
  readonly app?: string | undefined;
  /** Stops the clock here. The first records lie around the moment of the start. */
  readonly agora?: DataHora | undefined;
}

/** A running back-end, with the switches that tests use on it. */
export class Backend extends Interruptores {
  /** What it keeps, for tests that look at it or prepare it. */
  readonly dados: Dados;
  private readonly http: Server;
  private relogioParado: DataHora | undefined;

  constructor({ app, agora }: OpcoesDoBackend) {
    super();
    this.relogioParado = agora;
    this.dados = new Dados(() => this.now);
    const { fetch } = criarApp(this.dados, this, app);
    this.http = createAdaptorServer({ fetch, overrideGlobalObjects: false }) as Server;
  }

  /** Listens in the whole network, since phones use it too. */
  async ouvir(porta = 0): Promise<this> {
    this.http.listen(porta);
    await once(this.http, 'listening');
    return this;
  }

  async fechar(): Promise<void> {
    if (!this.http.listening) return;
    const fechado = once(this.http, 'close');
    this.http.close();
    this.http.closeAllConnections();
    await fechado;
  }

  get endereco(): string {
    return `http://localhost:${(this.http.address() as AddressInfo).port}`;
  }

  /** The clock behind deadlines and "today". Setting it stops it there. */
  get now(): DataHora {
    return this.relogioParado ?? DataHora.agora();
  }
  set now(agora: DataHora) {
    this.relogioParado = agora;
  }

  /** The crash reports that the browser build sent. */
  get relatorios(): readonly unknown[] {
    return this.dados.ler(relatorios);
  }

  /** Makes the tokens given so far invalid, of one user or of all; passwords and codes still log in. */
  expireTokens(idUsuario?: number): void {
    this.dados.ler(sessoes).expirar(idUsuario);
  }

  /** Delivers a message to the devices registered for the user. */
  push(idUsuario: number, mensagem: MensagemDePush): void {
    this.dados.ler(push).enviar(idUsuario, mensagem);
  }

  /** Messages sent while it isn't open wait for its next start. */
  temAppAberto(idUsuario: number): boolean {
    return this.dados.ler(push).temAppAberto(idUsuario);
  }

  override dropAfterStoring(rota: string, vezes?: number): void {
    super.dropAfterStoring(rota, vezes);
    this.http.closeIdleConnections();
  }
}

/** Starts a back-end of its own; several may run side by side. */
export const iniciarBackend = (opcoes: OpcoesDoBackend = {}): Promise<Backend> =>
  new Backend(opcoes).ouvir(opcoes.porta);
