import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { ensureInstalled } from './install.mjs';
import { ENV } from './run.mjs';

/**
 * These measure single function calls. `tsx` makes small functions slower than builds do, so they are compiled first.
 */
const COMPILED = ['records.bench.ts', 'store.bench.ts'];

function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: ENV });
  if (status !== 0) process.exit(1);
}

ensureInstalled();
// These folders have dependencies of their own, which the app doesn't need: the database that the store is compared
// with, and the phones' JavaScript engine.
for (const folder of ['bench/sqlcipher', 'bench/engine'])
  if (!existsSync(`${folder}/node_modules`)) run('npm', 'ci', '--prefix', folder, '--loglevel=error');
// Set APP_BUILD if you have built the app elsewhere.
if (!ENV.APP_BUILD) run('npm', 'run', 'build');
// One after the other, so that they don't disturb each other.
for (const file of readdirSync('bench').filter((name) => name.endsWith('.bench.ts'))) {
  if (COMPILED.includes(file)) {
    const compiled = `dist/bench/${file.replace('.ts', '.mjs')}`;
    run(
      'esbuild',
      `bench/${file}`,
      '--bundle',
      '--packages=external',
      '--format=esm',
      `--outfile=${compiled}`,
    );
    run('node', '--expose-gc', compiled);
  } else run('tsx', `bench/${file}`);
}
