import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { faltouEspaco, SemSessaoException } from '#/base/falhas';
import type { DonoDaSessao } from '#/core/http/ApiClient';
import { foiSilencio } from '#/core/http/silencio';
import { CadernoDeSaida } from '#/core/saida/CadernoDeSaida';
import { armazemLocal } from '#/core/store/Armazem';
import { DonoDosDadosStore, EstadoDoAppStore, SessaoStore } from '#/core/store/caixas';
import { boxesWipedOnLogout } from '#/core/store/listasDeCaixas';
import type { StatusAutenticacao } from '#/models/enumeracoes';
import type { Sessao } from '#/models/sessao';
import { cookiesDaVisaoWeb } from '#/platform/cookiesDaVisaoWeb';
import { esvaziarTemporarios } from '#/platform/esvaziarTemporarios';
import { imagens } from '#/platform/imagens';
import { push } from '#/platform/push';
import { retirarAvisos } from '#/platform/retirarAvisos';
import {
  AutenticacaoDataSource,
  CredenciaisInvalidasException,
  type CredenciaisLogin,
} from './AutenticacaoDataSource';
import { gerarParPkce } from './gerarParPkce';

/**
 * The boxes with a person's data. The session is deleted separately: somebody who logs in on another
 * person's device keeps theirs.
 */
const CAIXAS_DA_PESSOA = boxesWipedOnLogout.filter((nome) => nome !== SessaoStore.boxName);

const mesmaPessoa = (a: Sessao, b: Sessao): boolean =>
  a.idUsuario === b.idUsuario && a.licenciado === b.licenciado;

/**
 * The only class that changes the session. A session ends when the user logs out, or when the back-end refuses to renew
 * it, but not when the connection fails. The stored session always works.
 */
export class AutenticacaoRepository implements DonoDaSessao {
  readonly #status = new Emissor<StatusAutenticacao>();
  /** Changes of the stored session run one after the other, so that each starts from the result of the one before. */
  readonly #fila = new Fila();
  /** The present session if the device is too full to store it. */
  #semEspaco: Sessao | undefined;
  #renovacao: Promise<Sessao> | undefined;
  #recusada = false;

  static readonly receita = doApp(
    (ler) =>
      new AutenticacaoRepository(ler(AutenticacaoDataSource), ler(SessaoStore), async (deQuemSaiu) => {
        // Nobody else may read the messages to this person. Don't wait: giving up the address needs a connection.
        push.trocarToken().catch(() => undefined);
        retirarAvisos().catch(() => undefined);
        // Earlier versions said only in their encrypted state whose data these are. If it was lost with the key, nobody
        // is known here. What waits to be sent then goes with whoever logs in: nearly always the same person.
        const deAlguem =
          deQuemSaiu ?? (await ler(DonoDosDadosStore).fetch()) ?? (await ler(EstadoDoAppStore).fetch());
        try {
          await ler(armazemLocal).deleteBoxes(CAIXAS_DA_PESSOA);
        } finally {
          try {
            if (deAlguem) await ler(CadernoDeSaida).apagarDe(deQuemSaiu);
          } finally {
            await Promise.all([
              esvaziarTemporarios(),
              imagens.esquecerInterrompida(),
              cookiesDaVisaoWeb.apagar(),
            ]);
          }
        }
        await ler(DonoDosDadosStore).clear();
      }),
  );

  constructor(
    private readonly autenticacao: AutenticacaoDataSource,
    private readonly sessoes: SessaoStore,
    /**
     * Deletes all personal data on the device, except the session. It gets a session only if that person has logged
     * out: then it also deletes what they haven't sent yet.
     */
    private readonly apagarDadosDoUsuario: (deQuemSaiu?: Sessao) => Promise<void>,
  ) {}

  /**
   * Calls the listener with the stored status, and then with every change. If a session is stored, people count as
   * logged in until a request shows that they aren't.
   */
  observarStatusAutenticacao(ouvinte: (status: StatusAutenticacao) => void): () => void {
    ouvinte('desconhecido');
    void this.#fila.naVez(async () => ouvinte((await this.obterSessao()) ? 'autenticado' : 'naoAutenticado'));
    return this.#status.ouvir(ouvinte);
  }

  /** Opens the app to the user. Every login ends with this. */
  informarAutenticado(): void {
    this.#recusada = false;
    this.#status.emitir('autenticado');
  }

  /** Whether the back-end has ended the last session. Otherwise the user has logged out. */
  get sessaoRecusada(): boolean {
    return this.#recusada;
  }

  async obterSessao(): Promise<Sessao | undefined> {
    return this.#semEspaco ?? this.sessoes.fetch();
  }

  async obterSessaoObrigatoria(): Promise<Sessao> {
    const sessao = await this.obterSessao();
    if (!sessao) throw new SemSessaoException();
    return sessao;
  }

  /** Whether this session's person is still logged in. Check this before you store data that were fetched for them. */
  async continua(sessao: Sessao): Promise<boolean> {
    const atual = await this.obterSessao();
    return atual !== undefined && mesmaPessoa(atual, sessao);
  }

  salvarSessao(sessao: Sessao): Promise<Sessao> {
    return this.#fila.naVez(async () => {
      await this.guardar(sessao);
      return sessao;
    });
  }

  /** Changes the session, such as its password. Does nothing if there is none. */
  alterarSessao(mudar: (atual: Sessao) => Sessao): Promise<void> {
    return this.#fila.naVez(async () => {
      const atual = await this.obterSessao();
      if (atual) await this.trocar(mudar(atual));
    });
  }

  async loginPorSenha(credenciais: CredenciaisLogin): Promise<Sessao> {
    return this.salvarSessao(await this.autenticacao.loginPorSenha(credenciais));
  }

  /** Whether this is the user's present password. The back-end counts a wrong one as a failed login. */
  async confereSenha(credenciais: Omit<CredenciaisLogin, 'nomeLicenciado'>): Promise<boolean> {
    try {
      await this.autenticacao.loginPorSenha({ ...credenciais, nomeLicenciado: '' });
      return true;
    } catch (erro) {
      if (erro instanceof CredenciaisInvalidasException) return false;
      throw erro;
    }
  }

  /** Logs in with a token that came from elsewhere. The session is only stored once it can be renewed. */
  async loginPorToken(sessao: Sessao): Promise<Sessao> {
    const usuario = sessao.usuario ?? (await this.autenticacao.consultarLogin(sessao));
    return this.salvarSessao(await this.comCodigo(sessao.copyWith({ usuario })));
  }

  /**
   * Replaces the session's password by a code that logs in again. If this fails, the session stays as it was. The
   * session must know its login name before.
   */
  async atualizarSessaoParaPkce(sessao: Sessao): Promise<Sessao> {
    const { accessToken, codeChallenge, codeVerifier, authorizationCode } = await this.comCodigo(sessao);
    return this.completar(sessao, { accessToken, codeChallenge, codeVerifier, authorizationCode });
  }

  /** Fails if the back-end doesn't accept this token. */
  validarAcesso(token: string): Promise<void> {
    return this.autenticacao.validarAcesso(token);
  }

  async renovarSessao(): Promise<Sessao> {
    return this.reautenticar(await this.obterSessaoObrigatoria());
  }

  reautenticar(vencida: Sessao): Promise<Sessao> {
    if (this.#renovacao) return this.#renovacao;
    const renovacao = this.renovar(vencida).finally(() => {
      if (this.#renovacao === renovacao) this.#renovacao = undefined;
    });
    this.#renovacao = renovacao;
    return renovacao;
  }

  /** Deletes a session that the back-end has refused. The person's data stay. */
  descartarSessao(sessao: Sessao): Promise<void> {
    return this.#fila.naVez(async () => {
      if ((await this.obterSessao())?.accessToken !== sessao.accessToken) return;
      await this.apagar();
      this.#recusada = true;
      this.#status.emitir('naoAutenticado');
    });
  }

  /** Logs out, and deletes all data of the person. If some can't be deleted, it deletes the others and then fails. */
  encerrarSessao(): Promise<void> {
    return this.#fila.naVez(async () => {
      const sessao = await this.obterSessao().catch(() => undefined);
      try {
        await this.apagar();
      } finally {
        await this.apagarDadosDoUsuario(sessao).finally(() => this.#status.emitir('naoAutenticado'));
      }
    });
  }

  /** For somebody who logs in while another person's data are still on the device. They stay logged in. */
  apagarDadosDeOutraPessoa(): Promise<void> {
    return this.#fila.naVez(() => this.apagarDadosDoUsuario());
  }

  private async comCodigo(sessao: Sessao): Promise<Sessao> {
    const comPar = sessao.copyWith(gerarParPkce());
    const authorizationCode = await this.autenticacao.solicitarCodigoPkce(comPar);
    return this.autenticacao.trocarCodigoPkce(comPar.copyWith({ authorizationCode }));
  }

  private async renovar(vencida: Sessao): Promise<Sessao> {
    const atual = await this.obterSessaoObrigatoria();
    if (!mesmaPessoa(atual, vencida)) throw new SemSessaoException();
    // Another request has renewed the session already. This one still had the old token.
    if (atual.accessToken !== vencida.accessToken) return atual;
    try {
      const nova = await this.entrarDeNovo(atual).catch((erro: unknown) => {
        // No answer: try once more, since all requests wait for this one, and a new connection often works.
        if (foiSilencio(erro)) return this.entrarDeNovo(atual);
        throw erro;
      });
      return await this.completar(atual, { accessToken: nova.accessToken });
    } catch (erro) {
      if (erro instanceof CredenciaisInvalidasException) await this.descartarSessao(atual);
      throw erro;
    }
  }

  private async entrarDeNovo(sessao: Sessao): Promise<Sessao> {
    const { licenciado, usuario, senha, nomeCurtoLicenciado = '', authorizationCode } = sessao;
    if (authorizationCode) return this.autenticacao.trocarCodigoPkce(sessao);
    if (usuario && senha) {
      const credenciais = { idLicenciado: licenciado, usuario, senha, nomeLicenciado: nomeCurtoLicenciado };
      return this.autenticacao.loginPorSenha(credenciais);
    }
    // A session without code and password can't log in again, so it lasts as long as its token.
    await this.autenticacao.validarAcesso(sessao.accessToken);
    return sessao;
  }

  private async guardar(sessao: Sessao): Promise<void> {
    await this.sessoes.put(sessao);
    this.#semEspaco = undefined;
  }

  /**
   * Replaces the session. On a full device the new one lives in memory until the next change finds room. If the app is
   * killed before, the stored one logs in again.
   */
  private async trocar(nova: Sessao): Promise<void> {
    await this.guardar(nova).catch((erro: unknown) => {
      if (!faltouEspaco(erro)) throw erro;
      this.#semEspaco = nova;
    });
  }

  private apagar(): Promise<void> {
    this.#semEspaco = undefined;
    // Whoever logs in next must not wait for it.
    this.#renovacao = undefined;
    return this.sessoes.clear();
  }

  /**
   * Puts what the back-end has given into the session, and leaves what has changed there since, such as its password.
   * Fails if the person has logged out or in again meanwhile.
   */
  private completar({ accessToken }: Sessao, novidades: Partial<Sessao>): Promise<Sessao> {
    return this.#fila.naVez(async () => {
      const atual = await this.obterSessao();
      if (atual?.accessToken !== accessToken) throw new SemSessaoException();
      const nova = atual.copyWith(novidades);
      await this.trocar(nova);
      return nova;
    });
  }
}
