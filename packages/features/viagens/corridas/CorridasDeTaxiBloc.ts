import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { CorridasDeTaxiRepository } from '#/features/viagens/dados/CorridasDeTaxiRepository';
import type { CorridaDeTaxi } from '#/models/corridas';

/** A person's rides, the latest first. */
export class CorridasDeTaxiBloc extends ListaBloc<CorridaDeTaxi> {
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
