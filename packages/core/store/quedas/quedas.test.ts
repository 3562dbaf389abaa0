/*
 * Runs twelve rounds of kills on a plain and an encrypted box side by side, each from a random
 * seed.
 */
import { expect, test, vi } from 'vitest';
import { derrubar } from './derrubar';

vi.spyOn(console, 'log').mockReturnValue();

test.concurrent.each([
  ['open', false],
  ['encrypted', true],
])(
  'rule 2: after the app is killed, an %s box still has everything that was reported as written',
  async (_, cifrada) => {
    const semente = Math.floor(Math.random() * 1e9);
    // Each round confirms at least one write, so a higher sum shows that some kills came later.
    expect(await derrubar(12, semente, cifrada)).toBeGreaterThan(12);
  },
  30_000,
);
