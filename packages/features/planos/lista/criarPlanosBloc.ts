/*
 * Builds a `PlanosBloc` from what the scope behind `ler` provides. Each call makes a new bloc, so
 * whoever calls this decides how long it lives and who shares it.
 */
import type { Ler } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { TipoPlanoRepository } from '#/features/planos/dados/TipoPlanoRepository';
import { PlanosBloc } from './PlanosBloc';

/** The login has one for all who look up plans; the plans page has its own, which goes with it. */
export const criarPlanosBloc = (ler: Ler): PlanosBloc =>
  new PlanosBloc({
    planos: ler(PlanoRepository),
    moedas: ler(MoedaRepository),
    tiposPlano: ler(TipoPlanoRepository),
    justificativas: ler(JustificativasRepository),
    connectivity: ler(ConnectivityService),
    auxiliar: ler(AuxiliarDeSincronizacao),
    // `UsuarioBloc` is looked up only when this function is called, not while the bloc for the
    // plans is being built.
    atualizarUsuario: () => ler(UsuarioBloc).enviar({ caso: 'IdUsuarioPublicadoEvent' }),
  });
