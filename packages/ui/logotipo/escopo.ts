/*
 * Registers the logo's repository and bloc in a scope, which must be able to supply
 * `ClienteAberto`, `Armazem` and `ConnectivityService`.
 */
import type { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { Armazem } from '#/core/store/Armazem';
import { LogotipoDoLicenciadoStore } from '#/core/store/caixas';
import { LogotipoBloc } from './LogotipoBloc';
import { LogotipoDataSource } from './LogotipoDataSource';
import { LogotipoRepository } from './LogotipoRepository';

/** The logo is there before anybody is logged in. */
export const proverLogotipo = (escopo: Escopo, idLicenciado: number): Escopo =>
  escopo
    .prover(
      LogotipoRepository,
      (ler) =>
        new LogotipoRepository(
          new LogotipoDataSource(ler(ClienteAberto)),
          new LogotipoDoLicenciadoStore(ler(Armazem)),
          idLicenciado,
        ),
    )
    .prover(LogotipoBloc, (ler) => {
      const bloc = new LogotipoBloc(ler(LogotipoRepository), ler(ConnectivityService));
      // The constructor only sets up handlers. Without this event the state would stay
      // `LogotipoInicial`, and the view would show its spinner, until the network changed.
      bloc.enviar({ caso: 'CarregarLogotipoEvent' });
      return bloc;
    });
