import { DataHora } from '#/base/DataHora';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { TipoDeItemDePlano } from '#/models/politicas';
import { recusaDaDespesaPorKm } from './recusaDaDespesaPorKm';

/** The date from which types are asked for: half a year ago. It stays the same as long as the app runs. */
const INICIO = DataHora.agora().mais({ dias: -180 }).toJSON();

/** The most types that one search gives. */
export const TIPOS_POR_PESQUISA = 50;

/** The requests for types of expenses. */
export class TiposItemPlanoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/tiposItemPlano';

  /** The first fifty types, or the first fifty whose names contain the text. */
  async pesquisar(nome?: string): Promise<readonly TipoDeItemDePlano[]> {
    const resposta = await this.executarGet({ query: { top: TIPOS_POR_PESQUISA, nome } });
    return this.converterLista(TipoDeItemDePlano, this.validarResposta(resposta));
  }

  /** All types that this plan accepts. */
  async consultarDoPlano(idPlano: number): Promise<readonly TipoDeItemDePlano[]> {
    const resposta = await this.executarGet({ query: { classe: 'Despesa', idPlano } });
    return this.converterLista(TipoDeItemDePlano, this.validarResposta(resposta));
  }

  /** The type for recorded drives, if the back-end has one. */
  async consultarTipoPadrao(): Promise<TipoDeItemDePlano | undefined> {
    const resposta = await this.executarGet({
      query: { tipoPadraoParaDespesaPorkM: true, inicio: INICIO },
    });
    // An empty text means that there is none.
    return this.converter(this.validarResposta(resposta, recusaDaDespesaPorKm), (json) =>
      json === '' ? undefined : TipoDeItemDePlano.fromJson(json),
    );
  }
}
