import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { decifrarPin } from '#/base/qtoken';
import { QTokenPinStore } from '#/core/store/caixas';
import { QTokenPin } from '#/models/app';
import type { Sessao } from '#/models/sessao';
import { AcessoLegadoDataSource } from './AcessoLegadoDataSource';
import { gerarUuidDeTempo } from './gerarUuidDeTempo';

/** The secret behind this device's codes. `gerarCodigoQToken` makes the codes themselves. */
export class QTokenRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro no tratamento de erros em QToken Repository',
  };

  static readonly receita = doLogin(
    (ler) => new QTokenRepository(ler(AcessoLegadoDataSource), ler(QTokenPinStore)),
  );

  constructor(
    private readonly acesso: AcessoLegadoDataSource,
    private readonly store: QTokenPinStore,
  ) {}

  /** The PIN; nothing as long as the device isn't registered. */
  lerPin(): Promise<string | undefined> {
    return comFalhasDe(this, 'lerPin', async () => {
      const guardado = await this.store.fetch();
      return guardado && decifrarPin(guardado.value, guardado.uuid);
    });
  }

  /** Registers the device, anew if need be, and gives its PIN. */
  registrarQToken(sessao: Sessao): Promise<string> {
    return comFalhasDe(this, 'registrarQToken', async () => {
      const uuid = gerarUuidDeTempo();
      const value = await this.acesso.registrarQToken(sessao, uuid);
      // Before it is kept: a PIN that can't be read must not take the place of one that can.
      const pin = decifrarPin(value, uuid);
      await this.store.put(new QTokenPin({ value, uuid }));
      return pin;
    });
  }
}
