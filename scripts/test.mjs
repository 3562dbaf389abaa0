import { spawnSync } from 'node:child_process';
import { findChromium } from './chromium.mjs';
import { ensureInstalled } from './install.mjs';
import { run } from './run.mjs';

/** Installs Chromium for the tests if there is none. This only works where Debian's packages can be installed. */
function ensureChromium() {
  if (findChromium()) return;
  if (process.getuid?.() === 0) {
    console.log('Installing Chromium …');
    spawnSync('sh', ['-c', 'apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium'], {
      stdio: ['ignore', 'ignore', 'inherit'],
    });
  }
  if (findChromium()) return;
  console.error(
    'The tests need Chromium: install it (Debian: apt-get install chromium) or name it in CHROMIUM.',
  );
  process.exit(1);
}

let passed = 0;
const failed = [];

async function check(name, ...command) {
  const { ok, output, seconds } = await run(...command);
  console.log(`${ok ? '✓' : '✗'} ${name} (${seconds.toFixed(1)} s)`);
  if (ok) passed++;
  else {
    failed.push(name);
    console.log(output);
  }
  return ok;
}

ensureInstalled();
ensureChromium();

await Promise.all([
  check('format', 'biome', 'format'),
  check('lint and import rule', 'biome', 'check', '--formatter-enabled=false', '--error-on-warnings'),
  check('types', 'tsc', '--noEmit'),
  check('browser build', 'npm', 'run', 'build'),
  check('phones’ code and projects', 'npm', 'run', 'phones'),
]);
// Run the tests alone: some of them depend on time.
await check('tests', 'vitest', 'run');

// `npm test -- 26` also runs the unit tests with Node 26. This package brings the program itself. The one that is just
// called "node" fetches it by an install script, and fails when its newest version isn't there yet.
for (const version of process.argv.slice(2)) {
  const withNode = ['npx', '--yes', `--package=node-${process.platform}-${process.arch}@${version}`, '--'];
  await check(`unit tests with Node ${version}`, ...withNode, 'vitest', 'run', '--project', 'unit');
}

if (failed.length > 0) console.log(`Failed: ${failed.join(', ')}`);
console.log(`${passed} passed, ${failed.length} failed`);
process.exit(failed.length > 0 ? 1 : 0);
