import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { PlanoPagamentosRepository } from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';

/** The plans with payments and returns that this person deals with. */
export class PlanosPendentesParaPagamentoBloc extends ListaBloc<PlanoPendenteParaPagamento> {
  static readonly receita = doLogin(
    (ler) =>
      new PlanosPendentesParaPagamentoBloc(
        ler(PlanoPagamentosRepository),
        idDoUsuario(ler),
        ler(ConnectivityService),
        ler(AuxiliarDeSincronizacao),
      ),
  );
}
