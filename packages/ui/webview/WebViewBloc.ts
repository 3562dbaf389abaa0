import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';
import { comPrazo } from '#/base/comPrazo';
import { Emissor } from '#/base/Emissor';
import { AppException, GeneralException } from '#/base/falhas';
import { gerarCodigoQToken } from '#/base/qtoken';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Sessao } from '#/models/sessao';
import type { ControleDaVisaoWeb, CookiesDaVisaoWeb } from '#/platform/VisaoWeb.tipos';
import type { AcessoWeb } from './AcessoWeb';
import { type ArgumentosDaWebView, type DestinoNaWeb, destinoNaWeb } from './destinoNaWeb';
import { scriptDeLogin, scriptDeRenovacao } from './scriptsDeLogin';

/** What the web view shows. Each attempt to log in makes a new web view, with the next number. */
interface VisaoDaPagina {
  readonly numero: number;
  readonly endereco: string;
  readonly origens: readonly string[];
  readonly semLogin: boolean;
}

export interface WebViewState {
  readonly caso: 'CarregandoPagina' | 'PaginaAberta' | 'FalhaAoAbrirPagina';
  /** Missing until it is known whether the device is online. */
  readonly visao?: VisaoDaPagina | undefined;
  /**
   * Whether to cover the page with "no connection". The page stays open behind it: people may
   * have typed something there.
   */
  readonly semConexao: boolean;
  readonly mensagem?: ChaveDeTraducao | undefined;
}

type Fase = 'comecou' | 'terminou' | 'falhou';
interface CarregamentoEvent {
  readonly caso: 'CarregamentoEvent';
  readonly fase: Fase;
  readonly erro?: AppException | undefined;
}
interface ConexaoAlteradaEvent {
  readonly caso: 'ConexaoAlteradaEvent';
  readonly conectado: boolean;
}
type WebViewEvent =
  | CarregamentoEvent
  | ConexaoAlteradaEvent
  /** `QTokenPedidoEvent`: the page wants the code of the device's authenticator. */
  | { readonly caso: 'AbrirPaginaEvent' | 'QTokenPedidoEvent' };

interface Colaboradores {
  readonly raiz: string;
  readonly argumentos: ArgumentosDaWebView;
  readonly acesso: AcessoWeb;
  readonly conexao: ConnectivityService;
  readonly visao: ControleDaVisaoWeb;
  readonly cookies: CookiesDaVisaoWeb;
}

const PRAZO_EM_MS = 60_000;
/** Pages log people out soon after this time, so they are logged in again before. */
const RENOVACAO_EM_MS = 780_000;

class TempoEsgotadoException extends AppException {
  override name = 'TempoEsgotadoException';
  constructor() {
    super('InitConfig estourou o tempo de execução');
  }
}

/**
 * Opens a page of the web system. People who are logged in to the app are logged in there first, while they see a
 * waiting page. Scripts contain passwords and codes, so they must never be part of a state or an event.
 */
export class WebViewBloc extends Bloc<WebViewEvent, WebViewState> {
  /** During the login: passes on what the waiting page does. */
  #entrada: Emissor<Fase> | undefined;
  #renovacao: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly com: Colaboradores) {
    super({ caso: 'CarregandoPagina', semConexao: false });
    this.tratar({
      AbrirPaginaEvent: [this.abrir, reiniciavel],
      ConexaoAlteradaEvent: this.mudarConexao,
      CarregamentoEvent: [this.acompanhar, reiniciavel],
      QTokenPedidoEvent: this.responderQToken,
    });
    this.aoFechar(
      com.conexao.statusStream.ouvir((status) =>
        this.enviar({ caso: 'ConexaoAlteradaEvent', conectado: status === 'Conectado' }),
      ),
    );
    this.aoFechar(() => {
      clearTimeout(this.#renovacao);
      // If deleting fails, the next login deletes them.
      com.cookies.apagar().catch(() => undefined);
      com.acesso.novidades?.buscarJa();
    });
  }

  private async abrir(_: unknown, execucao: Execucao<WebViewState>): Promise<void> {
    const { emitir, relatar, sinal } = execucao;
    clearTimeout(this.#renovacao);
    emitir({ ...this.state, caso: 'CarregandoPagina' });
    const semConexao = !(await this.com.conexao.isConnected());
    emitir({ ...this.state, semConexao });
    if (semConexao) return;
    // If the back-end logs people out meanwhile, the second attempt must not show them a page that asks for a login.
    let sessao: Sessao | undefined;
    for (const ultima of [false, true]) {
      try {
        sessao = (await this.com.acesso.sessoes.obterSessao()) ?? sessao;
        return await this.mostrarPagina(sessao, emitir);
      } catch (erro) {
        if (sinal.aborted) return;
        if (!ultima) continue;
        relatar(erro);
        emitir(comFalha(this.state, erro));
      }
    }
  }

  private async mostrarPagina(
    guardada: Sessao | undefined,
    emitir: (state: WebViewState) => void,
  ): Promise<void> {
    const { raiz, argumentos, acesso, visao } = this.com;
    const destino = destinoNaWeb(raiz, argumentos, acesso.pessoa.state);
    const endereco = guardada ? this.paginaDeEspera(guardada, destino) : destino.pagina;
    const entrada = guardada && new Emissor<Fase>();
    this.#entrada = entrada;
    emitir({
      ...this.state,
      visao: {
        numero: (this.state.visao?.numero ?? 0) + 1,
        endereco,
        origens: [...new Set([raiz, endereco, destino.pagina].map((nossa) => new URL(nossa).origin))],
        semLogin: !guardada,
      },
    });
    if (!entrada) return;
    const sessao = await comPrazo(
      this.entrar(destino, entrada),
      PRAZO_EM_MS,
      () => new TempoEsgotadoException(),
    );
    this.#entrada = undefined;
    this.#renovacao = setTimeout(
      () => visao.executar(scriptDeRenovacao(raiz, sessao, destino)),
      RENOVACAO_EM_MS,
    );
    this.enviar({ caso: 'CarregamentoEvent', fase: 'comecou' });
  }

  /**
   * The page that people see during the login. A licensee's own system has one, too: only there can it leave its cookies.
   * But without a password the login begins with a request to our back-end, which is for pages of ours.
   */
  private paginaDeEspera({ authorizationCode }: Sessao, { logon }: DestinoNaWeb): string {
    const { raiz, cookies } = this.com;
    const noSistemaDele = cookies.soNoProprioSite && !authorizationCode && logon;
    return new URL('AguardeMobile.aspx', noSistemaDele || `${raiz}/travel/`).href;
  }

  /** Logs in on the web. Resolves when the waiting page gives way to the page that people want. */
  private async entrar(destino: DestinoNaWeb, entrada: Emissor<Fase>): Promise<Sessao> {
    const { raiz, acesso, cookies, visao } = this.com;
    const esquecerQuemEntrouAntes = async () => {
      await ate('terminou', entrada);
      visao.limparCache();
      await cookies.apagar();
    };
    const [sessao] = await Promise.all([acesso.sessoes.renovarSessao(), esquecerQuemEntrouAntes()]);
    if (this.#entrada !== entrada) throw new TempoEsgotadoException();
    const saida = ate('comecou', entrada);
    visao.executar(scriptDeLogin(raiz, sessao, destino));
    await saida;
    return sessao;
  }

  private async acompanhar(
    { fase, erro }: CarregamentoEvent,
    { emitir, relatar }: Execucao<WebViewState>,
  ): Promise<void> {
    if (this.#entrada) return this.#entrada.emitir(fase);
    // A failed load is also reported as finished: keep the failure.
    if (this.state.caso === 'FalhaAoAbrirPagina') return;
    if (fase === 'falhou') {
      relatar(erro);
      return emitir(comFalha(this.state, erro));
    }
    if (fase === 'comecou') {
      emitir({ ...this.state, caso: 'CarregandoPagina' });
      // Show the page after this time in any case: downloads start like pages but never finish, and a slow
      // page is better than none.
      await new Promise((passou) => setTimeout(passou, PRAZO_EM_MS));
    }
    emitir({ ...this.state, caso: 'PaginaAberta' });
  }

  private mudarConexao({ conectado }: ConexaoAlteradaEvent, { emitir }: Execucao<WebViewState>): void {
    const voltou = conectado && this.state.semConexao;
    emitir({ ...this.state, semConexao: !conectado });
    if (voltou && this.state.caso !== 'PaginaAberta') this.enviar({ caso: 'AbrirPaginaEvent' });
  }

  private async responderQToken(): Promise<void> {
    const { acesso, visao } = this.com;
    const pin = await acesso.qtoken?.lerPin();
    // In quotes, so that the page keeps leading zeros.
    if (pin) visao.executar(`confirmaQToken("${gerarCodigoQToken(pin)}")`);
  }
}

const comFalha = (state: WebViewState, erro: unknown): WebViewState => ({
  ...state,
  caso: 'FalhaAoAbrirPagina',
  mensagem:
    erro instanceof TempoEsgotadoException
      ? 'tempo_de_carregamento_esgotado_webview'
      : 'erro_desconhecido_webview',
});

const ate = (esperada: Fase, fases: Emissor<Fase>): Promise<void> =>
  new Promise((chegou, falhar) => {
    fases.ouvir((fase) => {
      if (fase === esperada) chegou();
      if (fase === 'falhou') falhar(new GeneralException('A página de espera não deixou entrar'));
    });
  });
