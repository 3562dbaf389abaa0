import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { exibirEscolha } from '#/ui/dialogos/exibirEscolha';

/** How people pay: what an expense keeps, and what it is called. */
const FORMAS: readonly (readonly [valor: string, nome: ChaveDeTraducao])[] = [
  ['Dinheiro', 'dinheiro'],
  ['BoletoBancario', 'boleto_bancario'],
  ['CartaoCorporativo', 'cartao_corporativo'],
  ['CartaoPessoal', 'cartao_pessoal'],
  ['Faturado', 'faturado'],
];

/** Back-ends write it in any case. */
const formaIgual = (valor: string | undefined) =>
  FORMAS.find(([forma]) => forma.toLowerCase() === valor?.toLowerCase());

export const rotuloDaFormaDePagamento = (valor: string | undefined): string =>
  translate(formaIgual(valor)?.[1] ?? 'nao_selecionado');

/** Lets people say how they paid. Gives what an expense keeps; nothing when they choose nothing else. */
export async function escolherFormaDePagamento(atual?: string): Promise<string | undefined> {
  const escolha = await exibirEscolha({
    titulo: translate('escolha_forma_de_pagamento'),
    opcoes: FORMAS.map(([valor, nome]) => ({ valor, rotulo: translate(nome) })),
    escolhida: formaIgual(atual)?.[0],
  });
  return escolha?.valor;
}
