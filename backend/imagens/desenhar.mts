/*
 * Renders SVG strings to PNG files with a headless Chromium. The functions at the top only
 * assemble markup, and `desenhos` maps each file name to its drawing. The code at the end loads
 * the font, opens one page and reuses it to draw, photograph and save the pictures one after the
 * other.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { findChromium } from '../../scripts/chromium.mjs';

/**
 * Draws the pictures that the back-end sends, as PNG files beside this one. Phones can't show SVG.
 *   npx tsx backend/imagens/desenhar.mts
 */

const svg = (largura: number, altura: number, conteudo: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${largura}" height="${altura}">${conteudo}</svg>`;

/** A tamarind pod with its leaf, and the name. */
function logotipo({ fruto, sombra, folha, texto, fundo = 'none' }: Record<string, string>) {
  // `textLength` stretches or squeezes the name to 716 units, so it ends at 246 + 716 = 962,
  // within the width of 1000.
  return svg(
    1000,
    240,
    `<rect width="1000" height="240" fill="${fundo}"/>
    <g fill="${fruto}">
      <circle cx="62" cy="152" r="40"/><circle cx="112" cy="128" r="42"/><circle cx="160" cy="92" r="40"/>
    </g>
    <g fill="none" stroke="${sombra}" stroke-width="9" stroke-linecap="round">
      <path d="M84 122q14 22 8 48M132 92q18 20 14 48"/>
    </g>
    <path d="M176 56q2-40 44-44q6 42-44 44z" fill="${folha}"/>
    <g fill="${texto}" font-family="Marca">
      <text x="252" y="92" font-size="40" letter-spacing="11">GRUPO</text>
      <text x="246" y="190" font-size="124" textLength="716">Tamarindo</text>
    </g>`,
  );
}

/** A flat portrait; the app cuts it round. */
const retrato = (fundo: string, roupa: string, pele: string, cabelo: string, longo = false) =>
  svg(
    320,
    320,
    `<rect width="320" height="320" fill="${fundo}"/>
    ${longo ? `<rect x="92" y="70" width="136" height="170" rx="64" fill="${cabelo}"/>` : ''}
    <path d="M48 320q0-92 112-92t112 92z" fill="${roupa}"/>
    <rect x="136" y="184" width="48" height="66" rx="24" fill="${pele}"/>
    <rect x="108" y="82" width="104" height="128" rx="52" fill="${pele}"/>
    <path d="M100 142q-6-84 60-84t60 84q-16-10-22-38q-50 22-76-2q-6 32-22 40z" fill="${cabelo}"/>`,
  );

const iniciais = (cor: string, letras: string) =>
  svg(
    320,
    320,
    `<rect width="320" height="320" rx="56" fill="${cor}"/>
    <text x="160" y="208" font-family="Marca" font-size="136" fill="#fff" text-anchor="middle">${letras}</text>`,
  );

/**
 * Has no `fundo`, so a logo made from these colours alone falls back to `none` and stays
 * transparent.
 */
const cores = { fruto: '#B8683A', sombra: '#8E4B27', folha: '#6AB366', texto: '#223B42' };

/**
 * The keys become the names of the PNG files.
 */
const desenhos: Readonly<Record<string, string>> = {
  logotipo: logotipo({ ...cores, fundo: '#fff' }),
  logotipoTransparente: logotipo(cores),
  logotipoBranco: logotipo({ fruto: '#fff', sombra: '#0005', folha: '#fff', texto: '#fff' }),
  'empresa-41': iniciais('#3B7484', 'TE'),
  'empresa-42': iniciais('#3C663A', 'TN'),
  'empresa-43': iniciais('#337AB7', 'SL'),
  'pessoa-8': retrato('#77CEE6', '#2C5B69', '#C98F67', '#223B42'),
  'pessoa-9': retrato('#F2DFC3', '#E28D47', '#E9B996', '#5A3420', true),
  'pessoa-10': retrato('#DDE3E4', '#6AB366', '#8A5A3C', '#1D1512'),
  'pessoa-12': retrato('#E2D647', '#3B7484', '#E9B996', '#8C8C8C'),
};

/**
 * Ends in a slash, which is why the file name can be appended directly.
 */
const pasta = fileURLToPath(new URL('.', import.meta.url));
const fonte = readFileSync(
  new URL(
    '../../node_modules/@expo-google-fonts/montserrat/600SemiBold/Montserrat_600SemiBold.ttf',
    import.meta.url,
  ),
);
/**
 * The font is embedded because a page filled by `setContent` has no folder from which to resolve a
 * relative path.
 */
const estilo = `<style>
  @font-face { font-family: Marca; src: url(data:font/ttf;base64,${fonte.toString('base64')}) }
  body { margin: 0 } svg { display: block }
</style>`;

const navegador = await chromium.launch({ executablePath: findChromium() ?? '' });
const pagina = await navegador.newPage();
for (const [nome, desenho] of Object.entries(desenhos)) {
  await pagina.setContent(estilo + desenho);
  // Waits until the font is ready; otherwise the screenshot could show the text in a fallback
  // font. Each `setContent` replaces the document, so this is repeated for every drawing.
  await pagina.evaluate('document.fonts.load("40px Marca")');
  // Without `omitBackground` the transparent logos and the rounded corners would get a white
  // background.
  const png = await pagina.locator('svg').screenshot({ omitBackground: true });
  writeFileSync(`${pasta}${nome}.png`, png);
}
// An open browser would keep the process from ending.
await navegador.close();
