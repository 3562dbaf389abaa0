import { AndamentosBloc } from '#/base/AndamentosBloc';
import type { Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { FonteDeAutorizacoes } from '#/features/autorizacoes/dados/FonteDeAutorizacoes';
import { type Linha, saoAsMesmas } from './diferencas';

interface AutorizarEvent<T> {
  readonly caso: 'AutorizarEvent';
  /** The plan or order as the person saw it who approves it. */
  readonly visto: T;
}

/** Sends approvals of plans or travel orders. */
export class AutorizacaoBloc<T extends { readonly id: number }, R> extends AndamentosBloc<
  number,
  AutorizarEvent<T>,
  R
> {
  constructor(
    private readonly fonte: FonteDeAutorizacoes<T, R>,
    private readonly idUsuario: number,
    conexao: ConnectivityService,
    /** What people see of it. */
    private readonly linhasDe: (visto: T) => readonly Linha[],
  ) {
    super(conexao);
    this.tratar({ AutorizarEvent: this.autorizar });
  }

  private async autorizar(
    evento: AutorizarEvent<T>,
    execucao: Execucao<AutorizacaoBloc<T, R>['state']>,
  ): Promise<void> {
    const { visto } = evento;
    const fim = await this.agirCom(visto.id, evento, execucao, () =>
      this.fonte.autorizar(visto, this.idUsuario, (atual) =>
        saoAsMesmas(this.linhasDe(atual), this.linhasDe(visto)),
      ),
    );
    // Remove it from the list, even if the device has trouble storing that.
    if (fim === 'feito') await this.fonte.retirar(visto.id, this.idUsuario);
    // Fetch the list: others may have decided on it, or withdrawn it.
    if (fim === 'falha') await this.fonte.sincronizar(this.idUsuario);
  }
}
