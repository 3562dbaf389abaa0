import { mkdirSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';

/**
 * Draws the app's mark, a Q whose tail is a road, in every size that phones and browsers ask for.
 *   node scripts/icons.mjs
 */

const FOLDER = 'packages/app/assets';
const TEAL = '#4F8898';
const ROAD = 'M560 556C676 596 700 700 800 792';

/** On a field of 1024, the mark in its middle 60 %; `scale` changes that. */
const mark = ({ ground = '', scale = 1, dashes = true }) => `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1024 1024" width="100%" height="100%">
    ${ground}
    <g transform="translate(512 512) scale(${scale}) translate(-512 -512)" fill="none" stroke-linecap="round">
      <mask id="beside" maskUnits="userSpaceOnUse" width="1024" height="1024"><rect width="1024" height="1024" fill="#fff"/><path d="${ROAD}" stroke="#000" stroke-width="172"/></mask>
      <mask id="lane" maskUnits="userSpaceOnUse" width="1024" height="1024"><rect width="1024" height="1024" fill="#fff"/>
        ${dashes ? `<path d="${ROAD}" stroke="#000" stroke-width="15" stroke-dasharray="40 46" stroke-dashoffset="-18"/>` : ''}
      </mask>
      <circle cx="492" cy="486" r="228" stroke="#fff" stroke-width="94" mask="url(#beside)"/>
      <path d="${ROAD}" stroke="#fff" stroke-width="112" mask="url(#lane)"/>
    </g>
  </svg>`;

const icons = [
  {
    file: 'icon.png',
    size: 1024,
    svg: mark({ ground: `<rect width="1024" height="1024" fill="${TEAL}"/>` }),
  },
  { file: 'adaptive-icon.png', size: 1024, svg: mark({}) },
  { file: 'splash-icon.png', size: 1024, svg: mark({}) },
  {
    file: 'favicon.png',
    size: 48,
    svg: mark({
      ground: `<rect width="1024" height="1024" rx="220" fill="${TEAL}"/>`,
      scale: 1.25,
      dashes: false,
    }),
  },
  { file: 'quelvar_icon.png', size: 96, svg: mark({ scale: 1.5, dashes: false }) },
];

mkdirSync(FOLDER, { recursive: true });
const browser = await chromium.launch({ executablePath: findChromium() });
for (const { file, size, svg } of icons) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  await page.setContent(`<body style="margin:0">${svg}</body>`);
  writeFileSync(`${FOLDER}/${file}`, await page.screenshot({ omitBackground: true }));
}
await browser.close();
