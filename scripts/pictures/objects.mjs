import {
  at,
  box,
  COIN,
  DARK,
  DISC,
  dot,
  dotted,
  flat,
  LEAF,
  line,
  ORANGE,
  outline,
  PALE,
  PAPER,
  SHADE,
  SKY,
  solid,
  TEAL,
} from './blocks.mjs';

/**
 * The things that a traveller uses. Unless something else is said, each stands on the line y = 0,
 * with its middle at x = 0.
 */

export const sheet = (width, height, content = '') =>
  solid(box(-width / 2, -height, width, height, 10), PAPER) + content;

/** A receipt, with a wavy lower edge. */
export function receipt(width, height, content = '') {
  const wave = width / 5;
  const edge = `q${-wave / 2} 12 ${-wave} 0`.repeat(5);
  const path = `M${-width / 2} ${8 - height}q0-8 8-8h${width - 16}q8 0 8 8V-6${edge}z`;
  return solid(path, PAPER) + content;
}

export const phone = (content = '') =>
  solid(box(-38, -130, 76, 130, 14), TEAL, 8) +
  flat(box(-29, -117, 58, 96, 6), PAPER) +
  line('M-7-10.5h14', PAPER, 6) +
  content;

export const suitcase = () =>
  line('M-22-84v-10q0-10 10-10h24q10 0 10 10v10', DARK, 9) +
  solid(box(-60, -88, 120, 82, 16), TEAL) +
  flat('M-38-88h14v82h-14zM24-88h14v82h-14z', SHADE) +
  flat(box(-40, -56, 18, 16, 4) + box(22, -56, 18, 16, 4), COIN) +
  flat(box(-42, -8, 20, 8, 4) + box(22, -8, 20, 8, 4), DARK);

export const pin = (colour = ORANGE) =>
  flat('M0 0C-6-12-22-24-22-42a22 22 0 0 1 44 0C22-24 6-12 0 0z', colour) + dot(0, -42, 8, PAPER);

/** A folded map with three parts. `content` is drawn on top of it. */
export const map = (content = '') =>
  flat(outline('-72 -90, -24 -102, -24 -12, -72 0', 4), PAPER) +
  flat(outline('-24 -102, 24 -90, 24 0, -24 -12', 1), PALE) +
  flat(outline('24 -90, 72 -102, 72 -12, 24 0', 4), PAPER) +
  flat(outline('-64 -76, -34 -83, -34 -56, -64 -49', 6), LEAF) +
  content;

export const car = (colour = TEAL) =>
  flat(outline('-46 -40, -30 -76 12, 20 -76 14, 44 -40'), colour) +
  flat(outline('-34 -44, -24 -67, -7 -67, -7 -44', 4), SKY) +
  flat(outline('1 -44, 1 -67, 16 -67, 32 -44', 4), SKY) +
  solid(outline('-66 -48 14, 44 -48 16, 68 -42 14, 68 -14 8, -66 -14 8'), colour) +
  [-36, 38].map((x) => dot(x, -15, 15, DARK) + dot(x, -15, 6, PALE)).join('');

/** A plane from above, flying upwards. Its middle is at 0, 0. */
export const plane = (colour = TEAL) =>
  flat('M0-34q6 0 6 12v10L34 8v9L6 9v13l9 8v7L0 33l-15 4v-7l9-8V9l-28 8V8L-6-12v-10q0-12 6-12z', colour);

export const cloud = () => solid('M-38 0a25 25 0 0 1-3-49.8a34 34 0 0 1 65-8.2a29 29 0 0 1 14 58z', SKY);

export const calendar = (content = '') =>
  solid(box(-54, -112, 108, 112, 14), PAPER) +
  flat('M-54-82v-16q0-14 14-14h80q14 0 14 14v16z', TEAL) +
  line('M-26-121v16M26-121v16', DARK, 9) +
  content;

export const sprig = () =>
  line('M0-3v-16', LEAF, 6) +
  flat('M0-10c-14 0-21-7-22-22c15 0 22 8 22 22z', LEAF) +
  flat('M0-18c0-17 8-26 25-26c0 17-9 26-25 26z', LEAF);

export const camera = () =>
  flat(outline('-32 -86, -20 -108, 20 -108, 32 -86', 8), SHADE) +
  solid(box(-66, -92, 132, 92, 16), TEAL) +
  dot(0, -45, 34, PAPER) +
  dot(0, -45, 24, DARK) +
  dot(-8, -53, 7, SKY) +
  flat(box(36, -80, 18, 10, 5), COIN);

/** A boarding pass, with its middle at 0, 0. */
export const boardingPass = () => {
  return (
    solid('M33-44h27q12 0 12 12v64q0 12-12 12H33a9 9 0 0 0-10-9v-70a9 9 0 0 0 10-9z', TEAL) +
    flat('M-60-44H15a9 9 0 0 0 9 9v70a9 9 0 0 0-9 9h-75q-12 0-12-12V-32q0-12 12-12z', PAPER) +
    at(-26, -6, plane(), { turn: 72, scale: 0.85 }) +
    line('M-56 29h32M-8 29h10', PALE) +
    line('M40-20h14M40-2h14', PAPER)
  );
};

/** A pencil whose tip points upwards. */
export const pencil = () =>
  flat('M-8 0v-62h16V0z', ORANGE) +
  flat('M-8-62L0-84 8-62z', PAPER) +
  flat(outline('-4 -73 0, 0 -84 2, 4 -73 0'), DARK);

export const cup = () =>
  line('M20-34h6q9 0 9 9t-9 9h-8', TEAL) +
  solid(outline('-24 -42 4, 24 -42 4, 21 0 18, -21 0 18'), TEAL, 9) +
  line('M2-53q-5-6 0-12t0-12M16-53q-5-6 0-12t0-12', PAPER, 6);

/** A bell that hangs from the point 0, 0. */
export const bell = () => {
  const body =
    'M0-7a7 7 0 0 1 6.5 9.5Q20 7 20 24q0 12 7 17q2 5-3 5h-48q-5 0-3-5q7-5 7-17q0-17 13.5-21.5A7 7 0 0 1 0-7z';
  const clapper = 'M-9 50h18a9 9 0 0 1-18 0z';
  return (
    `<path d="${body}${clapper}" fill="${DISC}" stroke="${DISC}" stroke-width="12" stroke-linejoin="round"/>` +
    flat(body, ORANGE) +
    flat(clapper, DARK)
  );
};

export const road = (path, width) =>
  line(path, DARK, width) + line(path, PAPER, 6, 'stroke-dasharray="9 15" stroke-dashoffset="-6"');

export const trail = (path) => dotted(path, TEAL, 7, 14);

const badge = (colour, sign) => at(178, 172, dot(0, 0, 32, DISC) + dot(0, 0, 26, colour) + sign);

/** Badges for the lower right corner, which show the state of the whole picture. */
export const failed = badge(ORANGE, line('M0-12V2', PAPER) + dot(0, 12.5, 4.2, PAPER));
export const locked = badge(
  SHADE,
  line('M-6.5-2v-5a6.5 6.5 0 0 1 13 0v5', PAPER, 6) + flat(box(-12, -4, 24, 18, 5), PAPER),
);
export const done = badge(LEAF, line('M-11 1l8 8L11-8', PAPER));
