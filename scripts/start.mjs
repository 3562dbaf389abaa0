import { spawn } from 'node:child_process';
import { ensureInstalled } from './install.mjs';
import { ENV, must } from './run.mjs';

ensureInstalled();
console.log('Building the app …');
await must('npm', 'run', 'build');
const backend = spawn('tsx', ['backend/main.ts'], { stdio: 'inherit', env: ENV });
backend.on('exit', (status) => process.exit(status ?? 0));
// Ignore Ctrl+C here: the back-end gets it, too, and ends this script when it has stopped.
process.on('SIGINT', () => undefined);
