import { AndamentosBloc } from '#/base/AndamentosBloc';
import type { Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { FonteDeAutorizacoes } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';

interface AutorizarEvent<T> {
  readonly caso: 'AutorizarEvent';
  /** As the person who approves it has seen it. */
  readonly visto: T;
}

/** Gives approvals of plans or travel orders, each known by its id. */
export class AutorizacaoBloc<T extends { readonly id: number }, R> extends AndamentosBloc<
  number,
  AutorizarEvent<T>,
  R
> {
  constructor(
    private readonly fonte: FonteDeAutorizacoes<T, R>,
    private readonly idUsuario: number,
    connectivity: ConnectivityService,
  ) {
    super(connectivity);
    this.tratar({ AutorizarEvent: this.autorizar });
  }

  private async autorizar(
    evento: AutorizarEvent<T>,
    execucao: Execucao<AutorizacaoBloc<T, R>['state']>,
  ): Promise<void> {
    const { visto } = evento;
    const fim = await this.agirCom(visto.id, evento, execucao, () =>
      this.fonte.autorizar(visto, this.idUsuario),
    );
    // It is given, whatever the device makes of it.
    if (fim === 'feito') await this.fonte.retirar(visto.id, this.idUsuario);
    // Others may have decided, or taken it back.
    if (fim === 'falha') await this.fonte.sincronizar(this.idUsuario);
  }
}
