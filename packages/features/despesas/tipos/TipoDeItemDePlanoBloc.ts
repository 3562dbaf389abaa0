import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { naRede, PesquisaBloc } from '#/core/pesquisa/PesquisaBloc';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { UsuarioExpense } from '#/models/usuarios';

/**
 * Searches the types of expenses that people may choose. It loads all of them right after the login, so
 * that they are there offline.
 */
export class TipoDeItemDePlanoBloc extends PesquisaBloc<TipoDeItemDePlano> {
  static readonly receita = doLogin((ler) => {
    const tipos = ler(TipoDeItemDePlanoRepository);
    return new TipoDeItemDePlanoBloc([
      (texto) => tipos.consultarTiposDeItemDePlanoLocais(texto),
      naRede(ler(ConnectivityService), async (texto) => {
        const { usuario } = ler(UsuarioBloc).state;
        return usuario && tipos.pesquisarTiposDeItemDePlano(texto, UsuarioExpense.fromJson(usuario.toJson()));
      }),
    ]);
  });
}
