import type { Page } from 'playwright-core';

/** Taps the button of this name; where each row has one, that of the first. */
export const tocar = (page: Page, name: string | RegExp): Promise<void> =>
  page.getByRole('button', { name, exact: true }).first().click();
