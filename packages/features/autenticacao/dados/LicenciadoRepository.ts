import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { Licenciado } from '#/models/licenciado';
import type { LicenciadosDataSource } from './LicenciadosDataSource';

export class LicenciadoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em Licenciado Repository',
  };

  constructor(
    private readonly licenciados: LicenciadosDataSource,
    /** The licensee that this app serves. */
    private readonly idLicenciado: number,
  ) {}

  /** The address of the logo that stands on the licensee's colour. */
  get logotipoBranco(): string {
    return this.licenciados.enderecoDoLogotipoBranco(this.idLicenciado);
  }

  consultarLicenciadoDoServidor(): Promise<Licenciado> {
    return comFalhasDe(this, 'consultarLicenciadoDoServidor', () =>
      this.licenciados.consultar(this.idLicenciado),
    );
  }
}
