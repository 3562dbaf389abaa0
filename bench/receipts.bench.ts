import { execFile } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { build } from 'esbuild';

/**
 * Receipts of 10 MB that people photographed without a network, and that are sent after a restart: the memory that this
 * takes, beside a phone without any.
 */
const RECEIPTS = 100;

interface Run {
  /** The most that was in use, in MB. */
  readonly memory: number;
  /** Milliseconds until all that waits was known. */
  readonly listed: number;
  readonly waiting: number;
  readonly left: number;
}

async function main(): Promise<void> {
  const outfile = resolve('dist/bench/receipts.mjs');
  await build({
    entryPoints: ['bench/receipts.ts'],
    ...{ bundle: true, packages: 'external', platform: 'node', format: 'esm', outfile },
    // What Node can't do the browser's files do.
    resolveExtensions: ['.web.ts', '.ts', '.js'],
    define: { __DEV__: 'false' },
  });
  const backend = createServer((request, response) => request.resume().on('end', () => response.end()));
  await once(backend.listen(0, '127.0.0.1'), 'listening');
  const { port } = backend.address() as AddressInfo;
  const folder = mkdtempSync(join(tmpdir(), 'receipts-'));
  const run = async (photos = 0): Promise<Run> => {
    const options = ['--expose-gc', outfile, folder, `http://127.0.0.1:${port}`, String(photos)];
    return JSON.parse((await promisify(execFile)('node', options)).stdout);
  };
  try {
    const without = await run();
    const taking = await run(RECEIPTS);
    const sending = await run();
    if (sending.waiting !== RECEIPTS || sending.left)
      throw new Error(`${sending.left} receipts weren't sent`);
    const more = ({ memory }: Run) => `${(memory - without.memory).toFixed(0)} MB more memory`;
    console.log(
      `${RECEIPTS} receipts of 10 MB photographed without a network: ${more(taking)} than without them`,
    );
    console.log(`… listed after a restart: ${sending.listed.toFixed(0)} ms`);
    console.log(`… and sent: ${more(sending)}`);
  } finally {
    rmSync(folder, { recursive: true });
    backend.close();
  }
}
void main();
