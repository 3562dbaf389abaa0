import { at, line } from './blocks.mjs';

/**
 * Letters that are drawn as lines, so that the pictures need no font. Capitals reach from 0 down to 14. Each
 * letter has a width and a path.
 */
const P = 'M0 14V0h5a4.25 4.25 0 0 1 0 8.5H0';
const B = 'M0 0v14h5.5a3.75 3.75 0 0 0 0-7.5H0h4.5a3.25 3.25 0 0 0 0-6.5z';
const C = 'M12 2.4A7 7 0 1 0 12 11.6';
const G = 'M12 2.4A7 7 0 1 0 13.5 8H8';
const S = 'M8.8 2.6Q7.4 0 4.5 0a3.5 3.5 0 0 0 0 7a3.5 3.5 0 0 1 0 7Q1.4 14 0 11.4';
const NINE = 'M8.6 4.5a4.3 4.5 0 1 0 0 .1q0 6-4.8 9.4';

const LETTERS = {
  A: [12, 'M0 14L6 0l6 14M2.5 9.3h7'],
  B: [9.2, B],
  C: [12, C],
  D: [11, 'M0 0v14h4a7 7 0 0 0 0-14z'],
  E: [8, 'M8 0H0v14h8M0 7h7'],
  F: [8, 'M8 0H0v14M0 7h7'],
  G: [13.5, G],
  H: [10, 'M0 0v14M10 0v14M0 7h10'],
  J: [7, 'M7 0v9.5a3.7 4.5 0 0 1-7 1.5'],
  K: [9.5, 'M0 0v14M9 0L0 8.8M3.6 5.5L9.5 14'],
  L: [8, 'M0 0v14h8'],
  M: [13, 'M0 14V0l6.5 9L13 0v14'],
  N: [10, 'M0 14V0l10 14V0'],
  O: [14, 'M7 0a7 7 0 1 0 .1 0z'],
  P: [9.2, P],
  R: [9.5, `${P}M5 8.5l4.5 5.5`],
  S: [8.8, S],
  T: [10, 'M0 0h10M5 0v14'],
  U: [10, 'M0 0v9a5 5 0 0 0 10 0V0'],
  W: [16, 'M0 0l4 14L8 3l4 11L16 0'],
  X: [10, 'M0 0l10 14M10 0L0 14'],
  Z: [9.5, 'M0 0h9.5L0 14h9.5'],
  č: [7.6, 'M7.6 6Q6.5 4.5 4.5 4.5a4.5 4.75 0 0 0 0 9.5q2 0 3.1-1.5M2-.5l2.5 2.3L7-.5'],
  h: [7, 'M0-.5V14M0 8.5a3.5 4 0 0 1 7 0V14'],
  k: [7.5, 'M0-.5V14M7 4.5L0 10.5M2.8 8.3L7.5 14'],
  ł: [4, 'M2-.5V14M-.5 8.5l5-3.5'],
  p: [8.5, 'M0 4.5V18M0 9.25a4.25 4.75 0 1 1 0 .1'],
  r: [5, 'M0 4.5V14M0 9q0-4.5 5-4.5'],
  s: [6.5, 'M6.5 5.8Q5.5 4.5 3.3 4.5a2.4 2.4 0 0 0 0 4.75a2.4 2.4 0 0 1 0 4.75Q1 14 0 12.7'],
  t: [5, 'M2 1v9.5q0 3.5 3 3.5M0 4.5h5'],
  z: [7, 'M0 4.5h7L0 14h7'],
  9: [8.6, NINE],
  '.': [0, 'M0 14h0'],
  '/': [6, 'M6-1L0 15'],
  $: [8.8, `${S}M4.5-2.5V0M4.5 14v2.5`],
  '€': [13, 'M13 2.4A7 7 0 1 0 13 11.6M-1 5.3h8.5M-1 8.7h7.5'],
  '£': [9.5, 'M9 2.5Q8.2 0 5.7 0Q2 0 2 4v5.5Q2 13 0 14h9.5M0 7.5h6.5'],
  '¥': [10, 'M0 0l5 7 5-7M5 7v7M1 8h8M1 11.3h8'],
  '₹': [9.5, 'M0 0h9.5M0 4.2h9.5M0 0h2.7q4.5 0 4.5 4.2T2.7 8.4H0L6.7 14'],
  '₩': [16, 'M0 0l4 14L8 3l4 11L16 0M-1.5 6.5h19'],
  '₽': [9.2, `${P}M-2 11.3h7`],
  '₺': [10, 'M2.5 0v14q7 0 7.5-7M0 7.5l7.5-4M0 11l7.5-4'],
  '฿': [9.2, `${B}M4.5-2.5V0M4.5 14v2.5`],
  '₪': [11, 'M0 14V0h4q3.5 0 3.5 3.5V10M3.5 4.5V14H7q4 0 4-3.5V0'],
  '₱': [9.2, `${P}M-2.5 4.2h14`],
  '₲': [13.5, `${G}M7-2.5V0M7 14v2.5`],
  ƒ: [8, 'M8.5.8Q5-1 4.3 3L2.5 14q-.7 4-3.5 3M1 6h6.5'],
  // The symbols of the dirham, "د.إ", and the rial, "ریال", which are written from right to left.
  د: [6, 'M2 4q4 3 4 6.5Q6 14 0 14'],
  إ: [4, 'M2 0v10M3.6 13q-3-.6-2.6 1.6M.4 17l3.4-1'],
  '﷼': [20, 'M6 0v10q0 4-3 4-3.5 0-3-4M11 0v14h4q2.5 0 2.5-3.5M12.5 17.5h0M16 17.5h0M21.5 8q1.5 7-3.5 8.5'],
};

const GAP = 4.5;

/** Draws a word around the point 0, 0. `height` is that of its capitals. */
export function word(text, height, colour, weight = 2.6) {
  let x = 0;
  let path = '';
  for (const letter of text) {
    const [width, form] = LETTERS[letter];
    path += at(x, 0, line(form, colour, weight));
    x += width + GAP;
  }
  const scale = height / 14;
  return at((-(x - GAP) / 2) * scale, -height / 2, path, { scale });
}

/** The width of a word whose capitals are 14 high. */
export const widthOf = (text) => [...text].reduce((width, letter) => width + LETTERS[letter][0] + GAP, -GAP);
