import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { ensureInstalled } from './install.mjs';
import { ENV, must } from './run.mjs';

/**
 * These measure single function calls. `tsx` makes small functions slower than builds do, so they are compiled first.
 */
const COMPILED = ['records.bench.ts', 'store.bench.ts'];

function measure(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: ENV });
  if (status !== 0) process.exit(1);
}

ensureInstalled();
// These folders have dependencies of their own, which the app doesn't need: the database that the store is compared
// with, and the phones' JavaScript engine.
for (const folder of ['bench/sqlcipher', 'bench/engine'])
  if (!existsSync(`${folder}/node_modules`)) await must('npm', 'ci', '--prefix', folder, '--loglevel=error');
// Set APP_BUILD if you have built the app elsewhere.
console.log('Building the app …');
if (!ENV.APP_BUILD) await must('npm', 'run', 'build');
// One after the other, so that they don't disturb each other.
for (const file of readdirSync('bench').filter((name) => name.endsWith('.bench.ts'))) {
  if (COMPILED.includes(file)) {
    const compiled = `dist/bench/${file.replace('.ts', '.mjs')}`;
    await must(
      'esbuild',
      `bench/${file}`,
      '--bundle',
      '--packages=external',
      '--format=esm',
      `--outfile=${compiled}`,
    );
    measure('node', '--expose-gc', compiled);
  } else measure('tsx', `bench/${file}`);
}
