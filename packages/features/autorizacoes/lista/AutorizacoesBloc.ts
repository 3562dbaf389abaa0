/*
 * Sets up the two blocs behind the list of plans: one loads the waiting plans, the other sends
 * approvals. Both take AutorizacoesRepository from the scope, and their behaviour comes from their
 * base classes.
 */
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { AutorizacaoBloc } from '#/features/autorizacoes/andamento/AutorizacaoBloc';
import { AutorizacoesRepository } from '#/features/autorizacoes/dados/AutorizacoesRepository';
import type { ResultadoAutorizacaoPlano } from '#/models/autorizacoes';
import type { Plano } from '#/models/planos';
import { linhasDoPlano } from './textoDoPlano';

/** The list of plans that wait for the user's approval. */
export class AutorizacoesBloc extends ListaBloc<Plano> {
  static readonly receita = listaDoUsuario((ler) => ler(AutorizacoesRepository));
}

/** Sends approvals of plans. */
export class AutorizarPlanoBloc extends AutorizacaoBloc<Plano, ResultadoAutorizacaoPlano> {
  /**
   * The approving bloc also needs the user's id and the connectivity service. linhasDoPlano is the
   * function that autorizarPlano uses too, to show a changed plan before and after.
   */
  static readonly receita = doLogin(
    (ler) =>
      new AutorizarPlanoBloc(
        ler(AutorizacoesRepository),
        idDoUsuario(ler),
        ler(ConnectivityService),
        linhasDoPlano,
      ),
  );
}
