import { spawnSync } from 'node:child_process';
import { chromium, type Locator, type Page } from 'playwright-core';
import { iniciarBackend } from '../backend/servidor';
import { entrar } from '../e2e/entrar';
import { findChromium } from '../scripts/chromium.mjs';
import { compare, median } from './compare';

/**
 * How long typing a letter takes in a form of forty fields, and in the form of an expense, with the processor
 * slowed down by this factor.
 */
const SLOWDOWN = 4;
const TEXT = 'Visita aos clientes de Campinas e Santos';
/** This build contains the page with all shared parts, which has the long form. Shipped builds don't. */
const BUILD = 'dist/partes';

declare global {
  var keys: number[];
}

/** Types a text. Gives the time from each key to the end of the frame that draws its letter. */
async function type(field: Locator, text = TEXT): Promise<number> {
  const page = field.page();
  await field.click();
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await field.evaluate((input: HTMLInputElement) => {
    globalThis.keys = [];
    input.addEventListener(
      'keydown',
      ({ key, timeStamp }) => {
        if (key.length > 1) return;
        const before = input.value;
        requestAnimationFrame(() => {
          if (input.value === before) throw new Error('The frame after a key lacks its letter');
          // Measure before other tasks that wait for the end of the frame, such as the browser's own check of the form.
          void scheduler.postTask(() => keys.push(performance.now() - timeStamp), {
            priority: 'user-blocking',
          });
        });
      },
      true,
    );
  });
  // The pause between two letters is that of a person.
  await page.keyboard.type(text, { delay: 120 });
  // This fails if a letter wasn't drawn in the next frame.
  await page.waitForFunction((all) => keys.length === all, text.length, { timeout: 5000 });
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  return median(await page.evaluate(() => keys));
}

const fifth = (page: Page) => page.getByRole('textbox', { name: 'Cargo' }).nth(4);

/** Logs in and writes an expense, from the search for its plan to an amount in another currency. */
async function writeExpense(page: Page): Promise<Record<string, number>> {
  const tap = (name: string | RegExp) => page.getByRole('button', { name }).click();
  const field = (name: string) => page.getByRole('textbox', { name });
  await page.goto('/');
  const login = await type(field('Usuário'), 'ana.cabral');
  await field('Usuário').fill('');
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await tap('Adicionar');
  await tap(/Preencha os dados/);
  // Offline, the form doesn't ask the back-end for the plan's types.
  await page.getByRole('button', { name: /^Treinamento em Curitiba/ }).waitFor();
  await page.context().setOffline(true);
  const search = await type(page.getByRole('textbox').last(), 'treina');
  await tap(/^Treinamento em Curitiba/);
  const description = await type(field('Descrição'));
  await tap('Continuar');
  await tap(/^Moeda/);
  await tap(/^USD/);
  const amount = await type(field('Valor'), '1234567890');
  return {
    'the login': login,
    'the search for a plan': search,
    'an expense’s description': description,
    'its amount, with the total in reais': amount,
  };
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
    const bare = await type(fifth(plain));
    await plain.close();
    const page = await browser.newPage(options);
    await page.goto('/?partes#Formulário longo');
    const ours = await type(fifth(page));
    compare('A key in a form of 40 fields until it is seen', ours, 'a browser’s own field', bare);
    for (const [what, time] of Object.entries(await writeExpense(page))) {
      compare(`A key in ${what}`, time, 'a browser’s own field', bare);
    }
  } finally {
    await browser.close();
    await backend.fechar();
  }
}
void main();
