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

/** Who uses the app. The kind of state says what has changed last. */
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
  readonly connectivity: ConnectivityService;
  readonly auxiliar: AuxiliarDeSincronizacao;
  readonly cicloDeVida: CicloDeVida;
  readonly info: InformacoesDoApp;
}

const INTERVALO_ENTRE_ACESSOS_EM_SEGUNDOS = 300;
/** In milliseconds. */
const MESMO_MOMENTO = 100;

/** Keeps who is logged in, for which licensee, with which rights. What the app shows first hangs on it. */
export class UsuarioBloc extends Bloc<UsuarioEvent, UsuarioState> {
  /** One attempt for each login: whoever has no rights there either stays without. */
  #tentouLicenciadoExpense = false;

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
        connectivity: ler(ConnectivityService),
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

    const { autenticacaoBloc, autenticacao, usuarios, connectivity, cicloDeVida } = com;
    this.seguirAutenticacao(autenticacaoBloc.state);
    this.aoFechar(usuarios.senhasExpiradas.ouvir(() => this.enviar({ caso: 'SenhaExpiradaEvent' })));
    this.aoFechar(
      connectivity.statusStream.ouvir((status) => {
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

  /** Shows what is stored at once, then what the back-end says. */
  private async entrar(
    { sessao, momento }: AutenticadoEvent,
    { emitir, relatar }: Execucao<UsuarioState>,
  ): Promise<void> {
    let novo: UsuarioState;
    try {
      const guardado = await this.lerEstadoDe(sessao);
      if (!(await this.com.autenticacao.continua(sessao))) return;
      emitir(guardado ?? { caso: 'inicial', statusAutenticacao: 'autenticado' });
      if (!(await this.com.connectivity.isConnected())) return;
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
    // A code that logs in again has taken the password's place.
    if (sessao.senha && sessao.authorizationCode) {
      await this.com.autenticacao.alterarSessao((atual) => atual.copyWith({ senha: undefined }));
    }
  }

  private async falhar(sessao: Sessao, emitir: (state: UsuarioState) => void): Promise<void> {
    // Whoever was logged out by it is on their way to the login.
    if (!(await this.com.autenticacao.continua(sessao))) return;
    emitir({ ...this.state, caso: this.state.usuario ? 'naoSincronizado' : 'erroAoCarregar' });
  }

  /** The last known state; what another person has left goes from the device. */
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
    const doStorage = await licenciados.consultarLicenciadoDoStorage(id);
    const licenciado = doStorage ?? (await licenciados.consultarLicenciadoAutenticado(id, sessao));
    const usuario = await usuarios.consultarPeloId(idUsuario);
    const carregado = { caso: 'carregado', statusAutenticacao: 'autenticado', usuario } as const;
    if (!doStorage) return { ...carregado, licenciado };
    try {
      // The session may have been renewed for the user.
      const atual = await autenticacao.obterSessaoObrigatoria();
      return { ...carregado, licenciado: await licenciados.consultarLicenciadoAutenticado(id, atual) };
    } catch (erro) {
      relatar(erro);
      return { ...carregado, licenciado };
    }
  }

  /** Where people without rights have them, if they may log in there too. */
  private licenciadoExpense(usuario: Usuario | undefined): number | undefined {
    if (!usuario || !semPerfilAcesso(usuario) || this.#tentouLicenciadoExpense) return undefined;
    return usuario.empresa?.idLicenciadoExpense;
  }

  /** The former session stays until the new one works. Without an answer nobody knows what rights people have. */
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
    // Whichever session is stored now, its user is loaded.
    autenticacao.informarAutenticado();
  }

  /** Whoever shows a plan and whoever lists them ask at the same moment: the last to ask has it done for all. */
  private async recarregarUmaVez(evento: unknown, execucao: Execucao<UsuarioState>): Promise<void> {
    await new Promise((passou) => setTimeout(passou, MESMO_MOMENTO));
    if (!execucao.sinal.aborted) await this.recarregar(evento, execucao);
  }

  private async recarregar(_: unknown, { emitir, relatar }: Execucao<UsuarioState>): Promise<void> {
    const { autenticacao, connectivity, estados, licenciados, usuarios } = this.com;
    const [sessao, guardado] = await Promise.all([autenticacao.obterSessao(), estados.fetch()]);
    if (!sessao || !guardado?.usuario || !guardado.licenciado) return;
    const { ultimoAcesso } = this.state;
    const antigo = { ...comoState(guardado), ultimoAcesso };
    if (!(await connectivity.isConnected())) return emitir(antigo);
    try {
      const usuario = await usuarios.consultarPeloId(guardado.usuario.id);
      const atual = await autenticacao.obterSessaoObrigatoria();
      const licenciado = await licenciados.consultarLicenciadoAutenticado(guardado.licenciado.id, atual);
      await this.adotar(sessao, { ...antigo, licenciado, usuario }, emitir);
    } catch (erro) {
      relatar(erro);
      if (await autenticacao.continua(sessao)) emitir(antigo);
    }
  }

  /** Shows and keeps what was fetched for a session, unless its person has logged out meanwhile. */
  private async adotar(
    sessao: Sessao,
    novo: UsuarioState,
    emitir: (state: UsuarioState) => void,
  ): Promise<boolean> {
    if (!(await this.com.autenticacao.continua(sessao))) return false;
    const antes = this.state;
    emitir(novo);
    await this.lembrarLogin(antes.usuario, novo.usuario);
    if (!iguais(novo, antes)) await this.com.estados.put(novo);
    return true;
  }

  /** A session that logs in again by its password does so with the login that its person has by now. */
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
    if (this.state.usuario && this.state.licenciado) emitir({ ...this.state, caso: 'deveAlterarSenha' });
  }

  private async atualizarUsuario(
    { usuario }: UsuarioAtualizadoEvent,
    { emitir }: Execucao<UsuarioState>,
  ): Promise<void> {
    const { usuario: antes } = this.state;
    if (antes?.id !== usuario.id) return;
    emitir({ ...this.state, caso: 'usuarioAtualizado', usuario });
    await this.lembrarLogin(antes, usuario);
    await this.com.estados.put(this.state);
  }

  /** The login screen says whose colours it wears; who is logged in has their own. */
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
