import { NitroModules } from 'react-native-nitro-modules';
import type { Cipher, CipherFactory } from 'react-native-quick-crypto/lib/typescript/specs/cipher.nitro';
import type { Aes } from './aes.tipos';

/**
 * AES by OpenSSL, which uses the phone's own instructions. The library's public functions wrap each call in a slow
 * stream, so this calls the native part below them. All values share one cipher, so each is chained to the one before.
 */
export function criarAes(chave: Uint8Array): Aes {
  const fabrica = NitroModules.createHybridObject<CipherFactory>('CipherFactory');
  const iniciar = (isCipher: boolean): Cipher => {
    const iv = new ArrayBuffer(16);
    const cifra = fabrica.createCipher({
      isCipher,
      cipherType: 'aes-256-cbc',
      cipherKey: bufferDe(chave),
      iv,
    });
    cifra.setAutoPadding(false);
    return cifra;
  };
  const cifra = iniciar(true);
  const decifra = iniciar(false);
  return {
    cifrar: (blocos) => new Uint8Array(cifra.update(bufferDe(blocos))),
    decifrar: (blocos) => new Uint8Array(decifra.update(bufferDe(blocos))),
  };
}

/** A buffer of exactly these bytes: they may be a part of a larger one. */
const bufferDe = (bytes: Uint8Array): ArrayBuffer => new Uint8Array(bytes).buffer;
