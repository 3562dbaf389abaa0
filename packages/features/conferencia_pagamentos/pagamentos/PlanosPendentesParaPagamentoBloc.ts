import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { PlanoPagamentosRepository } from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';

/** The plans with payments and returns that this person deals with. */
export class PlanosPendentesParaPagamentoBloc extends ListaBloc<PlanoPendenteParaPagamento> {
  static readonly receita = listaDoUsuario((ler) => ler(PlanoPagamentosRepository));
}
