import { execFileSync } from 'node:child_process';
import { basename, resolve } from 'node:path';
import { build } from 'esbuild';

/** Bundles the code of an entry file as the app's build does. Gives the name of the resulting file. */
export function bundle(entry, platform, folder) {
  const file = `${folder}/${basename(entry)}.js`;
  const how = [`--platform=${platform}`, '--dev=false', `--minify=${platform === 'web'}`, '--bytecode=false'];
  const files = [`--entry-file=${entry}`, `--bundle-output=${file}`, `--assets-dest=${folder}/assets`];
  const env = { ...process.env, NODE_ENV: 'production', EXPO_PUBLIC_BACKEND: 'http://localhost' };
  execFileSync('expo', ['export:embed', ...how, ...files], { env });
  return file;
}

/** Bundles a script of this folder that runs parts of the app in Node. Gives the name of the resulting file. */
export async function bundleForNode(entry) {
  const outfile = resolve(`dist/bench/${basename(entry, '.ts')}.mjs`);
  await build({
    entryPoints: [`bench/${entry}`],
    ...{ bundle: true, packages: 'external', platform: 'node', format: 'esm', outfile },
    // For what only phones can do, take the browser's files: Node can run them.
    resolveExtensions: ['.web.ts', '.ts', '.js'],
    define: { __DEV__: 'false' },
  });
  return outfile;
}
