/*
 * Sets up the paged list of taxi rides for the user who is logged in; the list's behaviour is
 * inherited from `ListaBloc`.
 */
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { CorridasDeTaxiRepository } from '#/features/assistente_de_viagem/dados/CorridasDeTaxiRepository';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import type { CorridaDeTaxi } from '#/models/corridas';

/** A person's rides, the latest first. */
export class CorridasDeTaxiBloc extends ListaBloc<CorridaDeTaxi> {
  /**
   * The class has no constructor of its own, so these arguments must keep the order that
   * `ListaBloc` expects.
   */
  static readonly receita = doLogin(
    (ler) =>
      new CorridasDeTaxiBloc(
        ler(CorridasDeTaxiRepository),
        idDoUsuario(ler),
        ler(ConnectivityService),
        ler(AuxiliarDeSincronizacao),
      ),
  );
}
