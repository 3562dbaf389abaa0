import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { FluxoDeAutorizacao } from '#/models/autorizacoes';
import type { ItemDePlano } from '#/models/despesas';
import { Plano } from '#/models/planos';
import type { UsuarioExpense } from '#/models/usuarios';
import { recusaDaSolicitacao } from './recusaDaSolicitacao';

/** An item that is to be approved, and by whom. */
export interface ItemAutorizador {
  readonly item: ItemDePlano;
  /** Without one, the back-end asks all who can approve it. */
  readonly autorizador?: UsuarioExpense | undefined;
  /** The approval that the item already waits for. */
  readonly idAutorizacao?: number | undefined;
}

const pedir = ({ item, autorizador }: ItemAutorizador) => ({
  item: { id: item.id },
  autorizadores: autorizador && [autorizador],
});

const pedirDeNovo = ({ item, autorizador, idAutorizacao }: ItemAutorizador) => ({
  idItem: item.id,
  autorizadorNotificado: autorizador ?? null,
  idAutorizacao: idAutorizacao ?? null,
});

/** Plans as travellers hand them in: planned items before the trip, expenses after it. */
export class SolicitacoesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  async consultarAutorizadoresElegiveis(plano: Plano, idItem: number): Promise<FluxoDeAutorizacao> {
    const itens = plano.semPlanejamentoPendente ? 'despesas' : 'itensDePlanejamento';
    const resposta = await this.executarGet({
      path: `${plano.id}/${itens}/${idItem}/autorizadoresElegiveis`,
      query: { tipoSolicitacao: plano.tipoDeSolicitacao, $top: 30 },
    });
    return this.converterObjeto(FluxoDeAutorizacao, this.validarResposta(resposta));
  }

  /**
   * Asks for what the plan needs next, and gives the plan. It comes back changed only from its accounts;
   * after any other request it must be fetched anew.
   */
  async enviarSolicitacao(plano: Plano, itens: readonly ItemAutorizador[]): Promise<Plano> {
    if (plano.ehReenvio) {
      await this.enviar(`${plano.id}/reenvionotificacoes`, itens.map(pedirDeNovo));
      return plano;
    }
    if (!plano.semPlanejamentoPendente) {
      await this.enviar(`${plano.id}/planejamento`, itens.map(pedir));
      return plano;
    }
    return this.converterObjeto(Plano, await this.enviar(`${plano.id}/prestacaodecontas`, itens.map(pedir)));
  }

  private async enviar(path: string, body: readonly object[]) {
    return this.validarResposta(await this.executarPost({ path, body }), recusaDaSolicitacao);
  }
}
