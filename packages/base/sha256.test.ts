import { sha256 as esperado } from '@noble/hashes/sha2.js';
import { expect, test } from 'vitest';
import { sha256 } from './sha256';

test('the hash of a key is the same as ever, so that files of earlier versions can be read', () => {
  for (let vez = 0; vez < 100; vez++) {
    // The key may be a part of a larger buffer.
    const chave = crypto.getRandomValues(new Uint8Array(40)).subarray(vez % 8, (vez % 8) + 32);
    expect(sha256(chave)).toEqual(esperado(chave));
  }
});
