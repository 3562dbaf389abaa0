import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { SingleSignOnStore } from '#/core/store/caixas';
import type { SingleSignOn } from '#/models/licenciado';
import type { SingleSignOnDataSource } from './SingleSignOnDataSource';

/** The identity services that people of a licensee may log in with. */
export class SingleSignOnRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em Single Sign On Repository',
  };

  constructor(
    private readonly provedores: SingleSignOnDataSource,
    private readonly store: SingleSignOnStore,
  ) {}

  /** Keeps the services of this licensee only. */
  sincronizarSingleSignOn(idLicenciado: number): Promise<void> {
    return comFalhasDe(this, 'sincronizarSingleSignOn', async () => {
      const provedores = await this.provedores.consultar(idLicenciado);
      await this.store.save(provedores.map((provedor) => provedor.copyWith({ idLicenciado })));
    });
  }

  async consultarSingleSignOnDoStorage(idLicenciado: number): Promise<SingleSignOn[]> {
    return (await this.store.fetchAll()).filter((provedor) => provedor.idLicenciado === idLicenciado);
  }
}
