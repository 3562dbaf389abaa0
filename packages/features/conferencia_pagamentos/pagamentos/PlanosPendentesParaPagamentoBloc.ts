import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { PlanoPagamentosRepository } from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';

/** The list of plans with payments and repayments that the user settles. */
export class PlanosPendentesParaPagamentoBloc extends ListaBloc<PlanoPendenteParaPagamento> {
  static readonly receita = listaDoUsuario((ler) => ler(PlanoPagamentosRepository));
}
