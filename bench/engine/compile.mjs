import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { transformSync } from '@babel/core';
import { buildSync } from 'esbuild';

const require = createRequire(import.meta.url);
const ENGINE = 'bench/engine/node_modules/hermes-engine-cli/linux64-bin';

/** What this version of the engine doesn't know yet: all else stays as phones run it. */
const TRANSLATED = [
  ...['block-scoping', 'class-properties', 'class-static-block', 'private-methods'],
  ...['private-property-in-object', 'unicode-regex', 'named-capturing-groups-regex', 'classes'],
  ...['async-generator-functions', 'async-to-generator'],
];
const plugins = TRANSLATED.map((name) => [
  `@babel/plugin-transform-${name}`,
  { loose: /^(class-p|private)/.test(name) },
]);
const translate = (code) =>
  transformSync(code, { configFile: false, sourceType: 'script', compact: false, plugins }).code;

/** The phone's code as the engine takes it, behind a phone that holds these files, and before what people do. */
export function compile(stored, steps, folder) {
  const bundle = `${folder}/app.js`;
  const app = ['--platform=android', '--dev=false', '--minify=false', '--bytecode=false'];
  const files = [
    '--entry-file=packages/app/main.ts',
    `--bundle-output=${bundle}`,
    `--assets-dest=${folder}/assets`,
  ];
  const env = { ...process.env, NODE_ENV: 'production', EXPO_PUBLIC_BACKEND: 'http://localhost' };
  execFileSync('expo', ['export:embed', ...app, ...files], { env });
  const expo = buildSync({
    entryPoints: ['./node_modules/expo-modules-core/src/polyfill/CoreModule.ts'],
    ...{ bundle: true, write: false, globalName: 'ExpoCore' },
  }).outputFiles[0].text;
  const given = { STORED: stored, NITRO_VERSION: require('nitro-core/package.json').version };
  const parts = [
    ...Object.entries(given).map(([name, value]) => `var ${name} = ${JSON.stringify(value)};`),
    translate(expo),
    translate(`(() => {${readFileSync('bench/engine/phone.js', 'utf8')}})();`),
    translate(readFileSync(bundle, 'utf8')),
    `use(${JSON.stringify(steps)});`,
  ];
  writeFileSync(bundle, parts.join('\n'));
  const code = `${folder}/app.hbc`;
  execFileSync(`${ENGINE}/hermesc`, ['-O', '-w', '-emit-binary', '-out', code, bundle]);
  return () => execFileSync(`${ENGINE}/hermes`, ['-b', code], { encoding: 'utf8' });
}
