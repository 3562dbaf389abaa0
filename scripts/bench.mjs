import { readdirSync } from 'node:fs';
import { ensureInstalled } from './install.mjs';
import { run } from './run.mjs';

ensureInstalled();
// One after the other, so that none disturbs the next.
for (const file of readdirSync('bench').filter((name) => name.endsWith('.bench.ts'))) {
  const { ok } = await run(['tsx', `bench/${file}`], { stdio: 'inherit' });
  if (!ok) process.exit(1);
}
