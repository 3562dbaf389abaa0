import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Lugar, naRede, PesquisaBloc } from '#/core/pesquisa/PesquisaBloc';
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
    return new TipoDeItemDePlanoBloc(tipos, [
      (texto) => tipos.consultarTiposDeItemDePlanoLocais(texto),
      naRede(ler(ConnectivityService), async (texto) => {
        const { usuario } = ler(UsuarioBloc).state;
        return usuario && tipos.pesquisarTiposDeItemDePlano(texto, UsuarioExpense.fromJson(usuario.toJson()));
      }),
    ]);
  });

  /** Where to search for the type of a drive. Types without a price would pay 1,00 for each kilometre. */
  readonly lugaresParaTrajetos = this.lugares.map(
    (procurar): Lugar<TipoDeItemDePlano> =>
      async (texto, sinal) => {
        const achados = await procurar(texto, sinal);
        return typeof achados === 'object' ? this.tipos.preferirComPreco(achados) : achados;
      },
  );

  constructor(
    private readonly tipos: TipoDeItemDePlanoRepository,
    lugares: readonly Lugar<TipoDeItemDePlano>[],
  ) {
    super(lugares);
  }
}
