/*
 * Encrypts with each of the three AES implementations and decrypts the result with all of them.
 * The phone's one runs here on a mock over Node's cipher.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { expect, test, vi } from 'vitest';
import type { Aes } from './aes.tipos';
import { criarAesDoNode } from './aesDoNode';
import { criarAesEmJavaScript } from './aesEmJavaScript';

interface Pedido {
  readonly isCipher: boolean;
  readonly cipherType: string;
  readonly cipherKey: ArrayBuffer;
  readonly iv: ArrayBuffer;
}

// Stands in for the phone's own cipher, which takes and gives whole buffers.
vi.mock('react-native-nitro-modules', () => ({
  NitroModules: {
    createHybridObject: () => ({
      createCipher({ isCipher, cipherType, cipherKey, iv }: Pedido) {
        const criar = isCipher ? createCipheriv : createDecipheriv;
        const cifra = criar(cipherType, new Uint8Array(cipherKey), new Uint8Array(iv));
        return {
          setAutoPadding: (sim: boolean) => cifra.setAutoPadding(sim),
          // The copy gives a buffer of just the result's bytes, since a Node Buffer may be a view
          // into a larger one.
          update: (dados: ArrayBuffer) => new Uint8Array(cifra.update(new Uint8Array(dados))).buffer,
        };
      },
    }),
  },
}));

test('what one platform encrypts, all others can read, as long as it begins with a random block', async () => {
  const doTelefone = './aes.ts';
  const { criarAes } = await import(/* @vite-ignore */ doTelefone);
  const chave = randomBytes(32);
  const todos: Aes[] = [criarAes, criarAesDoNode, criarAesEmJavaScript].map((criar) => criar(chave));
  for (const cifra of todos) {
    // With 2, the view runs from byte 3 to 51 of 56: 48 bytes, a random block and two of content.
    for (const blocos of [2, 1, 5]) {
      // The bytes are a part of a larger buffer, as when they come from a file.
      const claro = new Uint8Array(randomBytes(16 * blocos + 24)).subarray(3, 16 * blocos + 19);
      const cifrado = cifra.cifrar(claro);
      for (const decifra of todos) {
        // The first block depends on what each cipher handled before, so it may differ. Later ones
        // need only the encrypted block before them.
        expect(decifra.decifrar(cifrado).subarray(16)).toEqual(claro.subarray(16));
      }
    }
  }
});
