import { spawnSync } from 'node:child_process';
import { chromium, type Page } from 'playwright-core';
import { iniciarBackend } from '../backend/servidor';
import { findChromium } from '../scripts/chromium.mjs';
import { compare, median } from './compare';

/** How long a key takes in a form of forty fields, on a phone at a quarter of this machine's speed. */
const SLOWDOWN = 4;
const TEXT = 'Visita aos clientes de Campinas e região';
/** The parts that are shown to designers hold the form; the app that ships leaves them out. */
const BUILD = 'dist/partes';

declare global {
  var keys: number[];
}

/** From each key to the frame that shows it. */
async function type(page: Page, field: string): Promise<number> {
  await page.getByRole('textbox', { name: field }).nth(4).click();
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.evaluate(() => {
    globalThis.keys = [];
    const { port1, port2 } = new MessageChannel();
    const waiting: number[] = [];
    // A message that a frame sends arrives once it has been drawn.
    port1.onmessage = () => keys.push(performance.now() - (waiting.shift() ?? 0));
    addEventListener(
      'keydown',
      ({ timeStamp }) => {
        waiting.push(timeStamp);
        requestAnimationFrame(() => port2.postMessage(undefined));
      },
      true,
    );
  });
  // As fast as people type.
  await page.keyboard.type(TEXT, { delay: 120 });
  return median(await page.evaluate(() => keys));
}

async function main(): Promise<void> {
  spawnSync('expo', ['export', '-p', 'web', '--output-dir', BUILD], {
    env: { ...process.env, EXPO_PUBLIC_PARTES: '1' },
  });
  const backend = await iniciarBackend({ app: BUILD });
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const options = { viewport: { width: 390, height: 844 }, locale: 'pt-BR', baseURL: backend.endereco };
    const plain = await browser.newPage(options);
    await plain.setContent('<input aria-label="Cargo">'.repeat(40));
    const bare = await type(plain, 'Cargo');
    await plain.close();
    const page = await browser.newPage(options);
    await page.goto('/?partes#Formulário longo');
    const ours = await type(page, 'Cargo');
    compare('A key in a form of 40 fields until it is seen', ours, 'a browser’s own field', bare);
  } finally {
    await browser.close();
    await backend.fechar();
  }
}
void main();
