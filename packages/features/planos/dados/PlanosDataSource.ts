import { GeneralException } from '#/base/falhas';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { Plano } from '#/models/planos';
import { ServicoDoPlano } from '#/models/servicosDoPlano';
import { recusaDoVinculo } from './recusaDoVinculo';

const CAMPOS =
  'id,nome,favorecido,solicitante,totalDeDespesas,totalPlanejado,moeda,datainicio,datafim,status,despesas,' +
  'itensDePlanejamento,servicos,quantidadePoliticasCumpridas,quantidadePoliticasVioladas,historico,' +
  'dataPrestacaoDeContas,empresa,tipo,devolucoes,pagamentos,politicas,dataCriacao,descricao,atividade,' +
  'camposExtras,projeto,motivo,fornecedor,centrosDeCusto,permiteAdicionarNovaDespesa,autorizacoes';

interface ConsultaDePlanos {
  /** The first page is 1. */
  readonly pagina?: number;
  /** Only plans that this person has requested or that are for them. */
  readonly idUsuario?: number | undefined;
  /** Only plans that wait for this auditor. */
  readonly idConferente?: number | undefined;
  /** Only plans whose titles contain this text, the newest first. */
  readonly texto?: string;
  readonly numeroPlano?: string;
  /** Sorts the plans by their first day, the latest first. */
  readonly ordenacao?: 'DataInicio' | undefined;
}

/** Makes the query for a list of plans. */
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
    ...consultaDaPagina(pagina),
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

  async consultarPlanosPorIds(ids: readonly number[]): Promise<readonly Plano[]> {
    const query = { $select: CAMPOS, $basic: null, identificadores: ids };
    return this.converterAchados(Plano, this.validarResposta(await this.executarGet({ query })));
  }

  async consultarPorId(id: number): Promise<Plano> {
    return this.converterObjeto(Plano, this.validarResposta(await this.executarGet({ path: id })));
  }

  /** Gives the plan as the back-end has stored it, with its id. */
  async criarPlano(plano: Plano): Promise<Plano> {
    return this.converterObjeto(Plano, this.validarResposta(await this.executarPost({ body: plano })));
  }

  /** The plans of a person that can take a travel service or a ride. */
  async consultarPlanosVinculares(
    idUsuario: number,
    { id, tipo, dataPedido, ehCorrida }: ServicoDoPlano,
  ): Promise<readonly Plano[]> {
    if (!dataPedido) throw new GeneralException('Serviço sem a data do pedido');
    const query = {
      idServico: id,
      idCorrida: ehCorrida ? id : undefined,
      tipoServico: tipo,
      // Here the back-end expects a space between date and time.
      dataPedido: dataPedido.toJSON().replace('T', ' '),
      $select: CAMPOS,
      $top: 50,
    };
    const resposta = await this.executarGet({ path: `${idUsuario}/vinculares`, query });
    return this.converterLista(Plano, this.validarResposta(resposta));
  }

  /** Gives the service as a part of the plan. */
  async vincularServico(idPlano: number, { id, tipo, ehCorrida }: ServicoDoPlano): Promise<ServicoDoPlano> {
    const body = { tipo, [ehCorrida ? 'taxi' : 'viagem']: { id } };
    const resposta = await this.executarPost({ path: `${idPlano}/servicos`, body });
    return this.converterObjeto(ServicoDoPlano, this.validarResposta(resposta, recusaDoVinculo));
  }
}
