import { spawnSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { ensureInstalled } from './install.mjs';
import { ENV } from './run.mjs';

ensureInstalled();
// One after the other, so that none disturbs the next.
for (const file of readdirSync('bench').filter((name) => name.endsWith('.bench.ts'))) {
  const { status } = spawnSync('tsx', [`bench/${file}`], { stdio: 'inherit', env: ENV });
  if (status !== 0) process.exit(1);
}
