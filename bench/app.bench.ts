/*
 * Measures the built app in a browser page that `withPhone` provides: its start, a long list of
 * plans and a long conversation. Each part first fills the device with data, then `rounds` repeats
 * the same steps from a new `start` and prints the medians. The steps are strings because they run
 * inside the page, where `inPage` exists, and not in this process.
 */
import { median } from './compare';
import type { Scrolled } from './inPage';
import { type Phone, withPhone } from './openPhone';

/** How fast the built app reacts with many data on the device. Each figure is the median of so many rounds. */
const ROUNDS = 5;

/**
 * Gives the time that `phone.start` reports and the page's own first paint, which is 0 if the
 * browser recorded none.
 */
async function start({ page, ...phone }: Phone) {
  const content = await phone.start();
  const firstPaint = await page.evaluate(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? 0,
  );
  // Wait until everything is read: otherwise that would count for the next step.
  await page.waitForTimeout(1000);
  return { firstPaint, content };
}

/** Runs several rounds, and prints the median of each figure. */
async function rounds(round: () => Promise<Record<string, number>>): Promise<void> {
  const results: Record<string, number>[] = [];
  for (let i = 0; i < ROUNDS; i++) results.push(await round());
  // The names come from the first round, so each round must return the same ones: a figure that is
  // absent later counts as 0.
  for (const what of Object.keys(results[0] ?? {})) {
    console.log(`  ${what}: ${median(results.map((result) => result[what] ?? 0)).toFixed(0)}`);
  }
}

void withPhone(async (phone) => {
  const { page } = phone;
  console.log(
    'Start with 5,000 events on the agenda, of 4,500 expenses in 500 plans and of 500 trips, in ms',
  );
  // 500 plans with 9 expenses each make the 4,500 expenses, and the 500 trips bring the agenda to
  // 5,000.
  await phone.fill({ plans: 500, expensesOfEach: 9, events: 4500, trips: 500 });
  await rounds(async () => {
    const { firstPaint, content } = await start(phone);
    return { 'first paint': firstPaint, 'first events on the agenda': content };
  });

  console.log('2,000 stored plans of 30 expenses each, in ms');
  await phone.fill({ plans: 2000, expensesOfEach: 30, events: 300 });
  await rounds(async () => {
    // Its times aren't used here: it only gives each round the same fresh beginning.
    await start(phone);
    const list = await page.evaluate<number>("inPage.tap('[role=tab]', 'Planos', 'Visita 3 a')");
    const { longestStep, blanks } = await page.evaluate<Scrolled>("inPage.scroll('Visita 3 a')");
    // Scrolling has moved the list, so this taps another plan than the one that the list began
    // with.
    const plan = await page.evaluate<number>("inPage.tap('[role=button]', 'Visita 10', '#10')");
    return {
      'opening the list': list,
      'longest step while scrolling': longestStep,
      'places that were blank while scrolling (a number)': blanks,
      'opening a plan': plan,
    };
  });

  console.log('A conversation of 5,000 messages, in ms');
  await phone.fill({ plans: 3, expensesOfEach: 1, events: 3, messages: 5000 });
  await rounds(async () => {
    await start(phone);
    await page.getByRole('tab', { name: 'Mais' }).click();
    await page.getByRole('menuitem', { name: 'Conversas' }).click();
    await page.getByText('#501 Recife').waitFor();
    // People need this long to see the list before they tap.
    await page.waitForTimeout(500);
    // Ends when the text of the last message appears, as the conversation opens at its end.
    const end = await page.evaluate<number>("inPage.tap('[role=button]', '#501', 'Recado 4999')");
    const { longestStep, blanks } = await page.evaluate<Scrolled>(
      `inPage.scroll('Recado 4999', '[style*="position: absolute"]', -56)`,
    );
    return {
      'opening it at its end': end,
      'longest step while scrolling back': longestStep,
      'places that were blank while scrolling back (a number)': blanks,
    };
  });
});
