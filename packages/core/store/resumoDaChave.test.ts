import { sha256 } from '@noble/hashes/sha2.js';
import { expect, test } from 'vitest';
import { resumoDaChave } from './resumoDaChave';

test('the hash of a key is its SHA-256, so that files of earlier versions can be read', () => {
  for (let vez = 0; vez < 100; vez++) {
    // The key may be a part of a larger buffer.
    const chave = crypto.getRandomValues(new Uint8Array(40)).subarray(vez % 8, (vez % 8) + 32);
    expect(resumoDaChave(chave)).toEqual(sha256(chave));
  }
});
