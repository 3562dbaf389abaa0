import { spawnSync } from 'node:child_process';
import { ensureInstalled } from './install.mjs';
import { buildForBrowser } from './run.mjs';

ensureInstalled();
console.log('Building the app …');
const build = await buildForBrowser();
if (!build.ok) {
  console.error(build.output);
  process.exit(1);
}
const { status } = spawnSync('npx', ['--no-install', 'tsx', 'backend/main.ts'], { stdio: 'inherit' });
process.exit(status ?? 0);
