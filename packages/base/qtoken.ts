import { cbc } from '@noble/ciphers/aes.js';
import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { base32nopad, base64, utf8 } from '@scure/base';
import { GeneralException } from './falhas';

/**
 * The codes that prove a registered device. Both sides share one secret for each device, the PIN. It
 * travels and rests enciphered with a key that both make from the identifier of the device.
 */

/** A code is good for this long, counted from 1970. */
export const JANELA_DO_QTOKEN_EM_MS = 30_000;

function cifraDoAparelho(uuid: string) {
  const texto = uuid.replaceAll('-', '');
  return cbc(utf8.decode(texto.slice(0, 16)), utf8.decode(texto.slice(-16)));
}

export const cifrarPin = (pin: string, uuid: string): string =>
  base64.encode(cifraDoAparelho(uuid).encrypt(utf8.decode(pin)));

export const decifrarPin = (cifrado: string, uuid: string): string =>
  utf8.encode(cifraDoAparelho(uuid).decrypt(base64.decode(cifrado)));

function segredoDoPin(pin: string): Uint8Array {
  try {
    return base32nopad.decode(pin.replace(/=+$/, ''));
  } catch {
    throw new GeneralException('Invalid Base32 characters');
  }
}

/** The six digits that are valid at this moment (RFC 6238). */
export function gerarCodigoQToken(pin: string, instante = Date.now()): string {
  const janela = Math.floor(instante / JANELA_DO_QTOKEN_EM_MS);
  const contador = new DataView(new ArrayBuffer(8));
  contador.setUint32(0, Math.floor(janela / 2 ** 32));
  contador.setUint32(4, janela % 2 ** 32);
  const resumo = hmac(sha1, segredoDoPin(pin), new Uint8Array(contador.buffer));
  const inicio = (resumo.at(-1) ?? 0) & 0x0f;
  const numero = new DataView(resumo.buffer, resumo.byteOffset).getUint32(inicio) & 0x7fffffff;
  return String(numero % 1_000_000).padStart(6, '0');
}
