import type { Observable } from 'rxjs';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { LocalStore } from '#/core/store/LocalStore';
import { Plano } from '#/models/planos';
import type { FonteDeObjetos } from './ObjetosDosEventos';

const CAMPOS =
  'id,nome,favorecido,solicitante,totalDeDespesas,totalPlanejado,moeda,datainicio,datafim,status,despesas,' +
  'itensDePlanejamento,servicos,quantidadePoliticasCumpridas,quantidadePoliticasVioladas,historico,' +
  'dataPrestacaoDeContas,empresa,tipo,devolucoes,pagamentos,politicas,dataCriacao,descricao,atividade,' +
  'camposExtras,projeto,motivo,fornecedor,centrosDeCusto,permiteAdicionarNovaDespesa,autorizacoes';

export class PlanosPorIdsDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  async consultar(ids: readonly number[]): Promise<readonly Plano[]> {
    const query = { $select: CAMPOS, $basic: null, identificadores: ids };
    return this.converterLista(Plano, this.validarResposta(await this.executarGet({ query })));
  }
}

/** Plans that events are about, in the box of the list they belong to: one's own, to approve, to audit. */
export class PlanosDosEventos implements FonteDeObjetos<Plano> {
  constructor(
    private readonly planos: PlanosPorIdsDataSource,
    private readonly store: LocalStore<Plano, number>,
    readonly alteracoes?: Observable<unknown> | undefined,
  ) {}

  consultarTodos(): Promise<readonly Plano[]> {
    return this.store.fetchAll();
  }

  async buscar(ids: readonly number[]): Promise<void> {
    await this.store.add(await this.planos.consultar(ids));
  }
}
