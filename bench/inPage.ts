/**
 * Functions that run in the page to measure how fast the app reacts. Their times are milliseconds
 * since the page was requested.
 */

const nextFrame = () => new Promise<number>(requestAnimationFrame);
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const withText = (selector: string, text: string) =>
  all(selector).find(({ textContent }) => textContent?.includes(text));

/** Waits until a text is drawn, and gives the time. */
async function appears(text: string): Promise<number> {
  while (!document.body?.textContent?.includes(text)) await nextFrame();
  await nextFrame();
  return performance.now();
}

/** Taps something, and gives the time until a text appears. */
async function tap(selector: string, label: string, text: string): Promise<number> {
  const start = performance.now();
  withText(selector, label)?.click();
  return (await appears(text)) - start;
}

/** Types words into the focused field, and gives the time until a text appears. */
async function write(words: string, text: string): Promise<number> {
  const start = performance.now();
  document.execCommand('insertText', false, words);
  return (await appears(text)) - start;
}

export interface Scrolled {
  readonly longestStep: number;
  /** How many times a place had no card where there should have been one. */
  readonly blanks: number;
}

/** Scrolls ten thousand points down or up within three seconds, and measures what people would see meanwhile. */
async function scroll(text: string, row = '[role=button]', step = 56): Promise<Scrolled> {
  let list = withText(row, text)?.parentElement;
  while (list && !(list.scrollHeight > list.clientHeight && getComputedStyle(list).overflowY === 'auto')) {
    list = list.parentElement;
  }
  if (!list) throw new Error('There is nothing to scroll');
  const { top, bottom } = list.getBoundingClientRect();
  let longestStep = 0;
  let blanks = 0;
  let last = await nextFrame();
  for (let frame = 0; frame < 180; frame++) {
    list.scrollTop += step;
    const now = await nextFrame();
    longestStep = Math.max(longestStep, now - last);
    last = now;
    // Look at two points, since cards are up to 10 points apart. A message over the list
    // doesn't count as a blank place.
    for (let y = top + 10; y < bottom - 20; y += 40) {
      const hits = [y, y + 15].map((at) => document.elementFromPoint(100, at));
      if (hits.every((hit) => list.contains(hit) && !list.contains(hit?.closest(row) ?? null))) blanks++;
    }
  }
  return { longestStep, blanks };
}

Object.assign(globalThis, { inPage: { appears, tap, write, scroll } });
