import { expect, test, vi } from 'vitest';
import { derrubar } from './derrubar';

vi.spyOn(console, 'log').mockReturnValue();

test.concurrent.each([
  ['open', false],
  ['encrypted', true],
])(
  'rule 2: a writer that is killed loses nothing that it was told is written, in an %s box',
  async (_, cifrada) => {
    const semente = Math.floor(Math.random() * 1e9);
    expect(await derrubar(12, semente, cifrada)).toBeGreaterThan(12);
  },
  30_000,
);
