/*
 * Builds the recipe of a list bloc within the login scope: the caller gives the data source and
 * the concrete class, and the user's id and three shared services are looked up here.
 */
import { doLogin, type Ler } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ComId, FonteDaLista, ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { idDoUsuario } from './idDoUsuario';

/**
 * Any subclass fits if it can be built from the parameters of `ListaBloc`, since the recipe passes
 * those five in that order.
 */
type ClasseDeLista<T extends ComId> = new (
  ...argumentos: ConstructorParameters<typeof ListaBloc<T>>
) => ListaBloc<T>;

/** The recipe of a `ListaBloc` that shows a list of the logged-in user. */
export const listaDoUsuario = <T extends ComId>(fonte: (ler: Ler) => FonteDaLista<T>) =>
  doLogin(
    (ler, Classe: ClasseDeLista<T>) =>
      new Classe(
        fonte(ler),
        idDoUsuario(ler),
        ler(ConnectivityService),
        ler(AuxiliarDeSincronizacao),
        ler(Novidades),
      ),
  );
