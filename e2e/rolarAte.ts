import type { Locator } from 'playwright-core';
import { expect } from 'vitest';

/** Scrolls down until this part is there: lists only have the rows in sight. */
export async function rolarAte(alvo: Locator, passo: number): Promise<void> {
  const { mouse } = alvo.page();
  await mouse.move(190, 400);
  await expect
    .poll(async () => {
      await mouse.wheel(0, passo);
      return alvo.count();
    })
    .toBe(1);
}
