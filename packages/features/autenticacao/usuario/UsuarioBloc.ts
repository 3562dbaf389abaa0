import { Bloc, descartavel, type Execucao, reiniciavel, sequencial } from '#/base/Bloc';
import type { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { foiRecusado, SemSessaoException } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { AcessosDataSource } from '#/features/autenticacao/dados/AcessosDataSource';
import { AutenticacaoDataSource } from '#/features/autenticacao/dados/AutenticacaoDataSource';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { EstadoDoAppRepository } from '#/features/autenticacao/dados/EstadoDoAppRepository';
import { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { AutenticacaoBloc, type AutenticacaoState } from '#/features/autenticacao/sessao/AutenticacaoBloc';
import type { EstadoDoApp } from '#/models/app';
import type { AppStatus, StatusAutenticacao } from '#/models/enumeracoes';
import type { Licenciado } from '#/models/licenciado';
import type { Sessao } from '#/models/sessao';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import { infoDoApp } from '#/platform/infoDoApp';
import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';
import { relatarFalha } from '#/platform/relatarFalha';

/** Who uses the app. `caso` says what has changed last. */
export interface UsuarioState {
  readonly caso: AppStatus;
  readonly statusAutenticacao: StatusAutenticacao;
  readonly licenciado?: Licenciado | undefined;
  readonly usuario?: Usuario | undefined;
  readonly ultimoAcesso?: DataHora | undefined;
}

interface AutenticadoEvent {
  readonly caso: 'AutenticadoEvent';
  readonly sessao: Sessao;
  readonly momento: DataHora;
}
interface LoginNoLicenciadoExpenseEvent {
  readonly caso: 'LoginNoLicenciadoExpenseEvent';
  readonly idLicenciado: number;
}
interface SalvarUltimoAcessoEvent {
  readonly caso: 'SalvarUltimoAcessoEvent';
  readonly momento: DataHora;
}
interface UsuarioAtualizadoEvent {
  readonly caso: 'UsuarioAtualizadoEvent';
  readonly usuario: Usuario;
}
interface LicenciadoAlteradoEvent {
  readonly caso: 'LicenciadoAlteradoEvent';
  readonly licenciado: Licenciado;
}

type UsuarioEvent =
  | {
      readonly caso:
        | 'NaoAutenticadoEvent'
        | 'SenhaExpiradaEvent'
        /** Both fetch the user and the licensee again. */
        | 'AppEmSegundoPlanoEvent'
        | 'IdUsuarioPublicadoEvent';
    }
  | AutenticadoEvent
  | LoginNoLicenciadoExpenseEvent
  | SalvarUltimoAcessoEvent
  | UsuarioAtualizadoEvent
  | LicenciadoAlteradoEvent;

interface Colaboradores {
  readonly autenticacaoBloc: AutenticacaoBloc;
  readonly autenticacao: AutenticacaoRepository;
  readonly logins: AutenticacaoDataSource;
  readonly estados: EstadoDoAppRepository;
  readonly licenciados: LicenciadoRepository;
  readonly usuarios: UsuarioRepository;
  readonly acessos: AcessosDataSource;
  readonly conexao: ConnectivityService;
  readonly auxiliar: AuxiliarDeSincronizacao;
  readonly cicloDeVida: CicloDeVida;
  readonly info: InformacoesDoApp;
}

const INTERVALO_ENTRE_ACESSOS_EM_SEGUNDOS = 300;
/** Milliseconds within which several requests for the user count as one. */
const MESMO_MOMENTO = 100;

/** The logged-in user, with their licensee and permissions. This decides what the app shows first. */
export class UsuarioBloc extends Bloc<UsuarioEvent, UsuarioState> {
  /** Whether this login has tried the other licensee. People without permissions there stay without them. */
  #tentouLicenciadoExpense = false;
  /** How often people have changed their data. */
  #alteracoes = 0;

  static readonly receita = doApp(
    (ler) =>
      new UsuarioBloc({
        autenticacaoBloc: ler(AutenticacaoBloc),
        autenticacao: ler(AutenticacaoRepository),
        logins: ler(AutenticacaoDataSource),
        estados: ler(EstadoDoAppRepository),
        licenciados: ler(LicenciadoRepository),
        usuarios: ler(UsuarioRepository),
        acessos: ler(AcessosDataSource),
        conexao: ler(ConnectivityService),
        auxiliar: ler(AuxiliarDeSincronizacao),
        cicloDeVida,
        info: infoDoApp,
      }),
  );

  constructor(private readonly com: Colaboradores) {
    super({ caso: 'inicial', statusAutenticacao: 'desconhecido' });
    this.tratar({
      NaoAutenticadoEvent: this.esquecer,
      AutenticadoEvent: [this.entrar, reiniciavel],
      LoginNoLicenciadoExpenseEvent: [this.trocarDeLicenciado, descartavel],
      SalvarUltimoAcessoEvent: [this.salvarUltimoAcesso, sequencial],
      AppEmSegundoPlanoEvent: this.recarregar,
      IdUsuarioPublicadoEvent: [this.recarregarUmaVez, reiniciavel],
      SenhaExpiradaEvent: this.pedirNovaSenha,
      UsuarioAtualizadoEvent: this.atualizarUsuario,
      LicenciadoAlteradoEvent: this.mostrarLicenciado,
    });

    const { autenticacaoBloc, autenticacao, usuarios, conexao, cicloDeVida } = com;
    this.seguirAutenticacao(autenticacaoBloc.state);
    this.aoFechar(usuarios.senhasExpiradas.ouvir(() => this.enviar({ caso: 'SenhaExpiradaEvent' })));
    this.aoFechar(
      conexao.statusStream.ouvir((status) => {
        const faltaCarregar = this.state.statusAutenticacao === 'autenticado' && !this.state.usuario;
        if (status === 'Conectado' && faltaCarregar) autenticacao.informarAutenticado();
      }),
    );
    this.aoFechar(autenticacaoBloc.ouvir((state) => this.seguirAutenticacao(state)));
    this.aoFechar(
      cicloDeVida.ouvir((fora) => {
        if (fora) this.enviar({ caso: 'AppEmSegundoPlanoEvent' });
      }),
    );
  }

  private seguirAutenticacao(state: AutenticacaoState): void {
    if (state.caso === 'naoAutenticado') this.enviar({ caso: 'NaoAutenticadoEvent' });
    if (state.caso === 'autenticado') this.enviar({ ...state, caso: 'AutenticadoEvent' });
  }

  private esquecer(_: unknown, { emitir }: Execucao<UsuarioState>): void {
    this.#tentouLicenciadoExpense = false;
    emitir({ caso: 'inicial', statusAutenticacao: 'naoAutenticado' });
  }

  /** Shows the stored state at once, and then the back-end's. */
  private async entrar(
    { sessao, momento }: AutenticadoEvent,
    { emitir, relatar }: Execucao<UsuarioState>,
  ): Promise<void> {
    let novo: UsuarioState;
    try {
      const guardado = await this.lerEstadoDe(sessao);
      if (!(await this.com.autenticacao.continua(sessao))) return;
      emitir(guardado ?? { caso: 'inicial', statusAutenticacao: 'autenticado' });
      if (!(await this.com.conexao.isConnected())) return;
      novo = await this.consultar(sessao, relatar);
    } catch (erro) {
      relatar(erro);
      return this.falhar(sessao, emitir);
    }

    const idLicenciado = this.licenciadoExpense(novo.usuario);
    if (idLicenciado !== undefined && idLicenciado !== sessao.licenciado && sessao.senha) {
      this.enviar({ caso: 'LoginNoLicenciadoExpenseEvent', idLicenciado });
      return;
    }
    if (!(await this.adotar(sessao, novo, emitir))) return;
    if (novo.usuario?.senhaExpirada) this.enviar({ caso: 'SenhaExpiradaEvent' });
    this.enviar({ caso: 'SalvarUltimoAcessoEvent', momento });
    // The session now has a code that logs in again, so delete the password.
    if (sessao.senha && sessao.authorizationCode) {
      await this.com.autenticacao.alterarSessao((atual) => atual.copyWith({ senha: undefined }));
    }
  }

  private async falhar(sessao: Sessao, emitir: (state: UsuarioState) => void): Promise<void> {
    // If the failure has logged the user out, the login screen comes next.
    if (!(await this.com.autenticacao.continua(sessao))) return;
    emitir({ ...this.state, caso: this.state.usuario ? 'naoSincronizado' : 'erroAoCarregar' });
  }

  /** The stored state of this session's user. Data of another person are deleted. */
  private async lerEstadoDe(sessao: Sessao): Promise<UsuarioState | undefined> {
    const { autenticacao, estados } = this.com;
    if (!(await estados.pertenceA(sessao))) await autenticacao.apagarDadosDeOutraPessoa();
    await estados.anotarDono(sessao);
    const guardado = await estados.consultarDe(sessao);
    return guardado && comoState(guardado);
  }

  private async consultar(sessao: Sessao, relatar: (erro: unknown) => void): Promise<UsuarioState> {
    const { autenticacao, licenciados, usuarios } = this.com;
    const { licenciado: id, idUsuario } = sessao;
    if (idUsuario === undefined) throw new SemSessaoException();
    const alteracoes = this.#alteracoes;
    const usuario = await usuarios.consultarPeloId(idUsuario);
    // Only that request renews an expired session.
    const atual = await autenticacao.obterSessaoObrigatoria();
    const licenciado = await licenciados.consultarLicenciadoAutenticado(id, atual).catch(async (erro) => {
      const guardado = await licenciados.consultarLicenciadoDoStorage(id);
      if (!guardado) throw erro;
      relatar(erro);
      return guardado;
    });
    // If people have changed their data meanwhile, the answer may be older than the change: ask again.
    if (alteracoes !== this.#alteracoes) return this.consultar(sessao, relatar);
    return { caso: 'carregado', statusAutenticacao: 'autenticado', licenciado, usuario };
  }

  /** The licensee at which a user without permissions may have some; nothing if there is none. */
  private licenciadoExpense(usuario: Usuario | undefined): number | undefined {
    if (!usuario || !semPerfilAcesso(usuario) || this.#tentouLicenciadoExpense) return undefined;
    return usuario.empresa?.idLicenciadoExpense;
  }

  /**
   * Logs the user in at that other licensee. The present session stays until the new one works. If there is no answer,
   * it is unknown which permissions they have, so this counts as a failure.
   */
  private async trocarDeLicenciado(
    { idLicenciado }: LoginNoLicenciadoExpenseEvent,
    { emitir, relatar }: Execucao<UsuarioState>,
  ): Promise<void> {
    const { autenticacao, estados, licenciados, logins } = this.com;
    const sessao = await autenticacao.obterSessao();
    if (!sessao) return;
    try {
      const { nomeCurto } = await licenciados.consultarLicenciadoAutenticado(idLicenciado, sessao);
      const { usuario = '', senha = '' } = sessao;
      const nova = await logins.loginPorSenha({ idLicenciado, usuario, senha, nomeLicenciado: nomeCurto });
      await estados.anotarDono(nova);
      await autenticacao.alterarSessao((atual) => (atual.accessToken === sessao.accessToken ? nova : atual));
      await autenticacao.atualizarSessaoParaPkce(nova).catch(relatar);
    } catch (erro) {
      relatar(erro);
      if (!foiRecusado(erro)) return this.falhar(sessao, emitir);
    }
    this.#tentouLicenciadoExpense = true;
    // Load the user of the session that is stored now, whichever that is.
    autenticacao.informarAutenticado();
  }

  /** Several screens ask for the user at the same moment. Only the last request is carried out, for all of them. */
  private async recarregarUmaVez(evento: unknown, execucao: Execucao<UsuarioState>): Promise<void> {
    await new Promise((passou) => setTimeout(passou, MESMO_MOMENTO));
    if (!execucao.sinal.aborted) await this.recarregar(evento, execucao);
  }

  private async recarregar(_: unknown, { emitir, relatar }: Execucao<UsuarioState>): Promise<void> {
    const { autenticacao, conexao, estados } = this.com;
    const [sessao, guardado] = await Promise.all([autenticacao.obterSessao(), estados.fetch()]);
    if (!sessao || !guardado?.usuario || !guardado.licenciado) return;
    const mostrarAntigo = () => emitir({ ...comoState(guardado), ...this.state, caso: guardado.status });
    if (!(await conexao.isConnected())) return mostrarAntigo();
    try {
      const novo = await this.consultar(sessao, relatar);
      await this.adotar(sessao, { ...novo, ultimoAcesso: this.state.ultimoAcesso }, emitir);
    } catch (erro) {
      relatar(erro);
      if (await autenticacao.continua(sessao)) mostrarAntigo();
    }
  }

  /** Shows and stores what was fetched for a session, unless its user has logged out meanwhile. */
  private async adotar(
    sessao: Sessao,
    novo: UsuarioState,
    emitir: (state: UsuarioState) => void,
  ): Promise<boolean> {
    if (!(await this.com.autenticacao.continua(sessao))) return false;
    const antes = this.state;
    emitir(novo);
    await this.lembrarLogin(antes.usuario, novo.usuario);
    if (!iguais(novo, antes)) await this.com.estados.put(novo).catch(relatarFalha);
    return true;
  }

  /** Puts a changed login name into the session, which may need it to log in again. */
  private async lembrarLogin(antes: Usuario | undefined, agora: Usuario | undefined): Promise<void> {
    if (!antes || !agora || antes.login === agora.login) return;
    const { id, login } = agora;
    await this.com.autenticacao.alterarSessao((sessao) =>
      sessao.idUsuario === id ? sessao.copyWith({ usuario: login }) : sessao,
    );
  }

  private async salvarUltimoAcesso(
    { momento }: SalvarUltimoAcessoEvent,
    { emitir }: Execucao<UsuarioState>,
  ): Promise<void> {
    const { acessos, autenticacao, auxiliar, info } = this.com;
    if (auxiliar.consultadoHaMenosDe(this.state.ultimoAcesso, INTERVALO_ENTRE_ACESSOS_EM_SEGUNDOS)) return;
    if (await autenticacao.obterSessao()) await acessos.registrar(info);
    emitir({ ...this.state, caso: 'salvaUltimoAcesso', ultimoAcesso: momento });
  }

  private pedirNovaSenha(_: unknown, { emitir }: Execucao<UsuarioState>): void {
    const { usuario, licenciado } = this.state;
    if (!usuario || !licenciado) return;
    // The answer that says so isn't in the state yet.
    emitir({ ...this.state, caso: 'deveAlterarSenha', usuario: usuario.copyWith({ senhaExpirada: true }) });
  }

  private async atualizarUsuario(
    { usuario }: UsuarioAtualizadoEvent,
    { emitir }: Execucao<UsuarioState>,
  ): Promise<void> {
    const { usuario: antes } = this.state;
    if (antes?.id !== usuario.id) return;
    this.#alteracoes++;
    emitir({ ...this.state, caso: 'usuarioAtualizado', usuario });
    await this.lembrarLogin(antes, usuario);
    await this.com.estados.put(this.state);
  }

  /** Shows the colours of the licensee that was chosen on the login screen. Logged-in users have their own. */
  private mostrarLicenciado(
    { licenciado }: LicenciadoAlteradoEvent,
    { emitir }: Execucao<UsuarioState>,
  ): void {
    if (this.state.statusAutenticacao === 'autenticado') return;
    emitir({ ...this.state, caso: 'licenciadoAlterado', licenciado });
  }
}

const comoState = ({
  status,
  statusAutenticacao,
  licenciado,
  usuario,
  ultimoAcesso,
}: EstadoDoApp): UsuarioState => ({
  caso: status,
  statusAutenticacao,
  licenciado,
  usuario,
  ultimoAcesso,
});
