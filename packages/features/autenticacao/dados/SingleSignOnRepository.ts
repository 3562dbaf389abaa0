/*
 * Copies a licensee's login services from the back-end to the device, from where they are read
 * without a request.
 */
import { doApp } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { SingleSignOnStore } from '#/core/store/caixas';
import type { SingleSignOn } from '#/models/licenciado';
import { SingleSignOnDataSource } from './SingleSignOnDataSource';

/** The external services, such as Google, through which a licensee's people can log in. */
export class SingleSignOnRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em Single Sign On Repository',
  };

  static readonly receita = doApp(
    (ler) => new SingleSignOnRepository(ler(SingleSignOnDataSource), ler(SingleSignOnStore)),
  );

  constructor(
    private readonly provedores: SingleSignOnDataSource,
    private readonly store: SingleSignOnStore,
  ) {}

  /** Fetches the services of this licensee, and deletes those of others. */
  sincronizarSingleSignOn(idLicenciado: number): Promise<void> {
    return comFalhasDe(this, 'sincronizarSingleSignOn', async () => {
      // If this request fails, the stored services stay as they were.
      const provedores = await this.provedores.consultar(idLicenciado);
      // Each service is marked with the licensee it was requested for, because reading filters by
      // that number: those fetched for 121 are found only with 121.
      await this.store.save(provedores.map((provedor) => provedor.copyWith({ idLicenciado })));
    });
  }

  /**
   * Gives an empty list if the store is empty or was last filled for another licensee.
   */
  async consultarSingleSignOnDoStorage(idLicenciado: number): Promise<SingleSignOn[]> {
    return (await this.store.fetchAll()).filter((provedor) => provedor.idLicenciado === idLicenciado);
  }
}
