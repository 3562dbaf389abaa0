import { emCadaEscopo, Nome } from '#/base/Escopo';
import { SemSessaoException } from '#/base/falhas';
import type { Sessao } from '#/models/sessao';
import { ClienteAberto } from './ClienteAberto';
import type { ClienteHttp, Pedido } from './ClienteHttp';
import type { Resposta } from './Resposta';

/** What requests need of the owner of the session. */
export interface DonoDaSessao {
  /** The present session. Fails if nobody is logged in. */
  obterSessaoObrigatoria(): Promise<Sessao>;
  /** Renews a session that the back-end doesn't accept any more. Simultaneous calls share one login. */
  reautenticar(vencida: Sessao): Promise<Sessao>;
  /** Whether the user of this session is still logged in. */
  continua(sessao: Sessao): Promise<boolean>;
}

export const donoDaSessao = new Nome<DonoDaSessao>('donoDaSessao');

/**
 * Sends requests in the name of the logged-in user. If the session has expired, it renews it and repeats the request
 * once. Only the back-end's own host gets the token. After a logout, requests of the old login fail: they must not be
 * sent in the next user's name.
 */
export class ApiClient implements ClienteHttp {
  static readonly receita = emCadaEscopo((ler) => new ApiClient(ler(ClienteAberto), ler(donoDaSessao)));

  #fechado = false;

  constructor(
    private readonly aberto: ClienteHttp,
    private readonly dono: DonoDaSessao,
  ) {}

  get enderecoDoBackend(): string {
    return this.aberto.enderecoDoBackend;
  }

  async enviar(endereco: string, pedido: Pedido): Promise<Resposta> {
    if (!this.ehDoBackend(endereco)) return this.aberto.enviar(endereco, pedido);
    if (this.#fechado) throw new SemSessaoException();
    const sessao = await this.dono.obterSessaoObrigatoria();
    if (pedido.comSessaoNova) {
      return this.enviarEmNomeDe(await this.dono.reautenticar(sessao), endereco, pedido);
    }
    const resposta = await this.enviarEmNomeDe(sessao, endereco, pedido);
    if (resposta.status !== 401) return resposta;
    let nova: Sessao;
    try {
      nova = await this.dono.reautenticar(sessao);
    } catch {
      return resposta;
    }
    return this.enviarEmNomeDe(nova, endereco, pedido);
  }

  /** Called when the login ends. */
  fechar(): void {
    this.#fechado = true;
  }

  private async enviarEmNomeDe(sessao: Sessao, endereco: string, pedido: Pedido): Promise<Resposta> {
    const headers = { ...pedido.headers, SecurityToken: sessao.accessToken };
    const resposta = await this.aberto.enviar(endereco, { ...pedido, headers });
    // After a logout, an answer must not be stored among the next user's data.
    if (!(await this.dono.continua(sessao))) throw new SemSessaoException();
    return resposta;
  }

  private ehDoBackend(endereco: string): boolean {
    return new URL(endereco).origin === new URL(this.enderecoDoBackend).origin;
  }
}
