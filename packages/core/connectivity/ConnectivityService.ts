import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { rede } from '#/platform/rede';
import type { Rede, TipoDeRede } from '#/platform/rede.tipos';

export type StatusConexao = 'Conectado' | 'Desconectado';

/**
 * Links that count as online. Behind a company's VPN a phone often reports nothing else. Whether the
 * back-end can be reached, only a request tells.
 */
const LIGADOS: ReadonlySet<TipoDeRede> = new Set(['movel', 'wifi', 'ethernet', 'vpn']);

/** Tells whether the device is online, now and whenever its link changes. One for the whole app. */
export class ConnectivityService {
  /** Tells every change, also from one good link to another. */
  readonly statusStream = new Emissor<StatusConexao>();
  readonly #parar: () => void;
  /** The last status known; none before somebody asks or the link changes. */
  currentStatus: StatusConexao | undefined;

  static readonly receita = doApp(() => new ConnectivityService(rede));

  constructor(private readonly rede: Rede) {
    this.#parar = rede.ouvir((tipo) => this.statusStream.emitir(this.guardar(tipo)));
  }

  async checkConnectivity(): Promise<StatusConexao> {
    return this.guardar(await this.rede.tipo());
  }

  async isConnected(): Promise<boolean> {
    return (await this.checkConnectivity()) === 'Conectado';
  }

  fechar(): void {
    this.#parar();
  }

  private guardar(tipo: TipoDeRede): StatusConexao {
    this.currentStatus = LIGADOS.has(tipo) ? 'Conectado' : 'Desconectado';
    return this.currentStatus;
  }
}
