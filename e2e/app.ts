import { existsSync } from 'node:fs';
import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { test as base } from 'vitest';
import { iniciarBackend } from '../backend/servidor';
import { findChromium } from '../scripts/chromium.mjs';
import { eveningOnPhones } from './evening';

/** The folder of the built app. Set APP_BUILD if you have built it elsewhere. */
const BUILD = process.env['APP_BUILD'] ?? 'dist/web';

const PHONE: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'pt-BR',
  timezoneId: eveningOnPhones,
};

/**
 * Vitest's `test`, with two things for tests of the whole app:
 * `backend` is a back-end for this test alone, with switches to make it fail or wait. It also serves the built app.
 * `openApp()` opens the app on a new phone. Call it again for another phone.
 * Covered screens stay in the page: `getByText` finds their texts, too.
 */
export const test = base
  .extend('browser', { scope: 'file' }, async ({}, { onCleanup }) => {
    if (!existsSync(BUILD)) throw new Error('Build the app first: npm run build');
    const browser = await chromium.launch({ executablePath: findChromium() });
    onCleanup(() => browser.close());
    return browser;
  })
  .extend('backend', async ({}, { onCleanup }) => {
    const backend = await iniciarBackend({ app: BUILD });
    onCleanup(() => backend.fechar());
    return backend;
  })
  .extend('openApp', async ({ browser, backend }, { onCleanup }) => {
    const close: (() => Promise<void>)[] = [];
    // Don't wait until they are closed: a busy browser may never answer, and they end with it anyway.
    onCleanup(() => {
      for (const each of close) each().catch(() => undefined);
    });
    return async (options: BrowserContextOptions = {}): Promise<Page> => {
      const phone = await browser.newContext({ ...PHONE, baseURL: backend.endereco, ...options });
      close.push(() => phone.close());
      const page = await phone.newPage();
      page.setDefaultTimeout(30_000);
      await page.goto('/');
      return page;
    };
  });
