import { spawnSync } from 'node:child_process';
import { chromium, type Locator, type Page } from 'playwright-core';
import { iniciarBackend } from '../backend/servidor';
import { entrar } from '../e2e/entrar';
import { findChromium } from '../scripts/chromium.mjs';
import { compare, median } from './compare';

/** How long a key takes, in a form of forty fields and in that of expenses, on a phone at a quarter of this machine's speed. */
const SLOWDOWN = 4;
const TEXT = 'Visita aos clientes de Campinas e região';
/** The parts that are shown to designers hold the form; the app that ships leaves them out. */
const BUILD = 'dist/partes';

declare global {
  var keys: number[];
}

/** From each key to the frame that shows it. */
async function type(field: Locator, text = TEXT): Promise<number> {
  const page = field.page();
  await field.click();
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.evaluate(() => {
    globalThis.keys = [];
    const { port1, port2 } = new MessageChannel();
    const waiting: number[] = [];
    // A message that a frame sends arrives once it has been drawn.
    port1.onmessage = () => keys.push(performance.now() - (waiting.shift() ?? 0));
    addEventListener(
      'keydown',
      ({ timeStamp }) => {
        waiting.push(timeStamp);
        requestAnimationFrame(() => port2.postMessage(undefined));
      },
      true,
    );
  });
  // As fast as people type.
  await page.keyboard.type(text, { delay: 120 });
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  return median(await page.evaluate(() => keys));
}

const fifth = (page: Page) => page.getByRole('textbox', { name: 'Cargo' }).nth(4);

/** A new expense, from its description to its amount in another currency. */
async function writeExpense(page: Page): Promise<Record<string, number>> {
  const tap = (name: string | RegExp) => page.getByRole('button', { name }).click();
  const field = (name: string) => page.getByRole('textbox', { name });
  await page.goto('/');
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await tap('Adicionar');
  await tap(/Preencha os dados/);
  // Offline, nobody asks which types a plan takes.
  await page.getByRole('button', { name: /^Treinamento em Curitiba/ }).waitFor();
  await page.context().setOffline(true);
  await tap(/^Treinamento em Curitiba/);
  const description = await type(field('Descrição'));
  await tap('Continuar');
  await tap(/^Moeda/);
  await tap(/^USD/);
  const amount = await type(field('Valor'), '1234567890');
  return { description, 'amount, with its total in reais': amount };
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
      compare(`A key in an expense’s ${what}`, time, 'a browser’s own field', bare);
    }
  } finally {
    await browser.close();
    await backend.fechar();
  }
}
void main();
