import { execFileSync } from 'node:child_process';
import { basename } from 'node:path';

/** Bundles the code of an entry file as the app's build does. Gives the name of the resulting file. */
export function bundle(entry, platform, folder) {
  const file = `${folder}/${basename(entry)}.js`;
  const how = [`--platform=${platform}`, '--dev=false', `--minify=${platform === 'web'}`, '--bytecode=false'];
  const files = [`--entry-file=${entry}`, `--bundle-output=${file}`, `--assets-dest=${folder}/assets`];
  const env = { ...process.env, NODE_ENV: 'production', EXPO_PUBLIC_BACKEND: 'http://localhost' };
  execFileSync('expo', ['export:embed', ...how, ...files], { env });
  return file;
}
