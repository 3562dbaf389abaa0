import { spawn } from 'node:child_process';

const ENV = { EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', FORCE_COLOR: '1' };

/** Runs a command of the project's packages and collects what it prints. */
export function run(command, { env = {}, stdio = 'pipe' } = {}) {
  return new Promise((done) => {
    const started = Date.now();
    const child = spawn('npx', ['--no-install', ...command], {
      stdio: ['ignore', stdio, stdio],
      env: { ...process.env, ...ENV, ...env },
    });
    let output = '';
    child.stdout?.on('data', (data) => {
      output += data;
    });
    child.stderr?.on('data', (data) => {
      output += data;
    });
    child.on('close', (status) => done({ ok: status === 0, output, seconds: (Date.now() - started) / 1000 }));
  });
}

/** The browser build, which the local back-end serves. */
export const buildForBrowser = () =>
  run(['expo', 'export', '-p', 'web', '--output-dir', 'dist/web'], { env: { CI: '1' } });
