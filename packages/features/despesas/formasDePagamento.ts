import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';

/** The ways of payment: the stored value and its name. */
export const FORMAS_DE_PAGAMENTO: readonly (readonly [valor: string, nome: ChaveDeTraducao])[] = [
  ['Dinheiro', 'dinheiro'],
  ['BoletoBancario', 'boleto_bancario'],
  ['CartaoCorporativo', 'cartao_corporativo'],
  ['CartaoPessoal', 'cartao_pessoal'],
  ['Faturado', 'faturado'],
];

/** Finds a way of payment. Upper and lower case don't matter, since back-ends don't keep to them. */
export const formaIgual = (valor: string | undefined) =>
  FORMAS_DE_PAGAMENTO.find(([forma]) => forma.toLowerCase() === valor?.toLowerCase());

export const rotuloDaFormaDePagamento = (valor: string | undefined): string =>
  translate(formaIgual(valor)?.[1] ?? 'nao_selecionado');
