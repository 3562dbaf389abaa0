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

// The phone's own cipher takes and gives whole buffers.
vi.mock('react-native-nitro-modules', () => ({
  NitroModules: {
    createHybridObject: () => ({
      createCipher({ isCipher, cipherType, cipherKey, iv }: Pedido) {
        const criar = isCipher ? createCipheriv : createDecipheriv;
        const cifra = criar(cipherType, new Uint8Array(cipherKey), new Uint8Array(iv));
        return {
          setAutoPadding: (sim: boolean) => cifra.setAutoPadding(sim),
          update: (dados: ArrayBuffer) => new Uint8Array(cifra.update(new Uint8Array(dados))).buffer,
        };
      },
    }),
  },
}));

test('what one platform encrypts, all others read, behind the random block that it begins with', async () => {
  const doTelefone = './aes.ts';
  const { criarAes } = await import(/* @vite-ignore */ doTelefone);
  const chave = randomBytes(32);
  const todos: Aes[] = [criarAes, criarAesDoNode, criarAesEmJavaScript].map((criar) => criar(chave));
  for (const cifra of todos) {
    for (const blocos of [2, 1, 5]) {
      // A part of something larger, as in the buffer of a file.
      const claro = new Uint8Array(randomBytes(16 * blocos + 24)).subarray(3, 16 * blocos + 19);
      const cifrado = cifra.cifrar(claro);
      for (const decifra of todos) {
        expect(decifra.decifrar(cifrado).subarray(16)).toEqual(claro.subarray(16));
      }
    }
  }
});
