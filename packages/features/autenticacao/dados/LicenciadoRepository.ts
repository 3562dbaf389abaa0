/*
 * Fetches licensees and keeps them on the device. Methods ending in "DoStorage" read only the
 * store, while the others send a request. A synchronisation fills the store with the whole list,
 * and a fetch with a session's token updates a single entry and announces it to listeners.
 */
import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { idDoLicenciado } from '#/core/licenciado';
import { LicenciadoStore } from '#/core/store/caixas';
import type { Licenciado } from '#/models/licenciado';
import type { Sessao } from '#/models/sessao';
import { relatarFalha } from '#/platform/relatarFalha';
import { LicenciadosDataSource } from './LicenciadosDataSource';

export class LicenciadoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em Licenciado Repository',
  };
  /** Emits every licensee that is fetched for a logged-in user. */
  readonly licenciadosAutenticados = new Emissor<Licenciado>();

  static readonly receita = doApp(
    (ler) => new LicenciadoRepository(ler(LicenciadosDataSource), ler(LicenciadoStore), ler(idDoLicenciado)),
  );

  constructor(
    private readonly licenciados: LicenciadosDataSource,
    private readonly store: LicenciadoStore,
    /** The number of the licensee that this app serves. */
    readonly idLicenciado: number,
  ) {}

  /**
   * Gives the public data of the app's own licensee without storing them.
   */
  consultarLicenciadoDoServidor(): Promise<Licenciado> {
    return comFalhasDe(this, 'consultarLicenciadoDoServidor', () =>
      this.licenciados.consultar(this.idLicenciado),
    );
  }

  sincronizarLicenciados(): Promise<void> {
    // The list is fetched before the store is touched, so a failed request leaves the stored
    // licensees as they were.
    return comFalhasDe(this, 'sincronizarLicenciados', async () =>
      this.store.save(await this.licenciados.consultarTodos()),
    );
  }

  /**
   * Gives undefined if no licensee with this id is stored.
   */
  consultarLicenciadoDoStorage(id: number): Promise<Licenciado | undefined> {
    return this.store.fetchByKey(id);
  }

  consultarLicenciadosDoStorage(): Promise<Licenciado[]> {
    return this.store.fetchAll();
  }

  consultarLicenciadoAutenticado(id: number, { accessToken }: Sessao): Promise<Licenciado> {
    return comFalhasDe(this, 'consultarLicenciadoAutenticado', async () => {
      const licenciado = await this.licenciados.consultarComToken(id, accessToken);
      // A failure to store is only reported: the caller and the listeners still get the licensee
      // that was fetched.
      await this.store.put(licenciado).catch(relatarFalha);
      this.licenciadosAutenticados.emitir(licenciado);
      return licenciado;
    });
  }
}
