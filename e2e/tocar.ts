import type { Page } from 'playwright-core';

/** Taps the first button with this name. */
export const tocar = (page: Page, name: string | RegExp): Promise<void> =>
  page.getByRole('button', { name, exact: true }).first().click();
