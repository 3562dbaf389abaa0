import { emCadaEscopo, Nome } from '#/base/Escopo';
import { SemSessaoException } from '#/base/falhas';
import type { Sessao } from '#/models/sessao';
import { ClienteAberto } from './ClienteAberto';
import type { ClienteHttp, Pedido } from './ClienteHttp';
import type { Resposta } from './Resposta';

/** The session's owner, as far as requests need it. */
export interface DonoDaSessao {
  /** Fails when nobody is logged in. */
  obterSessaoObrigatoria(): Promise<Sessao>;
  /** A new login for a session that the back-end takes no more; one for all who ask at the same time. */
  reautenticar(vencida: Sessao): Promise<Sessao>;
  /** Whether the person of this session is still logged in. */
  continua(sessao: Sessao): Promise<boolean>;
}

export const donoDaSessao = new Nome<DonoDaSessao>('donoDaSessao');

/**
 * Sends requests in the name of who is logged in. When the session has expired, it waits for a new login
 * and repeats the request once. The token goes to the back-end's host and to no other. What was still to be sent
 * when a login ended is never sent in the next person's name.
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

  /** With the login that it belongs to. */
  fechar(): void {
    this.#fechado = true;
  }

  private async enviarEmNomeDe(sessao: Sessao, endereco: string, pedido: Pedido): Promise<Resposta> {
    const headers = { ...pedido.headers, SecurityToken: sessao.accessToken };
    const resposta = await this.aberto.enviar(endereco, { ...pedido, headers });
    // What comes after a logout must not end up among the next person's data.
    if (!(await this.dono.continua(sessao))) throw new SemSessaoException();
    return resposta;
  }

  private ehDoBackend(endereco: string): boolean {
    return new URL(endereco).origin === new URL(this.enderecoDoBackend).origin;
  }
}
