import { agrupavel, Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { contemTexto, semCerquilha } from '#/base/contemTexto';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { comoAntes } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import type { ListaPublicada } from '#/core/paginacao/ListaPaginada';
import { Carteiro } from '#/core/saida/Carteiro';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { TipoPlanoRepository } from '#/features/planos/dados/TipoPlanoRepository';
import type { Plano } from '#/models/planos';
import { type PlanosState, semPlanos } from './PlanosState';

interface CarregarPlanosEvent {
  readonly caso: 'CarregarPlanosEvent';
  readonly idUsuario: number;
  /** Whether people look at the list. Then `SincronizarPlanosEvent` follows, which also fetches what plans refer to. */
  readonly sincronizar?: boolean;
}
interface AtualizarListaDePlanosEvent extends ListaPublicada<Plano> {
  readonly caso: 'AtualizarListaDePlanosEvent';
}
interface IniciarPesquisaDePlanosEvent {
  readonly caso: 'IniciarPesquisaDePlanosEvent' | 'DefinirFiltrosDaPesquisaEvent';
  readonly exibirFiltros?: boolean;
  readonly incluirPlanosDeOutros?: boolean;
}
interface PesquisarPlanosEvent {
  readonly caso: 'PesquisarPlanosEvent';
  readonly texto: string;
}

type PlanosEvent =
  | {
      readonly caso:
        | 'SincronizarPlanosEvent'
        | 'CarregarMaisPlanosEvent'
        | 'EncerrarPesquisaDePlanosEvent'
        | 'PausarSincronizacaoDosPlanosEvent'
        | 'RetomarSincronizacaoDosPlanosEvent';
    }
  | CarregarPlanosEvent
  | AtualizarListaDePlanosEvent
  | IniciarPesquisaDePlanosEvent
  | PesquisarPlanosEvent;

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly carteiro: Carteiro;
  readonly moedas: MoedaRepository;
  readonly tiposPlano: TipoPlanoRepository;
  readonly justificativas: JustificativasRepository;
  readonly conexao: ConnectivityService;
  readonly auxiliar: AuxiliarDeSincronizacao;
  readonly novidades: Pick<Novidades, 'ouvir'>;
  /** Fetches the user again: their permissions for plans may have changed. */
  readonly atualizarUsuario: () => void;
}

type Executando = Execucao<PlanosState>;

/**
 * The list of a person's plans. It shows the stored ones, and fetches them when people ask for it
 * or they may be old.
 */
export class PlanosBloc extends Bloc<PlanosEvent, PlanosState> {
  #pausada = false;
  /** Whether the list must be fetched again, however short ago that was done. */
  #desatualizada = false;
  /** Whether the outboxes are being sent, which happens before the plans are fetched. */
  #enviando = false;
  /** The state before the search, which is shown again afterwards. Undefined while nobody searches. */
  #antesDaPesquisa: PlanosState | undefined;

  static readonly receita = doLogin(
    (ler) =>
      new PlanosBloc({
        planos: ler(PlanoRepository),
        carteiro: ler(Carteiro),
        moedas: ler(MoedaRepository),
        tiposPlano: ler(TipoPlanoRepository),
        justificativas: ler(JustificativasRepository),
        conexao: ler(ConnectivityService),
        auxiliar: ler(AuxiliarDeSincronizacao),
        novidades: ler(Novidades),
        atualizarUsuario: () => ler(UsuarioBloc).enviar({ caso: 'IdUsuarioPublicadoEvent' }),
      }),
  );

  constructor(private readonly com: Colaboradores) {
    super(semPlanos);
    this.tratar({
      CarregarPlanosEvent: this.carregar,
      SincronizarPlanosEvent: [this.sincronizar, agrupavel],
      CarregarMaisPlanosEvent: [this.carregarMais, descartavel],
      AtualizarListaDePlanosEvent: this.atualizarLista,
      IniciarPesquisaDePlanosEvent: this.iniciarPesquisa,
      DefinirFiltrosDaPesquisaEvent: this.iniciarPesquisa,
      PesquisarPlanosEvent: [this.pesquisar, reiniciavel],
      EncerrarPesquisaDePlanosEvent: this.encerrarPesquisa,
      PausarSincronizacaoDosPlanosEvent: this.pausar,
      RetomarSincronizacaoDosPlanosEvent: this.retomar,
    });

    this.aoFechar(
      com.planos.planosAtualizados.ouvir((publicados) =>
        this.enviar({ ...publicados, caso: 'AtualizarListaDePlanosEvent' }),
      ),
    );
    this.aoFechar(
      com.planos.sincronizacaoPausada.ouvir((pausada) =>
        this.enviar({
          caso: pausada ? 'PausarSincronizacaoDosPlanosEvent' : 'RetomarSincronizacaoDosPlanosEvent',
        }),
      ),
    );
    this.aoFechar(
      com.novidades.ouvir(({ urgente }) => {
        this.#desatualizada ||= urgente;
        this.enviar({ caso: 'SincronizarPlanosEvent' });
      }),
    );
    // Captured records have arrived, and belong to some plan now.
    this.aoFechar(com.carteiro.entregas.ouvir(() => this.#enviando || this.sincronizarDeNovo()));
  }

  /** Shows the stored plans at once, online and offline. */
  private async carregar(
    { idUsuario, sincronizar = false }: CarregarPlanosEvent,
    { emitir, relatar }: Executando,
  ): Promise<void> {
    const { planos, moedas, tiposPlano, conexao } = this.com;
    if (sincronizar) {
      planos.abrir();
      this.aoFechar(() => planos.deixar());
    }
    emitir({ ...semPlanos, caso: 'PlanosCarregando', idUsuario });
    try {
      emitir({ ...this.comLista(await planos.consultar()), caso: 'PlanosCarregados' });
    } catch (erro) {
      const mensagem = translate('falha_carregar_planos');
      emitir({ ...this.state, caso: 'PlanosFalhaAoCarregar', mensagem });
      return relatar(erro);
    }
    if (sincronizar) return;
    if (!(await conexao.isConnected())) return;
    await planos.sincronizar(idUsuario);
    await moedas.sincronizarMoedas();
    await tiposPlano.sincronizarTiposPlano();
  }

  private async sincronizar(_: unknown, execucao: Executando): Promise<void> {
    const { emitir, relatar } = execucao;
    const { planos, moedas, tiposPlano, justificativas, conexao, auxiliar } = this.com;
    const { idUsuario, ultimaSincronizacao } = this.state;
    if (!idUsuario || this.#pausada) return;
    if (!this.#desatualizada && auxiliar.consultadoHaMenosDe(ultimaSincronizacao)) return;
    this.#desatualizada = false;
    emitir(this.novo('PlanosVerificandoConexao'));
    if (!(await conexao.isConnected())) return this.mostrarGuardados(execucao);
    emitir(this.novo('PlanosSincronizando'));
    this.com.atualizarUsuario();
    try {
      this.#enviando = true;
      const envio = this.com.carteiro.enviar().finally(() => {
        this.#enviando = false;
      });
      const parou = await auxiliar.executarPassosSincronizacao(
        () => this.#pausada,
        [
          // If something can't be sent, fetch the plans all the same. That failure is thrown at the end.
          () => Promise.allSettled([envio]),
          () => planos.sincronizar(idUsuario),
          () => moedas.sincronizarMoedas(),
          () => tiposPlano.sincronizarTiposPlano(),
          () => justificativas.sincronizarJustificativasDePlano(),
          () => justificativas.sincronizarJustificativasDePlanoDigitadas(),
        ],
      );
      await envio;
      // If something has changed meanwhile, the list is fetched once more.
      if (parou || this.#desatualizada) return;
      emitir({ ...this.novo('PlanosSincronizados'), ultimaSincronizacao: DataHora.agora() });
    } catch (erro) {
      const mensagem = translate('falha_sincronizar_planos');
      emitir({ ...this.novo('PlanosFalhaAoSincronizar'), mensagem });
      relatar(erro);
    }
  }

  private async carregarMais(_: unknown, execucao: Executando): Promise<void> {
    const { emitir, relatar } = execucao;
    const { planos, conexao } = this.com;
    if (!this.state.idUsuario) return;
    emitir(this.novo('PlanosVerificandoConexao'));
    if (!(await conexao.isConnected())) return this.mostrarGuardados(execucao);
    emitir(this.novo('PlanosCarregandoMais'));
    try {
      await planos.carregarMais(this.state.idUsuario);
      emitir(this.novo('PlanosMaisCarregados'));
    } catch (erro) {
      const mensagem = translate('falha_carregar_mais_planos');
      emitir({ ...this.novo('PlanosFalhaAoCarregarMais'), mensagem });
      relatar(erro);
    }
  }

  /** Offline, people see all that the device has. */
  private async mostrarGuardados({ emitir, relatar }: Executando): Promise<void> {
    const lista = await this.com.planos.consultar().catch(relatar);
    emitir({ ...(lista ? this.comLista(lista) : this.state), ...SEM_NOVIDADES, caso: 'PlanosSemConexao' });
  }

  private atualizarLista(publicados: ListaPublicada<Plano>, { emitir }: Executando): void {
    const novo = this.comLista(publicados);
    emitir(novo.emPesquisa ? novo : { ...novo, ...SEM_NOVIDADES, caso: 'PlanosListaAtualizada' });
  }

  /**
   * Puts a new list into the state. During a search, the results stay on the screen, and are only updated; the list
   * appears when people close the search.
   */
  private comLista({ itens: planos, ehPaginaFinal, ultimo }: ListaPublicada<Plano>): PlanosState {
    const { state } = this;
    const antes = this.#antesDaPesquisa;
    const offline = this.com.conexao.currentStatus === 'Desconectado';
    const buscados = offline ? planos : semLacuna(planos, ultimo);
    const ordenados = maisNovosPrimeiro(buscados, state.idUsuario);
    const lista = { planos: comoAntes(ordenados, (antes ?? state).planos), ehPaginaFinal };
    if (antes) this.#antesDaPesquisa = { ...antes, ...lista };
    if (!antes || antes.planos === state.planos) return { ...state, ...lista };
    const atuais = new Map(planos.map((plano) => [plano.id, plano]));
    const achados = state.planos.filter(({ id }) => !this.com.planos.foiCancelado(id));
    return { ...state, planos: achados.map((plano) => atuais.get(plano.id) ?? plano) };
  }

  private iniciarPesquisa(
    {
      exibirFiltros = this.state.exibirFiltros,
      incluirPlanosDeOutros = this.state.incluirPlanosDeOutros,
    }: IniciarPesquisaDePlanosEvent,
    { emitir }: Executando,
  ): void {
    this.#antesDaPesquisa ??= this.state;
    emitir({
      ...this.state,
      caso: 'PlanosPesquisaAtiva',
      emPesquisa: true,
      exibirFiltros,
      incluirPlanosDeOutros,
      mensagem: undefined,
    });
  }

  private async pesquisar(
    { texto: digitado }: PesquisarPlanosEvent,
    { emitir, relatar, sinal }: Executando,
  ): Promise<void> {
    const texto = semCerquilha(digitado.trim());
    if (!texto) {
      // Results of an earlier text would be wrong: the list takes their place.
      const antes = this.#antesDaPesquisa;
      const semPergunta = { pergunta: undefined, respondida: undefined };
      if (antes) {
        emitir({ ...this.state, ...semPergunta, caso: 'PlanosPesquisaAtiva', planos: antes.planos });
      }
      return;
    }
    const { planos, conexao } = this.com;
    const { idUsuario, incluirPlanosDeOutros } = this.state;
    const pergunta = `${texto} ${incluirPlanosDeOutros}`;
    emitir({ ...this.state, caso: 'PlanosPesquisando', pergunta });
    try {
      if (await conexao.isConnected()) {
        const achados = await planos.pesquisarPlanos(texto, incluirPlanosDeOutros ? undefined : idUsuario);
        emitir({ ...this.state, caso: 'PlanosResultadoDaPesquisa', planos: achados, respondida: pergunta });
      } else {
        const todos = maisNovosPrimeiro(
          await planos.consultarTodos(),
          incluirPlanosDeOutros ? undefined : idUsuario,
        );
        const achados = todos.filter(({ id, titulo }) => `${id}` === texto || contemTexto(titulo, texto));
        emitir({
          ...this.state,
          caso: 'PlanosResultadoDaPesquisaOffline',
          planos: achados,
          respondida: pergunta,
        });
      }
    } catch (erro) {
      // The next letter has begun another search, which goes on.
      if (sinal.aborted) return;
      // With a new connection, the app searches again by itself: what was found offline stays.
      if (this.state.respondida !== pergunta) this.sairDaPesquisa('PlanosFalhaNaPesquisa', emitir);
      relatar(erro);
    }
  }

  private encerrarPesquisa(_: unknown, { emitir }: Executando): void {
    this.interromper('PesquisarPlanosEvent');
    this.sairDaPesquisa('PlanosPesquisaEncerrada', emitir);
  }

  private sairDaPesquisa(caso: PlanosState['caso'], emitir: Executando['emitir']): void {
    if (this.#antesDaPesquisa) emitir({ ...this.#antesDaPesquisa, caso });
    this.#antesDaPesquisa = undefined;
  }

  private pausar(_: unknown, { emitir }: Executando): void {
    this.#pausada = true;
    emitir({ ...this.state, caso: 'PlanosSincronizacaoPausada' });
  }

  /** Fetches the plans after a web page was open, which may have changed them. */
  private retomar(_: unknown, { emitir }: Executando): void {
    this.#pausada = false;
    emitir({ ...this.state, caso: 'PlanosSincronizacaoRetomada' });
    this.sincronizarDeNovo();
  }

  /** Fetches the plans again, however short ago that was done. */
  private sincronizarDeNovo(): void {
    this.#desatualizada = true;
    this.enviar({ caso: 'SincronizarPlanosEvent' });
  }

  /** The present state with another case, and without messages. */
  private novo(caso: PlanosState['caso']): PlanosState {
    return { ...this.state, ...SEM_NOVIDADES, caso };
  }
}

const SEM_NOVIDADES = { ultimaSincronizacao: undefined, mensagem: undefined };

/** Without plans that are older than the last of the pages: nobody would see that others are missing between them. */
function semLacuna(planos: readonly Plano[], ultimo: number | undefined): readonly Plano[] {
  const limite = planos.find(({ id }) => id === ultimo)?.inicio;
  return limite ? planos.filter(({ inicio }) => inicio.comparar(limite) >= 0) : planos;
}

/**
 * Sorts stored plans, the newest first. With `idUsuario`, only those of this person: the device also
 * has plans that they approve.
 */
const maisNovosPrimeiro = (planos: readonly Plano[], idUsuario?: number): readonly Plano[] =>
  planos
    .filter(({ favorecido, solicitante }) => [undefined, favorecido.id, solicitante.id].includes(idUsuario))
    .reverse();
