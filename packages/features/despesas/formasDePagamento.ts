import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { exibirEscolha } from '#/ui/dialogos/exibirEscolha';

/** The ways of payment: the stored value and its name. */
const FORMAS: readonly (readonly [valor: string, nome: ChaveDeTraducao])[] = [
  ['Dinheiro', 'dinheiro'],
  ['BoletoBancario', 'boleto_bancario'],
  ['CartaoCorporativo', 'cartao_corporativo'],
  ['CartaoPessoal', 'cartao_pessoal'],
  ['Faturado', 'faturado'],
];

/** Finds a way of payment. Upper and lower case don't matter, since back-ends don't keep to them. */
const formaIgual = (valor: string | undefined) =>
  FORMAS.find(([forma]) => forma.toLowerCase() === valor?.toLowerCase());

export const rotuloDaFormaDePagamento = (valor: string | undefined): string =>
  translate(formaIgual(valor)?.[1] ?? 'nao_selecionado');

/** Lets people choose how they have paid. Gives the value to store, or nothing if they change nothing. */
export async function escolherFormaDePagamento(atual?: string): Promise<string | undefined> {
  const escolha = await exibirEscolha({
    titulo: translate('escolha_forma_de_pagamento'),
    opcoes: FORMAS.map(([valor, nome]) => ({ valor, rotulo: translate(nome) })),
    escolhida: formaIgual(atual)?.[0],
  });
  return escolha?.valor;
}
