import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { PlanoConferenciaRepository } from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import type { Plano } from '#/models/planos';

/** The list of plans that wait for the logged-in auditor. */
export class PlanosConferenciaBloc extends ListaBloc<Plano> {
  static readonly receita = listaDoUsuario((ler) => ler(PlanoConferenciaRepository));
}
