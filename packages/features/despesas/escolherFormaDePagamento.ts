import { translate } from '#/core/i18n/traducoes';
import { exibirEscolha } from '#/ui/dialogos/exibirEscolha';
import { FORMAS_DE_PAGAMENTO, formaIgual } from './formasDePagamento';

/** Lets people choose how they have paid. Gives the value to store, or nothing if they change nothing. */
export async function escolherFormaDePagamento(atual?: string): Promise<string | undefined> {
  const escolha = await exibirEscolha({
    titulo: translate('escolha_forma_de_pagamento'),
    opcoes: FORMAS_DE_PAGAMENTO.map(([valor, nome]) => ({ valor, rotulo: translate(nome) })),
    escolhida: formaIgual(atual)?.[0],
  });
  return escolha?.valor;
}
