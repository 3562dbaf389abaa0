import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { SemSessaoException } from '#/base/falhas';
import type { DonoDaSessao } from '#/core/http/ApiClient';
import { foiSilencio } from '#/core/http/silencio';
import { CadernoDeSaida } from '#/core/saida/CadernoDeSaida';
import { armazemLocal } from '#/core/store/Armazem';
import { DonoDosDadosStore, SessaoStore } from '#/core/store/caixas';
import { boxesWipedOnLogout } from '#/core/store/listasDeCaixas';
import type { StatusAutenticacao } from '#/models/enumeracoes';
import type { Sessao } from '#/models/sessao';
import { cookiesDaVisaoWeb } from '#/platform/cookiesDaVisaoWeb';
import { esvaziarTemporarios } from '#/platform/esvaziarTemporarios';
import {
  AutenticacaoDataSource,
  CredenciaisInvalidasException,
  type CredenciaisLogin,
} from './AutenticacaoDataSource';
import { gerarParPkce } from './gerarParPkce';

/** The session ends by itself, so that a person can also log in where another one's data is deleted. */
const CAIXAS_DA_PESSOA = boxesWipedOnLogout.filter((nome) => nome !== SessaoStore.boxName);

const mesmaPessoa = (a: Sessao, b: Sessao): boolean =>
  a.idUsuario === b.idUsuario && a.licenciado === b.licenciado;

/**
 * The one owner of the session. A session ends when its person logs out, or when the back-end refuses to
 * renew it; a broken connection ends nothing. What is stored is always a session that works, or none.
 */
export class AutenticacaoRepository implements DonoDaSessao {
  readonly #status = new Emissor<StatusAutenticacao>();
  /** One change of the stored session after the other, so that none is made on old ground. */
  readonly #fila = new Fila();
  #renovacao: Promise<Sessao> | undefined;
  #recusada = false;

  static readonly receita = doApp(
    (ler) =>
      new AutenticacaoRepository(ler(AutenticacaoDataSource), ler(SessaoStore), async (deQuemSaiu) => {
        try {
          await ler(armazemLocal).deleteBoxes(CAIXAS_DA_PESSOA);
        } finally {
          await ler(CadernoDeSaida)
            .apagarDe(deQuemSaiu)
            .finally(() => Promise.all([esvaziarTemporarios(), cookiesDaVisaoWeb.apagar()]));
        }
        await ler(DonoDosDadosStore).clear();
      }),
  );

  constructor(
    private readonly autenticacao: AutenticacaoDataSource,
    private readonly sessoes: SessaoStore,
    /**
     * Deletes all that people have on the device, except the session. What waits to be sent goes only with the
     * person who has logged out.
     */
    private readonly apagarDadosDoUsuario: (deQuemSaiu?: Sessao) => Promise<void>,
  ) {}

  /**
   * Tells what is stored, then every change, until the returned function is called. A stored session counts as logged
   * in until a request proves otherwise.
   */
  observarStatusAutenticacao(ouvinte: (status: StatusAutenticacao) => void): () => void {
    ouvinte('desconhecido');
    void this.#fila.naVez(async () => ouvinte((await this.obterSessao()) ? 'autenticado' : 'naoAutenticado'));
    return this.#status.ouvir(ouvinte);
  }

  /** Lets the app in: the last step of every login. */
  informarAutenticado(): void {
    this.#recusada = false;
    this.#status.emitir('autenticado');
  }

  /** Whether the last session ended by the back-end's will, not by its person's. */
  get sessaoRecusada(): boolean {
    return this.#recusada;
  }

  obterSessao(): Promise<Sessao | undefined> {
    return this.sessoes.fetch();
  }

  async obterSessaoObrigatoria(): Promise<Sessao> {
    const sessao = await this.obterSessao();
    if (!sessao) throw new SemSessaoException();
    return sessao;
  }

  /** Ask before you keep what was fetched for somebody: they may have logged out meanwhile. */
  async continua(sessao: Sessao): Promise<boolean> {
    const atual = await this.obterSessao();
    return atual !== undefined && mesmaPessoa(atual, sessao);
  }

  salvarSessao(sessao: Sessao): Promise<Sessao> {
    return this.#fila.naVez(async () => {
      await this.sessoes.put(sessao);
      return sessao;
    });
  }

  /** Changes the session as it is stored now, such as its password; does nothing when there is none. */
  alterarSessao(mudar: (atual: Sessao) => Sessao): Promise<void> {
    return this.#fila.naVez(async () => {
      const atual = await this.obterSessao();
      if (atual) await this.sessoes.put(mudar(atual));
    });
  }

  async loginPorSenha(credenciais: CredenciaisLogin): Promise<Sessao> {
    return this.salvarSessao(await this.autenticacao.loginPorSenha(credenciais));
  }

  /** Whether this is their password now. The back-end counts a wrong one as an attempt to log in. */
  async confereSenha(credenciais: Omit<CredenciaisLogin, 'nomeLicenciado'>): Promise<boolean> {
    try {
      await this.autenticacao.loginPorSenha({ ...credenciais, nomeLicenciado: '' });
      return true;
    } catch (erro) {
      if (erro instanceof CredenciaisInvalidasException) return false;
      throw erro;
    }
  }

  /** Logs in with a token that was given out elsewhere. Until that session works like any other, nothing is kept. */
  async loginPorToken(sessao: Sessao): Promise<Sessao> {
    const usuario = sessao.usuario ?? (await this.autenticacao.consultarLogin(sessao));
    return this.salvarSessao(await this.comCodigo(sessao.copyWith({ usuario })));
  }

  /**
   * Gives the stored session a code that logs in again without the password. When that fails, the session
   * stays as it was. It must know its login by then; all its fields are kept, the licensee's name included.
   */
  async atualizarSessaoParaPkce(sessao: Sessao): Promise<Sessao> {
    return this.substituir(sessao, await this.comCodigo(sessao));
  }

  /** Fails unless the back-end takes this token. */
  validarAcesso(token: string): Promise<void> {
    return this.autenticacao.validarAcesso(token);
  }

  async renovarSessao(): Promise<Sessao> {
    return this.reautenticar(await this.obterSessaoObrigatoria());
  }

  reautenticar(vencida: Sessao): Promise<Sessao> {
    this.#renovacao ??= this.renovar(vencida).finally(() => {
      this.#renovacao = undefined;
    });
    return this.#renovacao;
  }

  /** Takes back a session that the back-end refuses. The person's data stays. */
  descartarSessao(sessao: Sessao): Promise<void> {
    return this.#fila.naVez(async () => {
      if ((await this.obterSessao())?.accessToken !== sessao.accessToken) return;
      await this.sessoes.clear();
      this.#recusada = true;
      this.#status.emitir('naoAutenticado');
    });
  }

  /** Logs out, by choice: nothing of the person stays on the device. What can't be deleted makes it fail, at the end. */
  encerrarSessao(): Promise<void> {
    return this.#fila.naVez(async () => {
      const sessao = await this.obterSessao().catch(() => undefined);
      try {
        await this.sessoes.clear();
      } finally {
        await this.apagarDadosDoUsuario(sessao).finally(() => this.#status.emitir('naoAutenticado'));
      }
    });
  }

  /** For a person who logs in where another one's data still lies; they stay logged in. */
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
    // Somebody has been faster, and this request was still on its way with the old token.
    if (atual.accessToken !== vencida.accessToken) return atual;
    try {
      const nova = await this.entrarDeNovo(atual).catch((erro: unknown) => {
        // Everybody waits, and another connection may well get an answer.
        if (foiSilencio(erro)) return this.entrarDeNovo(atual);
        throw erro;
      });
      return await this.substituir(atual, nova);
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
    // With nothing to log in again, it is good for as long as its token.
    await this.autenticacao.validarAcesso(sessao.accessToken);
    return sessao;
  }

  /** A login that ends after its person has logged out, or in again, changes nothing. */
  private substituir(antiga: Sessao, nova: Sessao): Promise<Sessao> {
    return this.#fila.naVez(async () => {
      if ((await this.obterSessao())?.accessToken !== antiga.accessToken) throw new SemSessaoException();
      await this.sessoes.put(nova);
      return nova;
    });
  }
}
