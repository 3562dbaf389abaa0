import { ehObjeto, type Objeto } from '#/base/leitura';
import {
  type Classe,
  comPadrao,
  dataHora,
  dentroDe,
  inteiro,
  lista,
  logico,
  modelo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';
import { Despesa, ItemDePlanejamento, type ItemDePlano, RateioCentroDeCusto } from './despesas';
import { Empresa } from './empresas';
import { Devolucao, Pagamento } from './pagamentos';
import { PerfilDePolitica, PoliticaDoPlano } from './politicas';
import { ServicoDoPlano } from './servicosDoPlano';
import { UsuarioExpense } from './usuarios';

/** A currency for plans and expenses. */
export class Moeda extends modelo('Moeda', { codigo: texto(), nome: texto() }, { tipo: 26 }) {}

export class TipoDePlano extends modelo(
  'TipoDePlano',
  {
    id: inteiro(),
    nome: texto(),
    categoria: opcional(texto()),
    moeda: opcional(texto({ nada: '' })),
    perfilPolitica: opcional(registro(() => PerfilDePolitica)),
  },
  { tipo: 32 },
) {}

/** One option of an extra field. */
export class ItemDeCampoExtra extends modelo(
  'ItemDeCampoExtra',
  { nome: opcional(texto({ lerDe: dentroDe('valor', 'nome') })) },
  { tipo: 75 },
) {}

/** Inside a plan, an extra field names itself under "valor". */
const doCampoExtra = (chave: string) => (json: Objeto) =>
  (ehObjeto(json['valor']) ? json['valor'] : json)[chave];

/** A field that a company adds to its plans. */
export class CampoExtra extends modelo(
  'CampoExtra',
  {
    id: inteiro({ lerDe: doCampoExtra('id') }),
    nome: opcional(texto({ lerDe: doCampoExtra('nome') })),
    itens: comPadrao(
      lista(() => ItemDeCampoExtra),
      [],
    ),
    /** The company and the plan that it came with. */
    empresa: opcional(registro(() => Empresa, { json: false, comparado: false })),
    idsPlanos: comPadrao(lista(inteiro(), { json: false }), []),
    obrigatorio: opcional(logico()),
  },
  { tipo: 74 },
) {
  /** Of their companies, only the ids and those of their groups are compared. */
  override igualA(outro: unknown): boolean {
    return (
      outro instanceof CampoExtra &&
      super.igualA(outro) &&
      this.empresa?.id === outro.empresa?.id &&
      this.empresa?.grupo?.id === outro.empresa?.grupo?.id
    );
  }
}

export class AutorizacaoDoPlano extends modelo(
  'AutorizacaoDoPlano',
  {
    id: inteiro(),
    idItem: opcional(inteiro()),
    tokenAutorizacao: opcional(texto()),
    autorizadorNotificado: opcional(registro(() => UsuarioExpense)),
  },
  { tipo: 17 },
) {}

const usuarioDesconhecido = (): UsuarioExpense =>
  new UsuarioExpense({
    id: 0,
    nome: 'Desconhecido',
    primeiroNome: 'Desconhecido',
    sobrenome: 'Desconhecido',
  });

export class HistoricoDoPlano extends modelo(
  'HistoricoDoPlano',
  {
    id: inteiro(),
    data: dataHora(),
    operacao: texto(),
    usuarioPlano: comPadrao(
      registro(() => UsuarioExpense, { json: 'usuario' }),
      usuarioDesconhecido,
    ),
  },
  { tipo: 24 },
) {}

/** The part of a plan that is copied into its payments, returns and extra fields. */
interface PlanoEmLeitura {
  readonly id: number;
  readonly empresa: Empresa;
  readonly despesas: readonly Despesa[];
  readonly planejamento: readonly ItemDePlanejamento[];
}

/** Reads a list, and adds to each of its records something from the plan around it. */
const lerCada = <T>(classe: Classe<T>, itens: unknown, completar: (item: T) => T): unknown =>
  Array.isArray(itens)
    ? lista(() => classe)
        .deJson(itens)
        .map(completar)
    : itens;

/** What payments and returns get from their plan: its id, and the items that they may settle. */
function doPlano(json: Objeto, lidos: Objeto) {
  const { id: idPlano, despesas, planejamento } = lidos as unknown as PlanoEmLeitura;
  return {
    idPlano,
    despesas: json['despesas'] ? despesas : undefined,
    planejamento: json['itensDePlanejamento'] ? planejamento : undefined,
  };
}

/** A trip's or a period's expenses, with all that belongs to them. */
export class Plano extends modelo(
  'Plano',
  {
    id: inteiro(),
    favorecido: registro(() => UsuarioExpense),
    solicitante: registro(() => UsuarioExpense),
    titulo: texto({ json: 'nome' }),
    totalDespesas: real({ json: 'totalDeDespesas' }),
    totalPlanejamento: real({ json: 'totalPlanejado' }),
    moeda: texto(),
    inicio: dataHora({ json: 'dataInicio' }),
    fim: dataHora({ json: 'dataFim' }),
    status: texto(),
    planejamento: comPadrao(
      lista(() => ItemDePlanejamento, { json: 'itensDePlanejamento' }),
      [],
    ),
    despesas: comPadrao(
      lista(() => Despesa),
      [],
    ),
    servicos: comPadrao(
      lista(() => ServicoDoPlano),
      [],
    ),
    quantidadePoliticasCumpridas: inteiro({ comparado: false }),
    quantidadePoliticasVioladas: inteiro({ comparado: false }),
    autorizacoes: comPadrao(
      lista(() => AutorizacaoDoPlano),
      [],
    ),
    historico: comPadrao(
      lista(() => HistoricoDoPlano, { json: 'historicos' }),
      [],
    ),
    dataPrestacaoDeContas: opcional(dataHora()),
    empresa: registro(() => Empresa),
    tipoPlano: registro(() => TipoDePlano, { json: 'tipo' }),
    devolucoes: comPadrao(
      lista(() => Devolucao, {
        lerDe: (json, lidos) =>
          lerCada(Devolucao, json['devolucoes'], (item) => item.copyWith(doPlano(json, lidos))),
      }),
      [],
    ),
    pagamentos: comPadrao(
      lista(() => Pagamento, {
        lerDe: (json, lidos) =>
          lerCada(Pagamento, json['pagamentos'], (item) => item.copyWith(doPlano(json, lidos))),
      }),
      [],
    ),
    politicas: comPadrao(
      lista(() => PoliticaDoPlano),
      [],
    ),
    dataCriacao: opcional(dataHora()),
    descricao: opcional(texto()),
    centrosDeCusto: comPadrao(
      lista(() => RateioCentroDeCusto),
      [],
    ),
    atividade: opcional(texto({ lerDe: dentroDe('atividade', 'nome') })),
    camposExtras: comPadrao(
      lista(() => CampoExtra, {
        lerDe: ({ camposExtras }, lidos) => {
          const { id, empresa } = lidos as unknown as PlanoEmLeitura;
          return lerCada(CampoExtra, camposExtras, (campo) => campo.copyWith({ empresa, idsPlanos: [id] }));
        },
      }),
      [],
    ),
    projeto: opcional(texto({ lerDe: dentroDe('projeto', 'nome') })),
    motivo: opcional(texto({ lerDe: dentroDe('motivo', 'nome') })),
    fornecedor: opcional(texto({ lerDe: dentroDe('fornecedor', 'nome') })),
    permiteAdicionarNovaDespesa: comPadrao(logico(), true),
  },
  { tipo: 5 },
) {
  /** Only what a new plan is made of: the rest comes from the back-end. */
  override toJson(): Record<string, unknown> {
    const { favorecido, solicitante, nome, moeda, dataInicio, dataFim, status, empresa, tipo } =
      super.toJson();
    return { favorecido, solicitante, nome, moeda, dataInicio, dataFim, status, empresa, tipo };
  }

  get estaAberto(): boolean {
    return this.status.toLowerCase() === 'aberto';
  }
  /** Expenses of some types need none. */
  get despesasSemFormaDePagamento(): readonly Despesa[] {
    return this.despesas.filter(({ formaDePagamento, tipo }) => !formaDePagamento && !tipo?.semValorContabil);
  }

  get temDespesaCriada(): boolean {
    return this.temAberto(this.despesas, 'Criado');
  }
  get temDespesaEmAutorizacao(): boolean {
    return this.temAberto(this.despesas, 'Autorizacao');
  }
  get temPlanejamentoCriado(): boolean {
    return this.temAberto(this.planejamento, 'Criado');
  }
  get temPlanejamentoEmAutorizacao(): boolean {
    return this.temAberto(this.planejamento, 'Autorizacao');
  }
  get semPlanejamentoPendente(): boolean {
    return !this.temPlanejamentoEmAutorizacao && !this.temPlanejamentoCriado;
  }

  /** Whether approvers have been asked already, and can only be asked again. */
  get ehReenvio(): boolean {
    return this.temPlanejamentoEmAutorizacao || (!this.temPlanejamentoCriado && this.temDespesaEmAutorizacao);
  }
  /** The back-end's word for the first request or for asking again. */
  get tipoDeSolicitacao(): 'ReenvioSolicitacaoAutorizacao' | 'SolicitacaoAutorizacao' {
    return this.ehReenvio ? 'ReenvioSolicitacaoAutorizacao' : 'SolicitacaoAutorizacao';
  }

  /** What can be sent to the approvers now: planned items before expenses. */
  get itensPendentes(): readonly ItemDePlano[] {
    const procurado = this.ehReenvio ? 'autorizacao' : 'criado';
    const pendente = ({ status }: ItemDePlano) => status.toLowerCase() === procurado;
    if (!this.semPlanejamentoPendente) return this.planejamento.filter(pendente);
    return this.temDespesaEmAutorizacao || this.temDespesaCriada ? this.despesas.filter(pendente) : [];
  }

  itemDoPlanoPorId(id: number): ItemDePlano | undefined {
    const comId = (item: ItemDePlano) => item.id === id;
    return this.despesas.find(comId) ?? this.planejamento.find(comId);
  }

  private temAberto(itens: readonly ItemDePlano[], status: string): boolean {
    return this.estaAberto && itens.some((item) => item.status === status);
  }
}
