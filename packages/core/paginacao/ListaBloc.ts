import { umMomento } from '#/base/aosPoucos';
import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import type { Emissor } from '#/base/Emissor';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import type { Novidades } from '#/core/sincronizacao/Novidades';
import type { ListaPublicada } from './ListaPaginada';

export interface ComId {
  readonly id: number | string;
}

/** Where a `ListaBloc` gets its list: mostly a `ListaRepository`. */
export interface FonteDaLista<T> {
  readonly publicacoes: Emissor<ListaPublicada<T>>;
  consultar(): Promise<ListaPublicada<T>>;
  sincronizar(idUsuario: number): Promise<void>;
  /** Missing if the list comes as a whole. */
  carregarMais?(idUsuario: number): Promise<void>;
  /** People have opened the list, or left it. */
  abrir?(): void;
  deixar?(): void;
}

type ListaEvent<T> =
  | {
      readonly caso: /** Somebody looks at it. */
        | 'AbrirListaEvent'
        /** The list has left the screen: it will open at its top. */
        | 'FecharListaEvent'
        | 'SincronizarListaEvent'
        /** Something has changed that the device may not have: fetches at once, however fresh the list is. */
        | 'HaNovidadesEvent'
        | 'CarregarMaisEvent';
    }
  | { readonly caso: 'ListaPublicadaEvent'; readonly lista: ListaPublicada<T> };

export interface ListaState<T> extends ListaPublicada<T> {
  readonly caso:
    | 'ListaInicial'
    | 'ListaCarregada'
    | 'FalhaAoCarregarLista'
    | 'SincronizandoLista'
    | 'ListaSincronizada'
    | 'FalhaAoSincronizarLista'
    | 'CarregandoMais'
    | 'MaisCarregados'
    | 'FalhaAoCarregarMais'
    | 'ListaSemConexao'
    | 'ListaAtualizada';
}

const SINCRONIZACAO = {
  fazendo: 'SincronizandoLista',
  feito: 'ListaSincronizada',
  falha: 'FalhaAoSincronizarLista',
  semConexao: 'ListaSemConexao',
} as const;
const MAIS = {
  fazendo: 'CarregandoMais',
  feito: 'MaisCarregados',
  falha: 'FalhaAoCarregarMais',
  semConexao: 'ListaSemConexao',
} as const;

/**
 * A list on a screen, such as of the plans to approve. It shows what the device has, then what the back-end sends.
 *
 *   export class AutorizacoesBloc extends ListaBloc<Plano> {
 *     static readonly receita = listaDoUsuario((ler) => ler(AutorizacoesRepository));
 *   }
 */
export class ListaBloc<T extends ComId> extends Bloc<ListaEvent<T>, ListaState<T>> {
  #conhecida = false;
  #ultimaSincronizacao: DataHora | undefined;
  #haNovidades = false;
  /** How often people have asked for more, and for each item that came so, with which time. */
  #vezes = 0;
  readonly #vindosNaVez = new Map<T['id'], number>();
  /** The items in the order of the list, as they were last published. */
  #emOrdem: readonly T[] = [];

  constructor(
    private readonly fonte: FonteDaLista<T>,
    private readonly idUsuario: number,
    private readonly conexao: ConnectivityService,
    private readonly auxiliar: AuxiliarDeSincronizacao,
    novidades: Pick<Novidades, 'ouvir'>,
  ) {
    super({ caso: 'ListaInicial', itens: [], ehPaginaFinal: false });
    this.tratar({
      AbrirListaEvent: [this.abrir, descartavel],
      FecharListaEvent: this.arrumar,
      SincronizarListaEvent: [this.sincronizar, agrupavel],
      HaNovidadesEvent: this.buscarNovidades,
      CarregarMaisEvent: [this.carregarMais, descartavel],
      ListaPublicadaEvent: this.atualizar,
    });
    this.aoFechar(fonte.publicacoes.ouvir((lista) => this.enviar({ caso: 'ListaPublicadaEvent', lista })));
    this.aoFechar(
      novidades.ouvir(({ urgente }) =>
        this.enviar({ caso: urgente ? 'HaNovidadesEvent' : 'SincronizarListaEvent' }),
      ),
    );
  }

  private async abrir(_: unknown, execucao: Execucao<ListaState<T>>): Promise<void> {
    this.fonte.abrir?.();
    await this.tentar(execucao, 'FalhaAoCarregarLista', async () => {
      const lista = this.#conhecida ? undefined : await this.fonte.consultar();
      // A list that was published meanwhile is newer.
      if (!lista || this.#conhecida) return;
      this.mudar(execucao, 'ListaCarregada', lista);
      // People see the stored list before anything else happens.
      if (lista.itens.length > 0) await umMomento();
    });
    this.enviar({ caso: 'SincronizarListaEvent' });
  }

  private buscarNovidades(): void {
    this.#haNovidades = true;
    this.enviar({ caso: 'SincronizarListaEvent' });
  }

  private async sincronizar(_: unknown, execucao: Execucao<ListaState<T>>): Promise<void> {
    if (!this.#haNovidades && this.auxiliar.consultadoHaMenosDe(this.#ultimaSincronizacao)) return;
    this.#haNovidades = false;
    const deuCerto = await this.agir(execucao, this.conexao, SINCRONIZACAO, () =>
      this.fonte.sincronizar(this.idUsuario),
    );
    // After a failure, people can try again at once.
    this.#ultimaSincronizacao = deuCerto ? DataHora.agora() : undefined;
  }

  private async carregarMais(_: unknown, execucao: Execucao<ListaState<T>>): Promise<void> {
    this.#vezes++;
    const vistos = new Set(this.state.itens.map(({ id }) => id));
    await this.agir(execucao, this.conexao, MAIS, async () => {
      let antes: readonly T[];
      do {
        antes = this.#emOrdem;
        // A list that comes as a whole misses more only if it was never fetched.
        await (this.fonte.carregarMais ?? this.fonte.sincronizar).call(this.fonte, this.idUsuario);
        // Other screens may have stored all of a page before: then people would see nothing new. Without a new list,
        // there is no next page.
      } while (
        this.#emOrdem !== antes &&
        !this.state.ehPaginaFinal &&
        this.state.itens.every(({ id }) => vistos.has(id))
      );
    });
  }

  private atualizar(
    { lista }: { readonly lista: ListaPublicada<T> },
    execucao: Execucao<ListaState<T>>,
  ): void {
    this.#conhecida = true;
    this.#emOrdem = lista.itens;
    this.mudar(execucao, 'ListaAtualizada', { ...lista, itens: this.semMover(lista.itens) });
    // People have dealt with everything on the device, but the back-end has more.
    if (lista.itens.length === 0 && !lista.ehPaginaFinal) this.enviar({ caso: 'CarregarMaisEvent' });
  }

  /** The back-end may order pages differently. Items that come with a later page go below those that were there. */
  private semMover(itens: readonly T[]): readonly T[] {
    const naVez = this.#vindosNaVez;
    const vistos = new Set(this.state.itens.map(({ id }) => id));
    if (vistos.size > 0 && this.emCurso('CarregarMaisEvent')) {
      for (const { id } of itens) if (!vistos.has(id)) naVez.set(id, this.#vezes);
    }
    if (naVez.size === 0) return itens;
    return [...itens].sort((a, b) => (naVez.get(a.id) ?? 0) - (naVez.get(b.id) ?? 0));
  }

  /** Puts later pages in their place, which would move rows while people look at them. */
  private arrumar(_: unknown, { emitir }: Execucao<ListaState<T>>): void {
    this.fonte.deixar?.();
    if (this.#vindosNaVez.size === 0) return;
    this.#vindosNaVez.clear();
    emitir({ ...this.state, itens: this.#emOrdem });
  }

  /** Long lists are not compared record by record. */
  protected override mesmoEstado(a: ListaState<T>, b: ListaState<T>): boolean {
    return a.itens === b.itens && a.ehPaginaFinal === b.ehPaginaFinal;
  }
}
