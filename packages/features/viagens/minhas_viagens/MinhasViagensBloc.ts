import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PedidoRepository, type PedidosAtualizados } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

type MinhasViagensEvent =
  | {
      readonly caso:
        | 'CarregarMinhasViagensEvent'
        | 'SincronizarMinhasViagensEvent'
        | 'CarregarMaisMinhasViagensEvent'
        | 'AlternarSemPlanoVinculadoEvent';
    }
  | ({ readonly caso: 'PedidosAtualizadosEvent' } & PedidosAtualizados)
  /** Or leaves it out again. */
  | { readonly caso: 'SelecionarPedidoEvent'; readonly id: number };

export interface MinhasViagensState {
  readonly caso:
    | 'MinhasViagensInicialState'
    | 'CarregandoMinhasViagensState'
    | 'MinhasViagensCarregadasState'
    | 'FalhaAoCarregarMinhasViagensState'
    | 'SincronizandoMinhasViagensState'
    | 'MinhasViagensSincronizadasState'
    | 'FalhaAoSincronizarMinhasViagensState'
    | 'CarregandoMaisViagensState'
    | 'MaisViagensCarregadasState'
    | 'FalhaAoCarregarMaisViagensState'
    | 'SemConexaoState';
  /** The latest trip first. */
  readonly pedidos: readonly Pedido[];
  readonly ehUltimaPagina: boolean;
  readonly ultimaSincronizacao?: DataHora | undefined;
  /** People see only what no plan has yet, and choose of it what to link to one. */
  readonly somenteSemPlano: boolean;
  readonly selecionados: readonly number[];
}

const INICIAL: MinhasViagensState = {
  caso: 'MinhasViagensInicialState',
  pedidos: [],
  ehUltimaPagina: false,
  somenteSemPlano: false,
  selecionados: [],
};

const SINCRONIZACAO = {
  fazendo: 'SincronizandoMinhasViagensState',
  feito: 'MinhasViagensSincronizadasState',
  falha: 'FalhaAoSincronizarMinhasViagensState',
  semConexao: 'SemConexaoState',
} as const;

const MAIS = {
  fazendo: 'CarregandoMaisViagensState',
  feito: 'MaisViagensCarregadasState',
  falha: 'FalhaAoCarregarMaisViagensState',
  semConexao: 'SemConexaoState',
} as const;

type Executando = Execucao<MinhasViagensState>;

interface Colaboradores {
  readonly pedidos: PedidoRepository;
  readonly connectivity: ConnectivityService;
  readonly auxiliar: AuxiliarDeSincronizacao;
  readonly usuario: Pick<UsuarioBloc, 'state'>;
}

/** A person's travel orders. What they have chosen to link is still chosen when they come back. */
export class MinhasViagensBloc extends Bloc<MinhasViagensEvent, MinhasViagensState> {
  static readonly receita = doLogin(
    (ler) =>
      new MinhasViagensBloc({
        pedidos: ler(PedidoRepository),
        connectivity: ler(ConnectivityService),
        auxiliar: ler(AuxiliarDeSincronizacao),
        usuario: ler(UsuarioBloc),
      }),
  );

  constructor(private readonly com: Colaboradores) {
    super(INICIAL);
    this.tratar({
      CarregarMinhasViagensEvent: [this.carregar, descartavel],
      SincronizarMinhasViagensEvent: [this.sincronizar, agrupavel],
      CarregarMaisMinhasViagensEvent: [this.carregarMais, descartavel],
      PedidosAtualizadosEvent: this.atualizar,
      AlternarSemPlanoVinculadoEvent: this.alternarFiltro,
      SelecionarPedidoEvent: this.selecionar,
    });
    const assinaturas = [
      com.pedidos.pedidosAtualizados.subscribe((atualizados) =>
        this.enviar({ caso: 'PedidosAtualizadosEvent', ...atualizados }),
      ),
      com.connectivity.statusStream.subscribe(() => {
        if (this.state !== INICIAL) this.enviar({ caso: 'SincronizarMinhasViagensEvent' });
      }),
    ];
    this.aoFechar(() => {
      for (const assinatura of assinaturas) assinatura.unsubscribe();
    });
  }

  /** Orders are equal whatever became of their bookings, and of what people marked: here another object counts. */
  protected override mesmoEstado(a: MinhasViagensState, b: MinhasViagensState): boolean {
    return a.pedidos === b.pedidos && iguais({ ...a, pedidos: [] }, { ...b, pedidos: [] });
  }

  /** Shows what is on the device at once, then asks for what is new. */
  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    const { pedidos } = this.com;
    if (this.state.pedidos.length === 0) {
      this.mudar(execucao, 'CarregandoMinhasViagensState');
      try {
        this.mudar(execucao, 'MinhasViagensCarregadasState', {
          pedidos: await pedidos.consultarPedidosOrdenados(),
          ehUltimaPagina: await pedidos.ehUltimaPagina(),
        });
      } catch (erro) {
        this.mudar(execucao, 'FalhaAoCarregarMinhasViagensState');
        execucao.relatar(erro);
      }
    }
    this.enviar({ caso: 'SincronizarMinhasViagensEvent' });
  }

  private async sincronizar(_: unknown, execucao: Executando): Promise<void> {
    const { pedidos, connectivity, auxiliar, usuario } = this.com;
    const quem = usuario.state.usuario;
    if (!quem || auxiliar.consultadoHaMenosDe(this.state.ultimaSincronizacao)) return;
    const foi = await this.agir(execucao, connectivity, SINCRONIZACAO, async () => {
      await pedidos.sincronizar(quem);
      return { ultimaSincronizacao: DataHora.agora() };
    });
    if (foi) await pedidos.completarAeroportos(this.state.pedidos);
  }

  private async carregarMais(_: unknown, execucao: Executando): Promise<void> {
    const { pedidos, connectivity, usuario } = this.com;
    const quem = usuario.state.usuario;
    if (!quem) return;
    await this.agir(execucao, connectivity, MAIS, async () => {
      await pedidos.carregarMais(quem);
      return {};
    });
  }

  private atualizar({ pedidos, ehUltimaPagina }: PedidosAtualizados, { emitir }: Executando): void {
    const { state } = this;
    const livres = new Set(pedidos.flatMap(({ id, idPlano }) => (idPlano === undefined ? id : [])));
    emitir({
      ...state,
      pedidos: mesmosItens(pedidos, state.pedidos) ? state.pedidos : pedidos,
      ehUltimaPagina,
      // What has been linked meanwhile is no longer to be linked.
      selecionados: state.selecionados.filter((id) => livres.has(id)),
    });
  }

  private alternarFiltro(_: unknown, { emitir }: Executando): void {
    emitir({ ...this.state, somenteSemPlano: !this.state.somenteSemPlano });
  }

  private selecionar({ id }: { readonly id: number }, { emitir }: Executando): void {
    const outros = this.state.selecionados.filter((outro) => outro !== id);
    const estava = outros.length < this.state.selecionados.length;
    emitir({ ...this.state, selecionados: estava ? outros : [...outros, id] });
  }
}

const mesmosItens = (a: readonly unknown[], b: readonly unknown[]): boolean =>
  a.length === b.length && a.every((item, i) => item === b[i]);
