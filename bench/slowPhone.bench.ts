import { readFileSync, writeFileSync } from 'node:fs';
import { median } from './compare';
import { type Phone, withPhone } from './openPhone';

/**
 * How long people wait with ordinary data, on this machine and with its processor slowed down to that of a phone.
 *
 * Times differ between runs and machines. The number of functions that run for each step doesn't. So it is compared
 * with `work.json`, and a change that makes people wait longer is noticed at once. If the change is intended, write the
 * new numbers with `UPDATE=1`.
 */
const SLOWDOWN = 4;
const ROUNDS = 3;
const TOLERANCE = 1.1;
const FILE = 'bench/work.json';

const STEPS: Readonly<Record<string, (phone: Phone) => Promise<number>>> = {
  'the least that a start can cost': (phone) => phone.startLimit(),
  'the least that a screen can cost': ({ page }) =>
    page.evaluate("inPage.tap('[role=tab]', 'Next', 'Row 3 of 2')"),
  'start, until today’s events': (phone) => phone.start(),
  'a reload, until today’s events': async ({ page }) => {
    await page.reload({ waitUntil: 'commit' });
    return page.evaluate("inPage.appears('da visita 3')");
  },
  'the list of plans': ({ page }) => page.evaluate("inPage.tap('[role=tab]', 'Planos', 'Visita 3 a')"),
  'a plan': ({ page }) => page.evaluate("inPage.tap('[role=button]', 'Visita 3 a', 'Total planejado')"),
  'another tab of it': ({ page }) => page.evaluate("inPage.tap('[role=tab]', 'Despesas', 'Almoço 2')"),
  'the menu “Mais”': ({ page }) => page.evaluate("inPage.tap('[role=tab]', 'Mais', 'Sair')"),
  'the profile': ({ page }) => page.evaluate("inPage.tap('[role=menuitem]', 'Ana Bea', 'Dados pessoais')"),
  'what a search finds': async ({ page }) => {
    await page.goBack();
    await page.getByRole('tab', { name: 'Início' }).click();
    await page.getByRole('button', { name: 'Buscar' }).click();
    await page.getByRole('textbox', { name: /^Buscar/ }).focus();
    return page.evaluate("inPage.write('Visita 12', 'Visita 12 a')");
  },
};

/** Runs all steps several times, and measures each with `measure`. */
async function go(phone: Phone, measure: (step: () => Promise<number>) => Promise<number>) {
  const results = new Map<string, number[]>();
  for (let round = 0; round < ROUNDS; round++) {
    for (const [name, step] of Object.entries(STEPS)) {
      const result = await measure(async () => {
        const time = await step(phone);
        // Include work that a step leaves for later: otherwise it would count for the next step. A start
        // leaves more than other steps.
        await phone.page.waitForTimeout(name.includes('today') ? 6500 : 1500);
        return time;
      });
      results.set(name, [...(results.get(name) ?? []), result]);
    }
  }
  return (name: string) => median(results.get(name) ?? []);
}

void withPhone(async (phone) => {
  await phone.fill({ plans: 40, expensesOfEach: 9, events: 360 });
  await phone.start();
  const browser = await phone.context.newCDPSession(phone.page);
  const fast = await go(phone, (step) => step());
  await browser.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const slow = await go(phone, (step) => step());
  const updated = await phone.start({ updated: true });
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 1 });

  await browser.send('Profiler.enable');
  const work = await go(phone, async (step) => {
    await browser.send('Profiler.startPreciseCoverage', { callCount: true, detailed: false });
    await step();
    const { result } = await browser.send('Profiler.takePreciseCoverage');
    await browser.send('Profiler.stopPreciseCoverage');
    return result
      .filter(({ url }) => url.endsWith('.js'))
      .flatMap(({ functions }) => functions)
      .reduce((calls, { ranges }) => calls + (ranges[0]?.count ?? 0), 0);
  });

  const before = JSON.parse(readFileSync(FILE, 'utf8')) as Record<string, number>;
  console.log(
    `Ordinary data: 40 plans and 360 events, in ms, and with the processor slowed down ${SLOWDOWN} times, beside the least`,
  );
  for (const name of Object.keys(STEPS)) {
    const change = work(name) / (before[name] ?? Number.NaN);
    const least = `the least that a ${/start|reload/.test(name) ? 'start' : 'screen'} can cost`;
    const times = (slow(name) / slow(least)).toFixed(1);
    console.log(
      `  ${name}: ${fast(name).toFixed(0)}, ${slow(name).toFixed(0)}, ${times} times the least; work ${change.toFixed(2)} times the former`,
    );
    if (change > TOLERANCE) {
      console.error(`  ✗ More work than before for ${name}`);
      process.exitCode = 1;
    }
  }
  console.log(`  the first start after an update: ${updated.toFixed(0)} when slowed down`);
  if (process.env['UPDATE']) {
    const now = Object.fromEntries(Object.keys(STEPS).map((name) => [name, work(name)]));
    writeFileSync(FILE, `${JSON.stringify(now, undefined, 2)}\n`);
  }
});
