import { randomBytes } from 'node:crypto';
import { base32 } from '@scure/base';
import { gerarCodigoQToken, JANELA_DO_QTOKEN_EM_MS } from '#/base/qtoken';

/** The secrets of the devices that show codes, by the users' ids. */
class QTokens {
  readonly #pins = new Map<number, string[]>();

  registrar(idUsuario: number): string {
    const pin = base32.encode(randomBytes(20));
    this.#pins.set(idUsuario, [...(this.#pins.get(idUsuario) ?? []), pin]);
    return pin;
  }

  /** Whether a code is valid. The one before is, too, since people need time to type it. */
  confere(idUsuario: number, codigo: string): boolean {
    const agora = Date.now();
    return (this.#pins.get(idUsuario) ?? []).some((pin) =>
      [agora, agora - JANELA_DO_QTOKEN_EM_MS].some((instante) => gerarCodigoQToken(pin, instante) === codigo),
    );
  }
}

export const qtokens = () => new QTokens();
