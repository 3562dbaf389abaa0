import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { FluxoDeAutorizacao } from '#/models/autorizacoes';
import type { ItemDePlano } from '#/models/despesas';
import { Plano } from '#/models/planos';
import type { UsuarioExpense } from '#/models/usuarios';
import { recusaDaSolicitacao } from './recusaDaSolicitacao';

/** An item that needs approval, with the person who should give it. */
export interface ItemAutorizador {
  readonly item: ItemDePlano;
  /** If undefined, the back-end asks everybody who can approve it. */
  readonly autorizador?: UsuarioExpense | undefined;
  /** The id of the approval for which the item waits already. */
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

/** The requests with which travellers ask for approval: of planned items before a trip, and of expenses after it. */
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
   * Requests what the plan needs next. For expenses, the back-end answers with the changed plan. In all other cases
   * this gives the old one, which must then be fetched anew.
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
