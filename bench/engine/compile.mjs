import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { transformSync } from '@babel/core';
import { buildSync } from 'esbuild';
import { bundle } from '../bundle.mjs';

const require = createRequire(import.meta.url);
/**
 * The engine of today's phones. Set ENGINE if this machine has one. Otherwise an older version is used, the last one
 * that runs on every machine.
 */
const { ENGINE } = process.env;
const OLDER = 'bench/engine/node_modules/hermes-engine-cli/linux64-bin';

/**
 * Features of JavaScript that the older version lacks, and that must be translated for it. Everything
 * else stays as phones run it.
 */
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
  ENGINE
    ? code
    : transformSync(code, { configFile: false, sourceType: 'script', compact: false, plugins }).code;

const inScope = (file) => `(() => {${readFileSync(file, 'utf8')}})();`;

/**
 * Compiles the phones' code from an entry file for the engine. Before it comes a simulated phone with these stored
 * data, after it the steps. Gives a function that runs all of it.
 */
export function compile(entry, stored, steps, folder) {
  const file = bundle(entry, 'android', folder);
  const expo = buildSync({
    entryPoints: ['./node_modules/expo-modules-core/src/polyfill/CoreModule.ts'],
    ...{ bundle: true, write: false, globalName: 'ExpoCore' },
  }).outputFiles[0].text;
  const given = { STORED: stored, NITRO_VERSION: require('nitro-core/package.json').version };
  const parts = [
    ...Object.entries(given).map(([name, value]) => `var ${name} = ${JSON.stringify(value)};`),
    ...(ENGINE ? [] : [translate(inScope('bench/engine/learnt.js'))]),
    translate(expo),
    ...['phone/device.js', 'bench/engine/measure.js'].map((file) => translate(inScope(file))),
    translate(readFileSync(file, 'utf8')),
    `use(${JSON.stringify(steps)});`,
  ];
  writeFileSync(file, parts.join('\n'));
  const code = `${file}.hbc`;
  execFileSync(ENGINE ?? `${OLDER}/hermesc`, ['-O', '-w', '-emit-binary', '-out', code, file]);
  // Promises must use the simulated phone's queue: the engine's own one would only run at the end of the script.
  const run = ENGINE ? ['-Xmicrotask-queue=0', '-b', code] : ['-b', code];
  return () => execFileSync(ENGINE ?? `${OLDER}/hermes`, run, { encoding: 'utf8' });
}
