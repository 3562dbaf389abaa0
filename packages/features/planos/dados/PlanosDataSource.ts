import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { ITENS_POR_PAGINA } from '#/core/paginacao/ListaPaginada';
import { Plano } from '#/models/planos';

const CAMPOS =
  'id,nome,favorecido,solicitante,totalDeDespesas,totalPlanejado,moeda,datainicio,datafim,status,despesas,' +
  'itensDePlanejamento,servicos,quantidadePoliticasCumpridas,quantidadePoliticasVioladas,historico,' +
  'dataPrestacaoDeContas,empresa,tipo,devolucoes,pagamentos,politicas,dataCriacao,descricao,atividade,' +
  'camposExtras,projeto,motivo,fornecedor,centrosDeCusto,permiteAdicionarNovaDespesa,autorizacoes';

interface ConsultaDePlanos {
  /** Counts from 1. */
  readonly pagina?: number;
  /** Only plans that this person asked for or benefits from. */
  readonly idUsuario?: number | undefined;
  /** Only plans that wait for this auditor. */
  readonly idConferente?: number | undefined;
  /** Only plans with this text in their title, the newest first. */
  readonly texto?: string;
  readonly numeroPlano?: string;
  /** The latest first. */
  readonly ordenacao?: 'DataInicio' | undefined;
}

/** One query for every list of plans. */
function montarConsultaPlanos({
  pagina = 1,
  idUsuario,
  idConferente,
  texto,
  numeroPlano,
  ordenacao,
}: ConsultaDePlanos) {
  const ordem = texto ? 'Plano' : ordenacao;
  return {
    $top: ITENS_POR_PAGINA,
    $skip: (pagina - 1) * ITENS_POR_PAGINA,
    $select: CAMPOS,
    idSolicitanteOuFavorecido: idUsuario || undefined,
    idConferente: idConferente || undefined,
    descricao: texto || undefined,
    NumeroPlano: numeroPlano,
    ordenacao: ordem,
    ordem: ordem && 'Decrescente',
  };
}

export class PlanosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  async consultarPlanos(consulta: ConsultaDePlanos): Promise<readonly Plano[]> {
    const resposta = await this.executarGet({ query: montarConsultaPlanos(consulta) });
    return this.converterLista(Plano, this.validarResposta(resposta));
  }

  async consultarPorIds(ids: readonly number[]): Promise<readonly Plano[]> {
    const query = { $select: CAMPOS, $basic: null, identificadores: ids };
    return this.converterLista(Plano, this.validarResposta(await this.executarGet({ query })));
  }

  async consultarPorId(id: number): Promise<Plano> {
    return this.converterObjeto(Plano, this.validarResposta(await this.executarGet({ path: id })));
  }
}
