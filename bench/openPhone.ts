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

/** The built app on a phone in the browser, with somebody logged in and offline. */
export interface Phone {
  readonly page: Page;
  readonly context: BrowserContext;
  /** Makes these what the device has. */
  fill(seed: Seed): Promise<void>;
  /**
   * Starts the app anew, and says after how many milliseconds today's events were on the agenda. The first time after
   * an update, the browser compiles all code.
   */
  start(how?: { readonly updated?: boolean }): Promise<number>;
  /** Starts what costs the least (`limit.tsx`) in the same way. */
  startLimit(): Promise<number>;
}

/** A page with nothing but what costs the least. */
function buildLimit(folder: string): void {
  bundle('bench/limit.tsx', 'web', folder);
  const page = readFileSync('public/index.html', 'utf8');
  writeFileSync(join(folder, 'index.html'), `${page}<script src="/limit.tsx.js"></script>`);
}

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

export async function withPhone(use: (phone: Phone) => Promise<void>): Promise<void> {
  const backend = await iniciarBackend({ app: process.env['APP_BUILD'] ?? 'dist/web' });
  const folder = mkdtempSync(join(tmpdir(), 'limit-'));
  buildLimit(folder);
  const limit = await iniciarBackend({ app: folder });
  // Only a profile on the disk keeps compiled code from start to start, as people's browsers do.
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

    // `route` would switch the browser's cache off.
    const browser = await context.newCDPSession(page);
    await browser.send('Network.enable');
    await browser.send('Network.setBlockedURLs', { urls: ['*/api/*'] });
    await context.addInitScript('Object.defineProperty(navigator, "onLine", { get: () => false })');
    await context.addInitScript(await script('inPage.ts'));
    /** From another site, the browser starts the page in a process of its own. */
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
