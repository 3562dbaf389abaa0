import { doApp } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { idDoLicenciado } from '#/core/licenciado';
import { LogotipoDoLicenciadoStore } from '#/core/store/caixas';
import type { LocalStore } from '#/core/store/LocalStore';
import { LogotipoDoLicenciado } from '#/models/app';
import { LogotipoDataSource, type NomeDoLogotipo } from './LogotipoDataSource';

/** The logo of the licensee that this app serves. */
export class LogotipoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'core',
    texto: 'Erro no tratamento de erros em Logotipo Repository',
  };

  static readonly receita = doApp(
    (ler) =>
      new LogotipoRepository(ler(LogotipoDataSource), ler(LogotipoDoLicenciadoStore), ler(idDoLicenciado)),
  );

  constructor(
    private readonly rede: LogotipoDataSource,
    private readonly caixa: LocalStore<LogotipoDoLicenciado, number>,
    private readonly idLicenciado: number,
  ) {}

  /** The address of the plain logo, for devices that have none stored. */
  get endereco(): string {
    return this.rede.endereco(this.idLicenciado);
  }

  consultar(): Promise<LogotipoDoLicenciado> {
    return comFalhasDe(this, 'consultar', async () => {
      const guardado = await this.caixa.fetchByKey(this.idLicenciado);
      return guardado ?? new LogotipoDoLicenciado({ idLicenciado: this.idLicenciado });
    });
  }

  /**
   * Fetches the logos and stores them. Those that came before a failure stay, also if a login empties the store
   * meanwhile.
   */
  sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar', async () => {
      let logos = await this.consultar();
      for (const [campo, nome] of LOGOS) {
        await comFalhasDe(this, nome, async () => {
          logos = logos.copyWith({ [campo]: await this.rede.baixar(this.idLicenciado, nome) });
          await this.caixa.put(logos);
        });
      }
    });
  }
}

const LOGOS: readonly (readonly [
  'logoPadrao' | 'logoComFundoTransparente' | 'logoBranco',
  NomeDoLogotipo,
])[] = [
  ['logoPadrao', 'logotipo'],
  ['logoComFundoTransparente', 'logotipoTransparente'],
  ['logoBranco', 'logotipoBranco'],
];
