import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'esbuild';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { iniciarBackend } from '../backend/servidor';
import { entrar } from '../e2e/entrar';
import { findChromium } from '../scripts/chromium.mjs';
import { bundle } from './bundle.mjs';
import type { Seed } from './seed';

/** The built app in a browser, as on a phone. Somebody is logged in, and it is offline. */
export interface Phone {
  readonly page: Page;
  readonly context: BrowserContext;
  /** Replaces the stored data by these. */
  fill(seed: Seed): Promise<void>;
  /**
   * Starts the app anew. Gives the milliseconds until the agenda shows today's events. With `updated`, the browser has
   * to compile all code first, as after an update.
   */
  start(how?: { readonly updated?: boolean }): Promise<number>;
  /** Starts the page of `limit.tsx` in the same way, to compare the app with. */
  startLimit(): Promise<number>;
}

/** Builds a page that only contains `limit.tsx`. */
function buildLimit(folder: string): void {
  bundle('bench/limit.tsx', 'web', folder);
  const page = readFileSync('public/index.html', 'utf8');
  writeFileSync(join(folder, 'index.html'), `${page}<script src="/limit.tsx.js"></script>`);
}

/** Bundles a script for the page, as the app's build does: with the browser's files, such as those for its storage. */
async function script(file: string): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: [`bench/${file}`],
    bundle: true,
    write: false,
    resolveExtensions: ['.web.ts', '.ts', '.js'],
    define: { __DEV__: 'false', 'process.env': '{}' },
  });
  return outputFiles[0]?.text ?? '';
}

export async function withPhone(use: (phone: Phone) => Promise<void>): Promise<void> {
  const backend = await iniciarBackend({ app: process.env['APP_BUILD'] ?? 'dist/web' });
  const folder = mkdtempSync(join(tmpdir(), 'limit-'));
  buildLimit(folder);
  const limit = await iniciarBackend({ app: folder });
  // A profile on the disk, as people's browsers have one: without it, the browser would compile all code at each start.
  const context = await chromium.launchPersistentContext('', {
    executablePath: findChromium(),
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    locale: 'pt-BR',
    baseURL: backend.endereco,
  });
  try {
    const page = await context.newPage();
    await page.goto('/');
    await entrar(page, 'ana');
    await page.getByText('Ingresso da feira').first().waitFor();

    // Not `page.route`, which would turn off the browser's cache.
    const browser = await context.newCDPSession(page);
    await browser.send('Network.enable');
    await browser.send('Network.setBlockedURLs', { urls: ['*/api/*', '*/relatorios'] });
    await context.addInitScript('Object.defineProperty(navigator, "onLine", { get: () => false })');
    await context.addInitScript(await script('inPage.ts'));
    /** Begin from another site, so that the browser starts the page in a new process. */
    const start = async (address: string, text: string) => {
      await page.goto('chrome://version');
      await page.goto(address, { waitUntil: 'commit' });
      return page.evaluate<number>(`inPage.appears('${text}')`);
    };
    await use({
      page,
      context,
      async fill(seed) {
        await page.goto('/favicon.ico');
        await page.addScriptTag({ content: await script('seedPage.ts') });
        await page.evaluate(`seed(${JSON.stringify(seed)})`);
      },
      async start({ updated = false } = {}) {
        if (updated) await browser.send('Network.clearBrowserCache');
        return start('/', 'da visita 3');
      },
      startLimit: () => start(limit.endereco, 'Row 3 of 1'),
    });
  } finally {
    await context.close();
    await backend.fechar();
    await limit.fechar();
    rmSync(folder, { recursive: true });
  }
}
