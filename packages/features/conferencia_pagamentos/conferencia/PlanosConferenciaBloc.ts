import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { PlanoConferenciaRepository } from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import type { Plano } from '#/models/planos';

/** The plans that wait for this auditor. */
export class PlanosConferenciaBloc extends ListaBloc<Plano> {
  static readonly receita = doLogin(
    (ler) =>
      new PlanosConferenciaBloc(
        ler(PlanoConferenciaRepository),
        idDoUsuario(ler),
        ler(ConnectivityService),
        ler(AuxiliarDeSincronizacao),
      ),
  );
}
