/*
 * Keeps companies on the device and fetches them from the back-end. Listing and filtering read
 * only the store, which the sync and lookups by id fill. `pesquisarEmpresas` goes to the back-end
 * instead and stores nothing itself.
 */
import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { emConjunto } from '#/core/sincronizacao/emConjunto';
import { EmpresaStore } from '#/core/store/caixas';
import type { Empresa } from '#/models/empresas';
import { EmpresasDataSource } from './EmpresasDataSource';

/** The companies to which plans can be charged. */
export class EmpresaRepository {
  static readonly receita = doLogin(
    (ler) => new EmpresaRepository(ler(EmpresasDataSource), ler(EmpresaStore)),
  );

  constructor(
    private readonly empresas: EmpresasDataSource,
    private readonly store: EmpresaStore,
  ) {}

  /**
   * Searches without a text, and the data source asks for at most 100 companies. The local filter
   * can therefore miss companies that a search at the back-end finds.
   */
  readonly sincronizarEmpresas = emConjunto(async () => this.store.save(await this.pesquisarEmpresas()));

  enderecoDoLogotipo(id: number): string {
    return this.empresas.enderecoDoLogotipo(id);
  }

  /** Fetches a company with its settings, which lists don't contain. */
  async consultarPorId(id: number): Promise<Empresa> {
    const empresa = await this.empresas.consultarPorId(id);
    // Stored before it is returned, so if storing fails, the caller gets that failure and not the
    // company.
    await this.store.put(empresa);
    return empresa;
  }

  consultarTodas(): Promise<readonly Empresa[]> {
    return this.store.fetchAll();
  }

  async filtrarEmpresas(texto: string): Promise<readonly Empresa[]> {
    return (await this.store.fetchAll()).filter(({ nome }) => contemTexto(nome, texto));
  }

  pesquisarEmpresas(texto = ''): Promise<readonly Empresa[]> {
    return this.empresas.pesquisar(texto);
  }
}
