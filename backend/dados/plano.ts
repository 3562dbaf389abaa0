import type { DataHora } from '#/base/DataHora';
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { cotacao } from './cotacao';
import { type Pedido, segmentosDe, tituloDoPedido } from './pedidos';
import { acompanha } from './perfisDeAcesso';
import type { Pessoa } from './pessoas';

export interface Despesa extends Registro<'Despesa'> {
  /** The id of the payment that refunds the expense. */
  idPagamento?: number;
}
export type ItemDePlanejamento = Registro<'ItemDePlanejamento'>;
export type ItemDePlano = Despesa | ItemDePlanejamento;
export type StatusDoItem = 'Criado' | 'Autorizacao' | 'Conferencia' | 'Autorizado' | 'Pago' | 'Negado';

type Cabecalho = Pick<
  Registro<'Plano'>,
  | 'id'
  | 'nome'
  | 'moeda'
  | 'dataInicio'
  | 'dataFim'
  | 'dataCriacao'
  | 'descricao'
  | 'tipo'
  | 'centrosDeCusto'
  | 'atividade'
  | 'projeto'
  | 'motivo'
  | 'fornecedor'
  | 'camposExtras'
  | 'permiteAdicionarNovaDespesa'
> & {
  readonly empresa?: Registro<'Empresa'>;
  readonly favorecido: Pessoa;
  readonly solicitante?: Pessoa;
  /** The ids of the people who audit the plan's expenses and who pay them. */
  readonly idConferente?: number;
  readonly idPagador?: number;
  readonly modoFluxoAutorizacao?: string;
  readonly recusaDespesas?: boolean;
};

/**
 * Rounds to cents, half a cent upwards. Without `toPrecision` this would fail for 18.525,
 * which is stored as 18.524999….
 */
export const centavos = (valor: number): number => Math.round(Number((valor * 100).toPrecision(12))) / 100;

/** The sum of the items in the plan's currency. */
export const totalDe = (itens: readonly ItemDePlano[]): number =>
  centavos(
    itens.reduce(
      (soma, { valor, valorConferido = valor }) => soma + (valorConferido.totalConvertido ?? 0),
      0,
    ),
  );

/** Makes a plan. Its totals are calculated from its contents. */
export function criarPlano(cabecalho: Cabecalho) {
  const { favorecido } = cabecalho;
  return {
    solicitante: favorecido,
    idConferente: 10,
    idPagador: 11,
    modoFluxoAutorizacao: 'MapaDeAutorizacao',
    recusaDespesas: false,
    empresa: favorecido.empresa as Registro<'Empresa'>,
    ...cabecalho,
    status: 'Aberto' as 'Aberto' | 'Fechado',
    dataPrestacaoDeContas: undefined as DataHora | undefined,
    despesas: [] as Despesa[],
    itensDePlanejamento: [] as ItemDePlanejamento[],
    servicos: [] as Registro<'ServicoDoPlano'>[],
    autorizacoes: [] as Registro<'AutorizacaoDoPlano'>[],
    historicos: [] as Registro<'HistoricoDoPlano'>[],
    pagamentos: [] as Registro<'Pagamento'>[],
    devolucoes: [] as Registro<'Devolucao'>[],
    politicas: [] as Registro<'PoliticaDoPlano'>[],
    get totalDeDespesas(): number {
      return totalDe(this.despesas);
    },
    get totalPlanejado(): number {
      return totalDe(this.itensDePlanejamento);
    },
    get quantidadePoliticasCumpridas(): number {
      return this.politicas.filter(({ status }) => status === 'Cumprida').length;
    },
    get quantidadePoliticasVioladas(): number {
      return this.politicas.filter(({ status }) => status === 'Violada').length;
    },
  };
}
export type Plano = ReturnType<typeof criarPlano>;

/** The id for a part of a plan. It begins with the plan's id, so it is the same at each start. */
export const idNoPlano = ({ id }: Plano, grupo: number, posicao: number): number =>
  id * 1000 + grupo * 100 + posicao;

export function registrarNoHistorico(
  plano: Plano,
  operacao: string,
  data: DataHora,
  usuario: Pessoa | undefined,
): void {
  plano.historicos.push({ id: idNoPlano(plano, 0, plano.historicos.length), data, operacao, usuario });
}

/** Links a travel service to a plan, and adds a planned item with its price. */
export function vincular(
  dados: Dados,
  plano: Plano,
  servico: Registro<'ServicoDoPlano'>,
  item: Pick<ItemDePlanejamento, 'id' | 'nome' | 'data' | 'dataFim'> & { readonly total: number },
): Registro<'ServicoDoPlano'> {
  const { total, ...resto } = item;
  const vinculado = { ...servico, idPlano: plano.id, excluido: false };
  plano.servicos.push(vinculado);
  plano.itensDePlanejamento.push({
    ...resto,
    valor: { valorBase: total, total, totalConvertido: centavos(total * cotacao(dados, 'BRL', plano.moeda)) },
    moeda: 'BRL',
    status: 'Criado',
    servico: vinculado,
    idPlano: plano.id,
  });
  return vinculado;
}

export function vincularPedido(
  dados: Dados,
  plano: Plano,
  pedido: Pedido,
  idDoItem?: number,
): Registro<'ServicoDoPlano'> {
  const posicao = plano.servicos.length;
  const [primeiro] = segmentosDe(pedido);
  pedido.idPlano = plano.id;
  return vincular(
    dados,
    plano,
    {
      id: idNoPlano(plano, 1, posicao),
      tipo: pedido.tipoServico,
      viagem: pedido,
      dataPedido: pedido.dataCriacao,
      idViagem: pedido.id,
      idPedido: pedido.id,
    },
    {
      id: idDoItem ?? idNoPlano(plano, 2, posicao),
      nome: tituloDoPedido(pedido),
      data: primeiro?.dataInicio ?? plano.dataInicio,
      dataFim: primeiro?.dataFim,
      total: pedido.reservaEscolhida?.total ?? 0,
    },
  );
}

export const participa = ({ favorecido, solicitante }: Plano, idUsuario: number): boolean =>
  favorecido.id === idUsuario || solicitante.id === idUsuario;

export const podeVer = (plano: Plano, usuario: Pessoa): boolean =>
  participa(plano, usuario.id) || acompanha(usuario, plano.empresa.id);

export const itensDe = ({ despesas, itensDePlanejamento }: Plano): ItemDePlano[] => [
  ...despesas,
  ...itensDePlanejamento,
];

const esperam = (plano: Plano, status: StatusDoItem): boolean =>
  itensDe(plano).some((item) => item.status === status);

/** Whether the plan waits for this person's approval. */
export const esperaAutorizacaoDe = (plano: Plano, idUsuario: number): boolean =>
  plano.autorizacoes.some(
    ({ autorizadorNotificado, idItem }) =>
      autorizadorNotificado?.id === idUsuario &&
      itensDe(plano).some(({ id, status }) => id === idItem && status === 'Autorizacao'),
  );

export const esperaConferenciaDe = (plano: Plano, idUsuario: number): boolean =>
  plano.idConferente === idUsuario && esperam(plano, 'Conferencia');

/** Whether a violated policy blocks the plan. Not if somebody has unlocked it. */
export const estaBloqueada = ({
  status,
  tratamento,
  desbloqueadoPor,
}: Registro<'PoliticaDoPlano'>): boolean =>
  status === 'Violada' && tratamento === 'bloqueia' && !desbloqueadoPor;
