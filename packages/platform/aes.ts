import { NitroModules } from 'react-native-nitro-modules';
import type { Cipher, CipherFactory } from 'react-native-quick-crypto/lib/typescript/specs/cipher.nitro';
import type { Aes } from './aes.tipos';

/**
 * OpenSSL, by the phone's own instructions. The library's functions put a stream around every call; this asks
 * what lies below them. One cipher serves for all, each value chained to the one before.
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

/** Exactly these bytes, which may lie within a larger buffer. */
const bufferDe = (bytes: Uint8Array): ArrayBuffer => new Uint8Array(bytes).buffer;
