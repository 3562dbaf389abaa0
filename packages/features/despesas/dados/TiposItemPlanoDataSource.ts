import { DataHora } from '#/base/DataHora';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { TipoDeItemDePlano } from '#/models/politicas';
import { recusaDaDespesaPorKm } from './recusaDaDespesaPorKm';

/** Half a year back; the same for as long as the app runs. */
const INICIO = DataHora.agora().mais({ dias: -180 }).toJSON();

/** Types of expenses. */
export class TiposItemPlanoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/tiposItemPlano';

  /** The first fifty, or the first fifty with this in their name. */
  async pesquisar(nome?: string): Promise<readonly TipoDeItemDePlano[]> {
    const resposta = await this.executarGet({ query: { top: 50, nome } });
    return this.converterLista(TipoDeItemDePlano, this.validarResposta(resposta));
  }

  /** All that this plan takes. */
  async consultarDoPlano(idPlano: number): Promise<readonly TipoDeItemDePlano[]> {
    const resposta = await this.executarGet({ query: { classe: 'Despesa', idPlano } });
    return this.converterLista(TipoDeItemDePlano, this.validarResposta(resposta));
  }

  /** The type that recorded trips get by themselves, where there is one. */
  async consultarTipoPadrao(): Promise<TipoDeItemDePlano | undefined> {
    const resposta = await this.executarGet({
      query: { tipoPadraoParaDespesaPorkM: true, inicio: INICIO },
    });
    // An empty text stands for none.
    return this.converter(this.validarResposta(resposta, recusaDaDespesaPorKm), (json) =>
      json === '' ? undefined : TipoDeItemDePlano.fromJson(json),
    );
  }
}
