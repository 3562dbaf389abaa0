import type { Page } from 'playwright-core';
import { tocar } from './tocar';

/** Records somebody's first drive, from the home screen on. Later ones don't ask for the kind of expense. */
export async function comecarTrajeto(page: Page): Promise<void> {
  await tocar(page, 'Adicionar');
  await tocar(page, /^Despesa por km/);
  await tocar(page, 'Ok');
  await tocar(page, /^Quilometragem/);
  await tocar(page, 'Começar trajeto');
}
