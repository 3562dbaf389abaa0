import type { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ApiClient } from '#/core/http/ApiClient';
import { Armazem } from '#/core/store/Armazem';
import { EventoStore, PaginaStore, PedidoStore } from '#/core/store/caixas';
import { PedidoRepository } from './dados/PedidoRepository';
import { PedidosDataSource } from './dados/PedidosDataSource';
import { EventosDataSource } from './eventos/EventosDataSource';
import { ObjetosDosEventos, type TiposDeObjeto } from './eventos/ObjetosDosEventos';
import { TabelaDeEventosBloc } from './eventos/TabelaDeEventosBloc';
import { TabelaDeEventosRepository } from './eventos/TabelaDeEventosRepository';

/** The trips of who is logged in, and the table of all that happened to them. */
export const proverViagens = (escopo: Escopo, tipos: TiposDeObjeto): Escopo =>
  escopo
    .prover(
      PedidoRepository,
      (ler) => new PedidoRepository(new PedidosDataSource(ler(ApiClient)), new PedidoStore(ler(Armazem))),
    )
    .prover(
      TabelaDeEventosRepository,
      (ler) =>
        new TabelaDeEventosRepository(
          new EventosDataSource(ler(ApiClient)),
          new EventoStore(ler(Armazem)),
          new PaginaStore(ler(Armazem)),
        ),
    )
    .prover(
      TabelaDeEventosBloc,
      (ler) =>
        new TabelaDeEventosBloc(
          ler(TabelaDeEventosRepository),
          new ObjetosDosEventos(tipos, ler),
          ler(ConnectivityService),
        ),
    );
