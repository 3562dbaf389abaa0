import { copyFileSync, mkdirSync, readdirSync, rmSync, symlinkSync } from 'node:fs';
import { resolve } from 'node:path';
import { must } from './run.mjs';

/**
 * Builds what the tests in `phone/` need: the app's code for both systems, and the projects from which their own tools
 * make the app.
 */
const CODE = 'dist/phone/code';
const PROJECTS = 'dist/phone/projects';
const COMPILERS = { linux: 'linux64-bin', darwin: 'osx-bin' };

async function buildCode() {
  // Each test has a back-end of its own, and puts it in the place of this one. Only development has the page with all
  // shared parts: here it shows that it compiles.
  const settings = ['EXPO_PUBLIC_BACKEND=http://backend', 'EXPO_PUBLIC_PARTES=1'];
  const readable = ['--no-minify', '--no-bytecode', '--output-dir', CODE];
  await must('env', ...settings, 'expo', 'export', '-p', 'android', '-p', 'ios', ...readable);
  // The tests run in Node. The phones' own engine must understand the code, too.
  const compiler = `node_modules/hermes-compiler/hermesc/${COMPILERS[process.platform]}/hermesc`;
  for (const system of ['android', 'ios']) {
    const folder = `${CODE}/_expo/static/js/${system}`;
    const [file] = readdirSync(folder);
    await must(compiler, '-O0', '-w', '-emit-binary', '-out', `${CODE}/${system}.hbc`, `${folder}/${file}`);
  }
}

/** The generator writes beside `app.config.ts`, where people may have their own projects. So it gets another place. */
async function generateProjects() {
  rmSync(PROJECTS, { recursive: true, force: true });
  mkdirSync(PROJECTS, { recursive: true });
  const needed = readdirSync('.').filter(
    (name) => !['.git', '.expo', 'android', 'dist', 'ios'].includes(name),
  );
  for (const name of needed) symlinkSync(resolve(name), `${PROJECTS}/${name}`);
  // It also writes into this file.
  rmSync(`${PROJECTS}/package.json`);
  copyFileSync('package.json', `${PROJECTS}/package.json`);
  await must('expo', 'prebuild', '--no-install', PROJECTS);
  for (const name of needed) rmSync(`${PROJECTS}/${name}`);
}

await Promise.all([buildCode(), generateProjects()]);
