import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { decifrarPin } from '#/base/qtoken';
import { QTokenPinStore } from '#/core/store/caixas';
import { QTokenPin } from '#/models/app';
import type { Sessao } from '#/models/sessao';
import { AcessoLegadoDataSource } from './AcessoLegadoDataSource';
import { gerarUuidDeTempo } from './gerarUuidDeTempo';

/** Registers the device for codes, and stores the PIN from which `gerarCodigoQToken` makes them. */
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

  /** The PIN, or nothing if the device isn't registered. */
  lerPin(): Promise<string | undefined> {
    return comFalhasDe(this, 'lerPin', async () => {
      const guardado = await this.store.fetch();
      return guardado && decifrarPin(guardado.value, guardado.uuid);
    });
  }

  /** Registers the device, even if it was registered before, and gives its PIN. */
  registrarQToken(sessao: Sessao): Promise<string> {
    return comFalhasDe(this, 'registrarQToken', async () => {
      const uuid = gerarUuidDeTempo();
      const value = await this.acesso.registrarQToken(sessao, uuid);
      // Decrypt the PIN before storing it: an unreadable one must not replace one that works.
      const pin = decifrarPin(value, uuid);
      await this.store.put(new QTokenPin({ value, uuid }));
      return pin;
    });
  }
}
