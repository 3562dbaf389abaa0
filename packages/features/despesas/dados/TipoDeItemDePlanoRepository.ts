import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { TipoDeItemDePlanoStore, TipoPadraoDeComprovanteStore } from '#/core/store/caixas';
import { PerfilPoliticaRepository } from '#/features/planos/dados/PerfilPoliticaRepository';
import type { TipoDeItemDePlano } from '#/models/politicas';
import type { UsuarioExpense } from '#/models/usuarios';
import { TIPOS_POR_PESQUISA, TiposItemPlanoDataSource } from './TiposItemPlanoDataSource';

/** The types of expenses. */
export class TipoDeItemDePlanoRepository {
  static readonly receita = doLogin(
    (ler) =>
      new TipoDeItemDePlanoRepository(
        ler(TiposItemPlanoDataSource),
        ler(PerfilPoliticaRepository),
        ler(TipoDeItemDePlanoStore),
        ler(TipoPadraoDeComprovanteStore),
      ),
  );

  constructor(
    private readonly tipos: TiposItemPlanoDataSource,
    private readonly perfis: PerfilPoliticaRepository,
    private readonly store: TipoDeItemDePlanoStore,
    private readonly padrao: TipoPadraoDeComprovanteStore,
  ) {}

  /** The stored types whose names contain the text. */
  async consultarTiposDeItemDePlanoLocais(texto = ''): Promise<readonly TipoDeItemDePlano[]> {
    return (await this.store.fetchAll()).filter(({ nome }) => contemTexto(nome, texto));
  }

  /** Searches the types that this person may choose. Only the whole list is stored, not the result of a search. */
  async pesquisarTiposDeItemDePlano(
    texto: string,
    usuario: UsuarioExpense,
  ): Promise<readonly TipoDeItemDePlano[]> {
    const permitidos = await this.consultarPermitidos(usuario);
    if (texto && !permitidos) return this.tipos.pesquisar(texto);
    await this.store.save(permitidos ?? (await this.tipos.pesquisar()));
    return this.consultarTiposDeItemDePlanoLocais(texto);
  }

  /** Only the types with a price per unit, or all of these if people may choose none with a price. */
  async preferirComPreco(tipos: readonly TipoDeItemDePlano[]): Promise<readonly TipoDeItemDePlano[]> {
    return (await this.store.fetchAll()).some(temPreco) ? tipos.filter(temPreco) : tipos;
  }

  /** All types that a plan accepts. */
  consultarTiposDoPlano(idPlano: number): Promise<readonly TipoDeItemDePlano[]> {
    return this.tipos.consultarDoPlano(idPlano);
  }

  /** The type of expense that photographed receipts become. Nothing if people can't choose it any more. */
  async consultarTipoPadraoDeComprovante(): Promise<TipoDeItemDePlano | undefined> {
    const padrao = await this.padrao.fetch();
    const tipos = await this.store.fetchAll();
    // Without any types, they weren't fetched yet; of so many, there may be more.
    const saoTodos = tipos.length > 0 && tipos.length < TIPOS_POR_PESQUISA;
    return saoTodos && !tipos.some(({ id }) => id === padrao?.id) ? undefined : padrao;
  }

  salvarTipoPadraoDeComprovante(tipo: TipoDeItemDePlano): Promise<void> {
    return this.padrao.put(tipo);
  }

  /**
   * The types that the policies allow. The person's own profile comes before their company's. Nothing
   * if neither blocks any type.
   */
  private async consultarPermitidos({ perfilPolitica, empresa }: UsuarioExpense) {
    for (const perfil of [perfilPolitica, empresa?.perfilPolitica]) {
      const tipos = perfil && (await this.perfis.consultarTiposPermitidos(perfil.id));
      if (tipos?.length) return tipos;
    }
    return undefined;
  }
}

const temPreco = ({ valorUnitario }: TipoDeItemDePlano): boolean => valorUnitario !== undefined;
