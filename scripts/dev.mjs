import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { networkInterfaces } from 'node:os';
import { ensureInstalled } from './install.mjs';
import { ENV } from './run.mjs';

/** The address under which phones in the same network can reach this machine. */
const ownAddress = () =>
  Object.values(networkInterfaces())
    .flat()
    .find((address) => address?.family === 'IPv4' && !address.internal)?.address ?? 'localhost';

ensureInstalled();
const { PORT = 8080, LOCAL } = process.env;
const local = `http://${LOCAL ? 'localhost' : ownAddress()}:${PORT}`;
const outside = process.env.EXPO_PUBLIC_BACKEND;
const env = outside ? ENV : { EXPO_PUBLIC_BACKEND: local, EXPO_PUBLIC_MAPS: local, ...ENV };

const running = [];
if (!outside) {
  // `tsx watch` would go on without the back-end.
  const probe = createServer().on('error', () => {
    console.error(`Port ${PORT} is in use. Choose another one: PORT=9000 npm run dev`);
    process.exit(1);
  });
  await new Promise((free) => probe.listen(PORT, LOCAL && '127.0.0.1', () => probe.close(free)));
  running.push(
    spawn('tsx', ['watch', 'backend/main.ts', 'dev'], { stdio: ['ignore', 'inherit', 'inherit'], env }),
  );
}
const host = LOCAL ? ['--localhost'] : [];
running.push(spawn('expo', ['start', ...host, ...process.argv.slice(2)], { stdio: 'inherit', env }));
for (const child of running) {
  child.on('exit', () => {
    for (const other of running) other.kill();
  });
}
