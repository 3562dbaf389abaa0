import { build } from 'esbuild';
import { chromium, type Page } from 'playwright-core';
import { iniciarBackend } from '../backend/servidor';
import { entrar } from '../e2e/entrar';
import { findChromium } from '../scripts/chromium.mjs';
import { median } from './compare';
import type { Scrolled } from './inPage';
import type { Seed } from './seed';

/** How the built app feels in a browser at phone size, offline, with much on the device. */
const ROUNDS = 5;

/** Built as the app is: with the browser's own files, storage above all. */
async function script(file: string): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: [`bench/${file}`],
    bundle: true,
    write: false,
    resolveExtensions: ['.web.ts', '.ts', '.js'],
    define: { __DEV__: 'false' },
  });
  return outputFiles[0]?.text ?? '';
}

async function fill(page: Page, seed: Seed): Promise<void> {
  await page.goto('/seed');
  await page.addScriptTag({ content: await script('seed.ts') });
  await page.evaluate(`fillBoxes(${JSON.stringify(seed)})`);
}

async function start(page: Page): Promise<{ readonly firstPaint: number; readonly content: number }> {
  await page.goto('/', { waitUntil: 'commit' });
  const content = await page.evaluate<number>("inPage.appears('da visita 1')");
  const firstPaint = await page.evaluate(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? 0,
  );
  // What is still being read would count for what comes next.
  await page.waitForTimeout(1000);
  return { firstPaint, content };
}

/** Each figure's median over some rounds. */
async function rounds(round: () => Promise<Record<string, number>>): Promise<void> {
  const results: Record<string, number>[] = [];
  for (let i = 0; i < ROUNDS; i++) results.push(await round());
  for (const what of Object.keys(results[0] ?? {})) {
    console.log(`  ${what}: ${median(results.map((result) => result[what] ?? 0)).toFixed(0)}`);
  }
}

async function main(): Promise<void> {
  const backend = await iniciarBackend({ app: process.env['APP_BUILD'] ?? 'dist/web' });
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const phone = await browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
      locale: 'pt-BR',
      baseURL: backend.endereco,
    });
    await phone.route('**/seed', (route) => route.fulfill({ contentType: 'text/html', body: '<title>Seed' }));
    const page = await phone.newPage();
    await page.goto('/');
    await entrar(page, 'ana');
    await page.getByText('Ingresso da feira').first().waitFor();

    await phone.route('**/api/**', (route) => route.abort());
    await phone.addInitScript('Object.defineProperty(navigator, "onLine", { get: () => false })');
    await phone.addInitScript(await script('inPage.ts'));

    console.log('Start with 5,000 stored records, 500 plans and the 4,500 events of their expenses, in ms');
    await fill(page, { plans: 500, expensesOfEach: 9, events: 4500 });
    await rounds(async () => {
      const { firstPaint, content } = await start(page);
      return { 'first paint': firstPaint, 'first events on the agenda': content };
    });

    console.log('2,000 stored plans of 30 expenses each, in ms');
    await fill(page, { plans: 2000, expensesOfEach: 30, events: 300 });
    await rounds(async () => {
      await start(page);
      const list = await page.evaluate<number>("inPage.tap('[role=tab]', 'Planos', 'Visita 3 a')");
      const { longestStep, blanks } = await page.evaluate<Scrolled>("inPage.scroll('Visita 3 a')");
      const plan = await page.evaluate<number>("inPage.tap('[role=button]', 'Visita 10', '#10')");
      return {
        'opening the list': list,
        'longest step while scrolling': longestStep,
        'places that were blank while scrolling (a number)': blanks,
        'opening a plan': plan,
      };
    });
  } finally {
    await browser.close();
    await backend.fechar();
  }
}
void main();
