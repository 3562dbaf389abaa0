import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { ensureInstalled } from './install.mjs';
import { ENV } from './run.mjs';

/** Where single calls count: `tsx` makes small functions slower than builds do. */
const COMPILED = ['records.bench.ts', 'store.bench.ts'];

function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: ENV });
  if (status !== 0) process.exit(1);
}

ensureInstalled();
// The store's rival and the phones' engine are no parts of the app.
for (const folder of ['bench/sqlcipher', 'bench/engine'])
  if (!existsSync(`${folder}/node_modules`)) run('npm', 'ci', '--prefix', folder, '--loglevel=error');
// Whoever built elsewhere says where.
if (!ENV.APP_BUILD) run('npm', 'run', 'build');
// One after the other, so that none disturbs the next.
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
    run('node', compiled);
  } else run('tsx', `bench/${file}`);
}
