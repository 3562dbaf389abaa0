import { build } from 'esbuild';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { iniciarBackend } from '../backend/servidor';
import { entrar } from '../e2e/entrar';
import { findChromium } from '../scripts/chromium.mjs';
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
    await use({
      page,
      context,
      async fill(seed) {
        await page.goto('/favicon.ico');
        await page.addScriptTag({ content: await script('seedPage.ts') });
        await page.evaluate(`seed(${JSON.stringify(seed)})`);
      },
      async start({ updated = false } = {}) {
        // From another site, the browser starts the app in a process of its own.
        await page.goto('chrome://version');
        if (updated) await browser.send('Network.clearBrowserCache');
        await page.goto('/', { waitUntil: 'commit' });
        return page.evaluate<number>("inPage.appears('da visita 3')");
      },
    });
  } finally {
    await context.close();
    await backend.fechar();
  }
}
