import { base64 } from '@scure/base';
import { Bloc, descartavel, type Execucao, reiniciavel, sequencial } from '#/base/Bloc';
import { faltouEspaco, foiRecusado, GeneralException, origemDaFalha } from '#/base/falhas';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { DeepLinkService } from '#/core/links/DeepLinkService';
import { CredenciaisInvalidasException } from '#/features/autenticacao/dados/AutenticacaoDataSource';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import type { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import type { SingleSignOnRepository } from '#/features/autenticacao/dados/SingleSignOnRepository';
import { type Licenciado, parametroLicenciadoAtivo, type SingleSignOn } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import type { ArmazenamentoSeguro } from '#/platform/armazenamentoSeguro.tipos';

interface Credenciais {
  readonly licenciado: Licenciado | undefined;
  readonly usuario: string;
  readonly senha: string;
}

const CAMPOS: Campos<Credenciais> = {
  licenciado: {
    rotulo: 'licenciado',
    regra: (licenciado) => (licenciado ? undefined : 'necessidade_selecionar_licenciado'),
  },
  usuario: { rotulo: 'usuario', tipo: 'usuario', regra: preenchido },
  senha: { rotulo: 'senha', tipo: 'senhaAtual', regra: preenchido },
};

/** The ways to log in. */
type Login = 'LoginPorSenha' | 'LoginPorQrCode' | 'LoginPorSingleSignOn';

export interface LoginState {
  readonly caso:
    | 'LoginInicial'
    | 'CarregarLicenciadoEmProgresso'
    | 'LicenciadoCarregado'
    | 'FalhaCarregarLicenciado'
    | 'SelecionarLicenciadoEmProgresso'
    | 'LicenciadoSelecionado'
    | 'FalhaSelecionarLicenciado'
    | 'SincronizarSingleSignOnEmProgresso'
    | 'SingleSignOnSincronizado'
    | 'FalhaSincronizarSingleSignOn'
    | 'CredenciaisAlteradas'
    | 'IniciarSingleSignOnEmProgresso'
    | 'SingleSignOnIniciado'
    | 'FalhaIniciarSingleSignOn'
    | `${Login}EmProgresso`
    | `${Login}Sucesso`
    | `${Login}Falha`;
  /** The licensee that the app serves, if it could be loaded. */
  readonly licenciado?: Licenciado | undefined;
  /** The licensees from which people can choose. */
  readonly licenciados: readonly Licenciado[];
  readonly provedoresSso: readonly SingleSignOn[];
  /** In the case `SingleSignOnIniciado`: the page to open in the browser. */
  readonly enderecoSso?: string;
  /** Why people are on the login screen although they haven't logged out. It is shown until they try to log in. */
  readonly motivo?: ChaveDeTraducao | undefined;
  /** The message on the latest failure. */
  readonly mensagem?: ChaveDeTraducao | undefined;
}

type LoginEvent =
  | {
      readonly caso:
        | 'IniciarLoginEvent'
        | 'CarregarLicenciadoEvent'
        | 'SincronizarSingleSignOnEvent'
        | 'SelecionarLicenciadoEvent'
        | 'AlterarCredenciaisEvent'
        | 'LoginPorSenhaEvent';
    }
  | { readonly caso: 'IniciarSingleSignOnEvent'; readonly idSso: number }
  | {
      readonly caso: 'LoginPorSingleSignOnEvent';
      readonly parametros: Readonly<Record<string, string>>;
    }
  | { readonly caso: 'LoginPorQrCodeEvent'; readonly codigo: string };

type EventoDo<T extends LoginEvent['caso']> = Extract<LoginEvent, { readonly caso: T }>;

interface Colaboradores {
  readonly autenticacao: AutenticacaoRepository;
  readonly licenciados: LicenciadoRepository;
  readonly singleSignOn: SingleSignOnRepository;
  readonly conexao: ConnectivityService;
  readonly links: DeepLinkService;
  readonly segredos: ArmazenamentoSeguro;
  readonly enderecoDoBackend: string;
}

/** The path of the link with which the login page in the browser leads back to the app. */
const RETORNO_DO_SSO = '/login/sso/';
const FIM_DO_ENDERECO_SSO = '&usaSSo=true&redirect=appquelvar://app/login/sso&tipoRelayState=1';
/**
 * The key of the time at which a login in the browser has begun. It is stored until people are logged in or refused.
 */
const SSO_INICIADO = 'sso_iniciado';
/** Milliseconds for a login in the browser. After that, people have to begin anew. */
const VALIDADE_DO_SSO = 15 * 60_000;

const USUARIO_BLOQUEADO = 'Usuário bloqueado por excesso de tentativas de login inválido.';
const SESSAO_EXPIRADA = 'Sessão expirada.';

/** Logs people in: by password, by a QR code, or through an external service of their company. */
export class LoginBloc extends Bloc<LoginEvent, LoginState> {
  readonly formulario = new Formulario(CAMPOS, { licenciado: undefined, usuario: '', senha: '' });

  constructor(private readonly com: Colaboradores) {
    super({
      caso: 'LoginInicial',
      licenciados: [],
      provedoresSso: [],
      motivo: com.autenticacao.sessaoRecusada ? 'sessao_encerrada' : undefined,
    });
    this.tratar({
      IniciarLoginEvent: this.iniciar,
      CarregarLicenciadoEvent: [this.carregarLicenciado, descartavel],
      SelecionarLicenciadoEvent: [this.selecionarLicenciado, reiniciavel],
      SincronizarSingleSignOnEvent: [this.sincronizarSingleSignOn, sequencial],
      AlterarCredenciaisEvent: this.alterarCredenciais,
      LoginPorSenhaEvent: [this.loginPorSenha, descartavel],
      IniciarSingleSignOnEvent: [this.iniciarSingleSignOn, descartavel],
      LoginPorSingleSignOnEvent: [this.loginPorSingleSignOn, descartavel],
      LoginPorQrCodeEvent: [this.loginPorQrCode, descartavel],
    });
    this.formulario.ouvir((agora, antes) => {
      if (agora.licenciado !== antes.licenciado) this.enviar({ caso: 'SelecionarLicenciadoEvent' });
      else if (agora !== antes) this.enviar({ caso: 'AlterarCredenciaisEvent' });
    });
  }

  private iniciar(): void {
    const { conexao, links } = this.com;
    this.enviar({ caso: 'CarregarLicenciadoEvent' });
    this.aoFechar(
      conexao.statusStream.ouvir((status) => {
        if (status !== 'Conectado') return;
        if (this.state.mensagem === 'falha_autenticacao_por_esta_offline') {
          this.enviar({ caso: 'AlterarCredenciaisEvent' });
        }
        this.enviar({
          caso: this.formulario.valores.licenciado
            ? 'SincronizarSingleSignOnEvent'
            : 'CarregarLicenciadoEvent',
        });
      }),
    );
    this.aoFechar(
      links.escutarLink(RETORNO_DO_SSO, (parametros) =>
        this.enviar({ caso: 'LoginPorSingleSignOnEvent', parametros }),
      ),
    );
  }

  private async carregarLicenciado(_: unknown, { emitir, relatar }: Execucao<LoginState>): Promise<void> {
    if (!this.emCurso('LoginPorSenhaEvent', 'LoginPorQrCodeEvent', 'LoginPorSingleSignOnEvent')) {
      emitir({ ...this.state, caso: 'CarregarLicenciadoEmProgresso', mensagem: undefined });
    }
    try {
      const licenciados = await this.lerLicenciados(relatar);
      const licenciado = licenciados.find(({ id }) => id === this.com.licenciados.idLicenciado);
      emitir(this.aoLado('LicenciadoCarregado', { licenciado, licenciados }));
      if (licenciado) this.formulario.alterar('licenciado', licenciado);
    } catch (erro) {
      emitir(this.aoLado('FalhaCarregarLicenciado'));
      relatar(erro);
    }
  }

  /** The licensee that the app serves. If it can't be loaded, all those from which people can choose. */
  private async lerLicenciados(relatar: (erro: unknown) => void): Promise<readonly Licenciado[]> {
    const { conexao, licenciados } = this.com;
    if (await conexao.isConnected()) {
      try {
        return [await licenciados.consultarLicenciadoDoServidor()];
      } catch (erro) {
        relatar(erro);
        const guardado = await licenciados.consultarLicenciadoDoStorage(licenciados.idLicenciado);
        // If the back-end didn't answer, it won't send a better list either.
        if (guardado && !foiRecusado(erro)) return [guardado];
        await licenciados.sincronizarLicenciados().catch(relatar);
      }
    }
    const guardados = await licenciados.consultarLicenciadosDoStorage();
    if (guardados.length === 0) throw new GeneralException('Nenhum licenciado guardado');
    const doApp = guardados.filter(({ id }) => id === licenciados.idLicenciado);
    return doApp.length > 0 ? doApp : guardados;
  }

  /** Shows how the licensee's people can log in: first as it is stored, then as the back-end says. */
  private async selecionarLicenciado(_: unknown, { emitir, relatar }: Execucao<LoginState>): Promise<void> {
    if (!this.formulario.valores.licenciado) {
      return emitir(this.aoLado('LicenciadoSelecionado', { provedoresSso: [] }));
    }
    emitir(this.aoLado('SelecionarLicenciadoEmProgresso'));
    try {
      const provedoresSso = await this.provedoresDoLicenciado();
      emitir(this.aoLado('LicenciadoSelecionado', { provedoresSso }));
      if (await this.com.conexao.isConnected()) return this.enviar({ caso: 'SincronizarSingleSignOnEvent' });
      emitir(this.aoLado('FalhaSelecionarLicenciado', { mensagem: 'falha_sso_por_estar_offline' }));
    } catch (erro) {
      emitir(
        this.aoLado('FalhaSelecionarLicenciado', { provedoresSso: [], mensagem: 'falha_inesperada_sso' }),
      );
      relatar(erro);
    }
  }

  private async sincronizarSingleSignOn(
    _: unknown,
    { emitir, relatar }: Execucao<LoginState>,
  ): Promise<void> {
    const { licenciado } = this.formulario.valores;
    if (!licenciado) return;
    emitir(this.aoLado('SincronizarSingleSignOnEmProgresso'));
    try {
      await this.com.singleSignOn.sincronizarSingleSignOn(licenciado.id);
      const provedoresSso = await this.provedoresDoLicenciado();
      emitir(this.aoLado('SingleSignOnSincronizado', { provedoresSso }));
    } catch (erro) {
      // Stored services still work, and need no message. Without any, say so: some people have no password.
      const mensagem = this.state.provedoresSso.length > 0 ? undefined : 'falha_inesperada_sso';
      emitir(this.aoLado('FalhaSincronizarSingleSignOn', { mensagem }));
      relatar(erro);
    }
  }

  private async provedoresDoLicenciado(): Promise<readonly SingleSignOn[]> {
    const { licenciado } = this.formulario.valores;
    if (!licenciado || !parametroLicenciadoAtivo(licenciado, 'UsaSAML2')) return [];
    return this.com.singleSignOn.consultarSingleSignOnDoStorage(licenciado.id);
  }

  /** Removes the message on a failed login as soon as people type again. */
  private alterarCredenciais(_: unknown, { emitir }: Execucao<LoginState>): void {
    if (this.state.mensagem) emitir({ ...this.state, caso: 'CredenciaisAlteradas', mensagem: undefined });
  }

  private loginPorSenha(_: unknown, execucao: Execucao<LoginState>): Promise<void> {
    const { autenticacao } = this.com;
    const { licenciado, usuario, senha } = this.formulario.valores;
    return this.entrar('LoginPorSenha', execucao, falhaDaSenha, async () => {
      const sessao = await autenticacao.loginPorSenha({
        idLicenciado: licenciado?.id ?? 0,
        nomeLicenciado: licenciado?.nomeCurto ?? '',
        // Keyboards add a space after a completed word.
        usuario: usuario.trim(),
        senha,
      });
      // If this fails, the session stays logged in with its password.
      await autenticacao.atualizarSessaoParaPkce(sessao).catch(execucao.relatar);
    });
  }

  private async iniciarSingleSignOn(
    { idSso }: EventoDo<'IniciarSingleSignOnEvent'>,
    { emitir, relatar }: Execucao<LoginState>,
  ): Promise<void> {
    const { conexao, enderecoDoBackend, segredos } = this.com;
    const falhar = (mensagem: ChaveDeTraducao) =>
      emitir({ ...this.state, caso: 'FalhaIniciarSingleSignOn', mensagem });
    emitir({ ...this.state, caso: 'IniciarSingleSignOnEmProgresso', mensagem: undefined });
    try {
      if (!(await conexao.isConnected())) return falhar('falha_autenticacao_por_esta_offline');
      await segredos.gravar(SSO_INICIADO, String(Date.now()));
      const pedido = `idLicenciado=${this.formulario.valores.licenciado?.id ?? 0}&idSso=${idSso}`;
      const enderecoSso = `${enderecoDoBackend}/login/#!/?${pedido}${FIM_DO_ENDERECO_SSO}`;
      emitir({ ...this.state, caso: 'SingleSignOnIniciado', enderecoSso });
    } catch (erro) {
      falhar(faltaDeEspaco(erro) ?? 'falha_inesperada');
      relatar(erro);
    }
  }

  /**
   * Handles the link with which the browser leads back. Any page could open such a link with somebody else's token, so
   * it only counts if this app has begun a login.
   */
  private async loginPorSingleSignOn(
    { parametros }: EventoDo<'LoginPorSingleSignOnEvent'>,
    execucao: Execucao<LoginState>,
  ): Promise<void> {
    const { autenticacao, segredos } = this.com;
    const iniciado = await segredos.ler(SSO_INICIADO);
    if (iniciado === undefined) return;
    // It is negative if people have put a fast clock right.
    const passados = Date.now() - Number(iniciado);
    if (!(Math.abs(passados) < VALIDADE_DO_SSO)) {
      return execucao.emitir({ ...this.state, caso: 'LoginPorSingleSignOnFalha', mensagem: 'sso_expirou' });
    }
    await this.entrar(
      'LoginPorSingleSignOn',
      execucao,
      () => undefined,
      async () => {
        const { token = '', idUsuario = '', idLicenciado = '' } = parametros;
        if (!token || ![idUsuario, idLicenciado].every(ehNumero)) {
          throw new GeneralException('O retorno do SSO está incompleto');
        }
        // A "+" in an address is read as a space.
        const accessToken = token.replaceAll(' ', '+');
        const dados = { accessToken, idUsuario: Number(idUsuario), licenciado: Number(idLicenciado) };
        try {
          await autenticacao.validarAcesso(accessToken);
          await this.abrirSessao(new Sessao(dados));
        } catch (erro) {
          if (foiRecusado(erro)) await segredos.apagar(SSO_INICIADO);
          throw erro;
        }
      },
    );
  }

  private loginPorQrCode(
    { codigo }: EventoDo<'LoginPorQrCodeEvent'>,
    execucao: Execucao<LoginState>,
  ): Promise<void> {
    return this.entrar('LoginPorQrCode', execucao, chaveFalhaQrCode, async () => {
      // The code comes from an address, where "=" may be written "%3D".
      const texto = new TextDecoder().decode(base64.decode(decodeURIComponent(codigo)));
      const [usuario = '', licenciado = '', accessToken = ''] = texto.split(':');
      if (!usuario || !ehNumero(licenciado) || !accessToken) {
        throw new GeneralException('O QR code não é de login');
      }
      const sessao = new Sessao({ accessToken, licenciado: Number(licenciado), usuario });
      await this.abrirSessao(sessao);
    });
  }

  /** The steps that all logins share. `explicar` gives the message for a refusal; all other failures are reported. */
  private async entrar(
    login: Login,
    { emitir, relatar }: Execucao<LoginState>,
    explicar: (erro: unknown) => ChaveDeTraducao | undefined,
    entrar: () => Promise<void>,
  ): Promise<void> {
    const falhar = (mensagem: ChaveDeTraducao) => emitir({ ...this.state, caso: `${login}Falha`, mensagem });
    emitir({ ...this.state, caso: `${login}EmProgresso`, motivo: undefined, mensagem: undefined });
    try {
      if (!(await this.com.conexao.isConnected())) return falhar('falha_autenticacao_por_esta_offline');
      await entrar();
      await this.com.segredos.apagar(SSO_INICIADO).catch(relatar);
      emitir({ ...this.state, caso: `${login}Sucesso` });
      this.com.autenticacao.informarAutenticado();
    } catch (erro) {
      const recusa = explicar(erro) ?? faltaDeEspaco(erro);
      falhar(recusa ?? 'falha_inesperada');
      if (!recusa) relatar(erro);
    }
  }

  private async abrirSessao(sessao: Sessao): Promise<void> {
    const nomeCurtoLicenciado = await this.nomeDoLicenciado(sessao);
    await this.com.autenticacao.loginPorToken(sessao.copyWith({ nomeCurtoLicenciado }));
  }

  private async nomeDoLicenciado(sessao: Sessao): Promise<string> {
    const { licenciados } = this.com;
    const conhecido =
      this.state.licenciados.find(({ id }) => id === sessao.licenciado) ??
      (await licenciados.consultarLicenciadoDoStorage(sessao.licenciado));
    const { nomeCurto } =
      conhecido ?? (await licenciados.consultarLicenciadoAutenticado(sessao.licenciado, sessao));
    return nomeCurto;
  }

  /**
   * The next state for what happens beside a login, such as loading the licensee. During or after a login, it keeps
   * that login's case and message.
   */
  private aoLado(
    caso: LoginState['caso'],
    { mensagem, ...mudancas }: Partial<Omit<LoginState, 'caso'>> = {},
  ): LoginState {
    const state = { ...this.state, ...mudancas };
    return state.caso.startsWith('LoginPor') ? state : { ...state, caso, mensagem };
  }
}

const ehNumero = (texto: string): boolean => /^\d+$/.test(texto);

function falhaDaSenha(erro: unknown): ChaveDeTraducao | undefined {
  if (!(erro instanceof CredenciaisInvalidasException)) return undefined;
  return erro.message === USUARIO_BLOQUEADO
    ? 'falha_autenticacao_usuario_bloqueado_por_tentativas'
    : 'falha_autenticacao_por_credenciais_invalidas';
}

/** The message for a device without room to store the session: nobody can be logged in then. */
const faltaDeEspaco = (erro: unknown): ChaveDeTraducao | undefined =>
  faltouEspaco(erro) ? 'aparelho_sem_espaco' : undefined;

function chaveFalhaQrCode(erro: unknown): ChaveDeTraducao | undefined {
  const origem = origemDaFalha(erro);
  return origem instanceof Error && origem.message === SESSAO_EXPIRADA ? 'qr_code_expirou' : undefined;
}
