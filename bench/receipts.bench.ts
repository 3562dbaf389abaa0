import { execFile } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { bundleForNode } from './bundle.mjs';

/**
 * How much memory the app needs for 100 receipts of 10 MB that were photographed offline and are sent after a restart.
 * A phone without any receipts is measured for comparison.
 */
const RECEIPTS = 100;

interface Run {
  /** The most memory that was in use, in MB. */
  readonly memory: number;
  /** Milliseconds until the app knew all receipts that wait. */
  readonly listed: number;
  readonly waiting: number;
  readonly left: number;
}

async function main(): Promise<void> {
  const program = await bundleForNode('receipts.ts');
  const backend = createServer((request, response) => request.resume().on('end', () => response.end()));
  await once(backend.listen(0, '127.0.0.1'), 'listening');
  const { port } = backend.address() as AddressInfo;
  const folder = mkdtempSync(join(tmpdir(), 'receipts-'));
  const run = async (photos = 0): Promise<Run> => {
    const options = ['--expose-gc', program, folder, `http://127.0.0.1:${port}`, String(photos)];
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
