import { Bloc, type Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { FonteDeAutorizacoes } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';

/** How one approval goes on. */
export type Andamento<R> =
  | { readonly caso: 'autorizando' | 'semConexao' }
  | { readonly caso: 'autorizado'; readonly resultado: R }
  | { readonly caso: 'falha'; readonly erro: unknown };

interface AutorizarEvent<T> {
  readonly caso: 'AutorizarEvent';
  /** As the person who approves it has seen it. */
  readonly visto: T;
}

interface AutorizacaoState<R> {
  readonly caso: 'AutorizacaoState';
  /** The latest of each plan or travel order, by its id. */
  readonly andamentos: ReadonlyMap<number, Andamento<R>>;
}

/** Gives approvals. They go on behind whatever people do meanwhile, and none is sent while its own is on the way. */
export class AutorizacaoBloc<T extends { readonly id: number }, R> extends Bloc<
  AutorizarEvent<T>,
  AutorizacaoState<R>
> {
  constructor(
    private readonly fonte: FonteDeAutorizacoes<T, R>,
    private readonly idUsuario: number,
    private readonly connectivity: ConnectivityService,
  ) {
    super({ caso: 'AutorizacaoState', andamentos: new Map() });
    this.tratar({ AutorizarEvent: this.autorizar });
  }

  private async autorizar(
    { visto }: AutorizarEvent<T>,
    { emitir, relatar }: Execucao<AutorizacaoState<R>>,
  ): Promise<void> {
    const { id } = visto;
    if (this.state.andamentos.get(id)?.caso === 'autorizando') return;
    const contar = (andamento: Andamento<R>) =>
      emitir({ ...this.state, andamentos: new Map(this.state.andamentos).set(id, andamento) });
    contar({ caso: 'autorizando' });
    if (!(await this.connectivity.isConnected())) return contar({ caso: 'semConexao' });
    let resultado: R;
    try {
      resultado = await this.fonte.autorizar(visto, this.idUsuario);
    } catch (erro) {
      contar({ caso: 'falha', erro });
      relatar(erro);
      // Others may have decided, or taken it back.
      return this.fonte.sincronizar(this.idUsuario);
    }
    contar({ caso: 'autorizado', resultado });
    // It is given, whatever the device makes of it.
    await this.fonte.retirar(id);
  }
}
