import { numeroDoTexto } from '#/base/leitura';
import {
  bytes,
  type Classe,
  comPadrao,
  dataHora,
  dentroDe,
  inteiro,
  lista,
  logico,
  mapa,
  modelo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';
import { Pagamento } from './pagamentos';
import { TipoDeItemDePlano } from './politicas';
import { ServicoDoPlano } from './servicosDoPlano';

/** An amount with its total, also in the plan's currency. */
export class ValorConvertido extends modelo(
  'ValorConvertido',
  {
    /** The quantity, where the expense type has a unit price. */
    valorBase: comPadrao(real(), 0),
    total: opcional(real()),
    totalConvertido: opcional(real()),
  },
  { tipo: 9 },
) {
  get naMoedaDoPlano(): number {
    return this.totalConvertido ?? this.total ?? this.valorBase;
  }
}

/** The share of an amount that one cost centre bears. */
export class RateioCentroDeCusto extends modelo(
  'RateioCentroDeCusto',
  {
    id: opcional(inteiro()),
    nome: opcional(texto({ lerDe: dentroDe('centroDeCusto', 'nome') })),
    /** A fraction: 1 is all of it. */
    rateio: comPadrao(real(), 1),
    tipo: opcional(texto()),
    centroDeCusto: opcional(mapa()),
  },
  { tipo: 73 },
) {}

/** The picture of a receipt that was taken offline. */
export class ArquivoDeImagem extends modelo(
  'ArquivoDeImagem',
  { name: texto(), imagem: bytes() },
  { tipo: 34 },
) {
  override igualA(outro: unknown): boolean {
    return this === outro;
  }
}

/** A receipt. One taken offline brings its picture and the expense it belongs to. */
export class Comprovante extends modelo(
  'Comprovante',
  {
    id: inteiro(),
    nome: texto(),
    dataCriacao: dataHora(),
    /** Where the back-end keeps the picture. */
    imagem: texto(),
    contentType: comPadrao(texto(), ''),
    file: opcional(registro(() => ArquivoDeImagem, { json: false })),
    idDespesaOffline: opcional(inteiro({ json: false })),
    motivoFalhaUltimaSincronizacao: opcional(texto()),
    idPlano: opcional(inteiro()),
  },
  { tipo: 27 },
) {}

/** The route that the back-end suggests for a trip, to compare with. */
export class RotaSugerida extends modelo(
  'RotaSugerida',
  {
    id: inteiro(),
    idPlano: inteiro(),
    /** The picture of its map. */
    comprovante: registro(() => Comprovante, { json: 'mapaEstatico' }),
    distanciaKmSugerida: comPadrao(real(), 0),
    duracaoSegundosSugerido: comPadrao(inteiro(), 0),
  },
  { tipo: 71 },
) {}

const lugar = { endereco: opcional(texto()), latitude: opcional(real()), longitude: opcional(real()) };

export class LocalDeOrigem extends modelo('LocalDeOrigem', lugar, { tipo: 59 }) {}
export class LocalDeDestino extends modelo('LocalDeDestino', lugar, { tipo: 60 }) {}

/** What expenses and planned items have in common. */
const itemDePlano = {
  id: inteiro(),
  nome: texto(),
  tipo: opcional(registro(() => TipoDeItemDePlano)),
  valor: registro(() => ValorConvertido),
  valorOriginal: opcional(registro(() => ValorConvertido)),
  adiantamentoPago: opcional(logico()),
  valorSolicitado: opcional(registro(() => ValorConvertido)),
  /** The amount that the auditor has accepted. */
  valorConferido: opcional(registro(() => ValorConvertido)),
  moeda: opcional(texto({ nada: '' })),
  data: dataHora(),
  dataFim: opcional(dataHora()),
  /** "Criado", "Autorizacao", "Conferencia", "Autorizado", "Pago" or "Negado". */
  status: texto(),
  servico: opcional(registro((): Classe<ServicoDoPlano> => ServicoDoPlano)),
  idPlano: opcional(inteiro({ nada: 0 })),
  /** The back-end sends it as a text of digits, or as the number that it was given. */
  idOffline: opcional(inteiro({ lerDe: ({ idOffline: id }) => (id === '' ? undefined : numeroDoTexto(id)) })),
};

/** Something foreseen before the trip, with the payment that settles it. */
export class ItemDePlanejamento extends modelo(
  'ItemDePlanejamento',
  {
    ...itemDePlano,
    moeda: comPadrao(texto({ nada: '' }), 'BRL'),
    pagamento: opcional(registro((): Classe<Pagamento> => Pagamento, { comparado: false })),
  },
  { tipo: 11 },
) {}

export class Despesa extends modelo(
  'Despesa',
  {
    ...itemDePlano,
    formaDePagamento: opcional(texto({ json: 'formaPagto' })),
    comprovante: opcional(registro(() => Comprovante)),
    /** The receipt's picture, until it is sent. */
    imagemComprovante: opcional(bytes({ json: false })),
    cambio: opcional(real()),
    /** The currency for which the exchange rate of an offline expense was typed: its plan may be gone by now. */
    moedaDoPlano: opcional(texto({ json: false })),
    unidade: opcional(texto()),
    origem: opcional(registro(() => LocalDeOrigem)),
    destino: opcional(registro(() => LocalDeDestino)),
    rotaSugerida: opcional(registro(() => RotaSugerida, { json: 'rotaSugeridaParaReferencia' })),
    conciliado: opcional(logico()),
    reembolsavel: opcional(logico()),
    /** The back-end refused the plan of this offline expense. */
    planoInvalido: comPadrao(logico(), false),
    /** Why else the back-end refused this offline expense. */
    motivoFalhaUltimaSincronizacao: opcional(texto({ json: false })),
    centrosDeCusto: comPadrao(
      lista(() => RateioCentroDeCusto, { indivisivel: true }),
      [],
    ),
  },
  { tipo: 7 },
) {
  get ehDespesaOffline(): boolean {
    return (
      (this.id === 0 && this.idOffline !== undefined) ||
      this.tipo?.nome === 'Despesa Offline' ||
      ['Offline', 'Despesa Offline'].includes(this.tipo?.categoria ?? '')
    );
  }

  /** Whether the back-end refused the picture of this offline expense. `comprovante` then only says why. */
  get fotoRecusada(): boolean {
    // The picture comes last: asking for it reads it from the disk.
    return (
      this.comprovante?.motivoFalhaUltimaSincronizacao !== undefined && this.imagemComprovante !== undefined
    );
  }
}

export type ItemDePlano = Despesa | ItemDePlanejamento;
