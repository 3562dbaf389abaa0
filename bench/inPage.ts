/** What the browser runs to say how the app feels. Times are milliseconds since the page was asked for. */

const nextFrame = () => new Promise<number>(requestAnimationFrame);
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const withText = (selector: string, text: string) =>
  all(selector).find(({ textContent }) => textContent?.includes(text));

/** When this text has been drawn. */
async function appears(text: string): Promise<number> {
  while (!document.body?.textContent?.includes(text)) await nextFrame();
  await nextFrame();
  return performance.now();
}

/** How long after a tap on this the text is there. */
async function tap(selector: string, label: string, text: string): Promise<number> {
  const start = performance.now();
  withText(selector, label)?.click();
  return (await appears(text)) - start;
}

/** How long after these words have been written where people are writing the text is there. */
async function write(words: string, text: string): Promise<number> {
  const start = performance.now();
  document.execCommand('insertText', false, words);
  return (await appears(text)) - start;
}

export interface Scrolled {
  readonly longestStep: number;
  /** Places where a card should have been. */
  readonly blanks: number;
}

/** Ten thousand points down, or up, in three seconds, and what people see meanwhile. */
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
    // Cards stand up to 10 points apart. What lies over the list, such as a message, hides no blank.
    for (let y = top + 10; y < bottom - 20; y += 40) {
      const hits = [y, y + 15].map((at) => document.elementFromPoint(100, at));
      if (hits.every((hit) => list.contains(hit) && !list.contains(hit?.closest(row) ?? null))) blanks++;
    }
  }
  return { longestStep, blanks };
}

Object.assign(globalThis, { inPage: { appears, tap, write, scroll } });
