import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';
import { ensureInstalled } from './install.mjs';

/** The address under which a phone in the same network finds this machine. */
const ownAddress = () =>
  Object.values(networkInterfaces())
    .flat()
    .find((address) => address?.family === 'IPv4' && !address.internal)?.address ?? 'localhost';

ensureInstalled();
const env = { EXPO_PUBLIC_BACKEND: `http://${ownAddress()}:8080`, ...process.env };
const start = (command, stdio) => spawn('npx', ['--no-install', ...command], { stdio, env });

const running = [start(['expo', 'start', ...process.argv.slice(2)], 'inherit')];
if (!process.env.EXPO_PUBLIC_BACKEND) {
  running.push(start(['tsx', 'watch', 'backend/main.ts'], ['ignore', 'inherit', 'inherit']));
}
for (const child of running) {
  child.on('exit', () => {
    for (const other of running) other.kill();
  });
}
