import { execFileSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { chromium } from 'playwright-core';
import { findChromium } from '../chromium.mjs';
import { app } from './app.mjs';
import { currencies } from './currencies.mjs';
import { icons, ranking } from './icons.mjs';
import { illustrations } from './illustrations.mjs';
import { airlines, mapApps } from './marks.mjs';
import { png } from './png.mjs';
import { server } from './server.mjs';
import { weather } from './weather.mjs';

/**
 * Draws all pictures of the app and of the local back-end, and writes the files from which the app imports them. To
 * draw only some pictures, give a part of their names:
 *   npm run pictures [-- calendar]
 */

const ASSETS = 'packages/core/assets';
const sets = [
  {
    folder: `${ASSETS}/imagens`,
    pictures: { ...illustrations, ...ranking, ...mapApps },
    table: { file: 'packages/ui/imagens.ts', about: 'The illustrations, and the logos of map apps.' },
  },
  {
    folder: `${ASSETS}/imagens`,
    pictures: weather,
    table: {
      file: 'packages/ui/imagensDoTempo.ts',
      about: 'The pictures of the weather, named by its codes.',
    },
  },
  {
    folder: `${ASSETS}/icons`,
    pictures: icons,
    table: {
      file: 'packages/ui/icones.ts',
      about: 'Small pictures. Those with a single colour can be drawn in another one with `tintColor`.',
    },
  },
  {
    folder: `${ASSETS}/logo_cia_aereas`,
    pictures: airlines,
    table: {
      file: 'packages/ui/logosDasCias.ts',
      about: 'The logos of airlines by their codes. Those that end in _PURO are square and have no name.',
    },
  },
  {
    folder: `${ASSETS}/icons/currency`,
    pictures: currencies,
    table: {
      file: 'packages/ui/moedas.ts',
      about:
        'Pictures of coins by the code of the currency in lower case. All other currencies have `outra`.',
    },
  },
  { folder: 'packages/app/assets', pictures: app },
  { folder: 'backend/imagens', pictures: server },
];

const [only = ''] = process.argv.slice(2);
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
for (const { folder, pictures } of sets) {
  mkdirSync(folder, { recursive: true });
  for (const [name, picture] of Object.entries(pictures)) {
    if (name.includes(only)) writeFileSync(`${folder}/${name}.png`, await png(page, picture));
  }
}
await browser.close();

const tables = sets.filter(({ table }) => table);
for (const { folder, pictures, table } of tables) {
  const names = Object.keys(pictures).sort();
  // Names that begin with a digit, and `try`, can't be names of variables.
  const variable = (name) => (/^\d|^try$/.test(name) ? `_${name}` : name);
  writeFileSync(
    table.file,
    `// Written by \`npm run pictures\`.
${names.map((name) => `import ${variable(name)} from '#/${folder.replace('packages/', '')}/${name}.png';`).join('\n')}

/** ${table.about} */
export const ${basename(table.file, '.ts')} = {
${names.map((name) => (variable(name) === name ? `  ${name},` : `  '${name}': ${variable(name)},`)).join('\n')}
};
`,
  );
}
execFileSync('npx', ['biome', 'check', '--write', ...tables.map(({ table }) => table.file)], {
  stdio: 'inherit',
});
