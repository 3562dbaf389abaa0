import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { ResultadoAutorizacaoPlano } from '#/models/autorizacoes';
import { Plano } from '#/models/planos';

const CAMPOS =
  'id,nome,favorecido,solicitante,totalDeDespesas,totalPlanejado,moeda,datainicio,datafim,status,despesas,' +
  'itensDePlanejamento,servicos,quantidadePoliticasCumpridas,quantidadePoliticasVioladas,historico,' +
  'dataPrestacaoDeContas,empresa,tipo,devolucoes,pagamentos,autorizacoes,politicas';

/** The requests for plans that wait for approval. */
export class AutorizacoesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  /** All plans that wait for this person's approval. */
  async consultarAutorizacoes(idUsuario: number): Promise<readonly Plano[]> {
    const path = `${idUsuario}/getAutorizacoes/666`;
    const resposta = await this.executarGet({ path, query: { $select: CAMPOS } });
    return this.converterLista(Plano, this.validarResposta(resposta));
  }

  /** Approves a plan. Plans contain the token percent-encoded; give it decoded. */
  async autorizarPorDispositivoMovel(idPlano: number, token: string): Promise<ResultadoAutorizacaoPlano> {
    const path = `${idPlano}/AutorizacaoPorDispositivoMovel`;
    const resposta = await this.executarPost({ path, body: { token } });
    return this.converterObjeto(ResultadoAutorizacaoPlano, this.validarResposta(resposta));
  }
}
