import { spawn } from 'node:child_process';
import { ensureInstalled } from './install.mjs';
import { ENV, run } from './run.mjs';

ensureInstalled();
console.log('Building the app …');
const build = await run('npm', 'run', 'build');
if (!build.ok) {
  console.error(build.output);
  process.exit(1);
}
const backend = spawn('tsx', ['backend/main.ts'], { stdio: 'inherit', env: ENV });
backend.on('exit', (status) => process.exit(status ?? 0));
// Ctrl+C reaches the back-end too, which then ends by itself.
process.on('SIGINT', () => undefined);
