import { spawn } from 'node:child_process';
import { delimiter } from 'node:path';

/**
 * The environment for all commands: the project's own tools come first on the PATH, and Expo neither asks
 * questions nor sends usage data.
 */
export const ENV = {
  ...process.env,
  PATH: ['node_modules/.bin', process.env.PATH].join(delimiter),
  EXPO_NO_TELEMETRY: '1',
  EXPO_OFFLINE: '1',
};

/** Runs a command and gives its output when it has ended. */
export function run(command, ...args) {
  return new Promise((done) => {
    const started = Date.now();
    const child = spawn(command, args, {
      env: { ...ENV, CI: '1', FORCE_COLOR: '1' },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    const collect = (data) => {
      output += data;
    };
    child.stdout.on('data', collect);
    child.stderr.on('data', collect);
    child.on('close', (status) => done({ ok: status === 0, output, seconds: (Date.now() - started) / 1000 }));
  });
}

/** Runs a command without which the script can't go on. Its output only matters if it fails. */
export async function must(...command) {
  const { ok, output } = await run(...command);
  if (ok) return;
  console.error(output);
  process.exit(1);
}
