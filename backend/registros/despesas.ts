/*
 * Declares the records for expenses, planned items and what hangs on them, as data without
 * behaviour. Two constants hold keys that are used more than once, and the exported table spreads
 * or nests them before `registros.ts` merges it with the others.
 */
import type { Registros } from '../nucleo/formas';

/**
 * Nested directly in `origem` and `destino`, so it has no name of its own in the table. All three
 * keys are optional.
 */
const lugar = { 'endereco?': 't', 'latitude?': 'd', 'longitude?': 'd' } as const;

/** The keys that expenses and planned items share. */
const itemDePlano = {
  id: 'i',
  nome: 't',
  valor: 'ValorConvertido',
  data: 'dt',
  status: 't',
  'tipo?': 'TipoDeItemDePlano',
  'valorOriginal?': 'ValorConvertido',
  'valorSolicitado?': 'ValorConvertido',
  'valorConferido?': 'ValorConvertido',
  'adiantamentoPago?': 'b',
  'moeda?': 't',
  'dataFim?': 'dt',
  'servico?': 'ServicoDoPlano',
  'idPlano?': 'i',
} as const;

/**
 * `idOffline` stays out of the shared keys because its type differs: text for an expense, an
 * integer for a planned item.
 */
export const despesas = {
  Despesa: {
    ...itemDePlano,
    'idOffline?': 't',
    'formaPagto?': 't',
    'comprovante?': 'Comprovante',
    'cambio?': 'd',
    'unidade?': 't',
    'origem?': lugar,
    'destino?': lugar,
    'rotaSugeridaParaReferencia?': 'RotaSugerida',
    'conciliado?': 'b',
    'reembolsavel?': 'b',
    'planoInvalido?': 'b',
    'centrosDeCusto?': ['RateioCentroDeCusto'],
  },
  ItemDePlanejamento: {
    ...itemDePlano,
    'idOffline?': 'i',
    'pagamento?': 'Pagamento',
  },
  ValorConvertido: { 'valorBase?': 'd', 'total?': 'd', 'totalConvertido?': 'd' },
  TipoDeItemDePlano: {
    id: 'i',
    nome: 't',
    categoria: 't',
    'valorUnitario?': 'd',
    'unidade?': 't',
    'semValorContabil?': 'b',
  },
  Comprovante: {
    id: 'i',
    nome: 't',
    dataCriacao: 'dt',
    imagem: 'url',
    contentType: 't',
    'motivoFalhaUltimaSincronizacao?': 't',
    'idPlano?': 'i',
  },
  RotaSugerida: {
    id: 'i',
    idPlano: 'i',
    mapaEstatico: 'Comprovante',
    'distanciaKmSugerida?': 'd',
    'duracaoSegundosSugerido?': 'i',
  },
} as const satisfies Registros;
