import {
  at,
  box,
  COIN,
  DARK,
  DISC,
  dot,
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

/** The things of a traveller's day. Each stands on y = 0, with its middle at x = 0. */

export const sheet = (width = 84, height = 112, content = '') =>
  solid(box(-width / 2, -height, width, height, 10), PAPER) + content;

/** A paper from the till, with a wavy lower edge. */
export function receipt(width = 78, height = 122, content = '') {
  const teeth = 4;
  const step = width / teeth;
  const edge = Array.from({ length: teeth }, () => `q${-step / 2} 12 ${-step} 0`).join('');
  const [left, top] = [-width / 2, -height];
  const path = `M${left} ${top + 8}q0-8 8-8h${width - 16}q8 0 8 8V-6${edge}z`;
  return solid(path, PAPER) + content;
}

export const phone = (content = '') =>
  solid(box(-37, -128, 74, 128, 14), TEAL, 8) +
  flat(box(-29, -114, 58, 96, 6), PAPER) +
  line('M-6-9h12', PAPER, 5) +
  content;

export const suitcase = () =>
  line('M-22-84v-12q0-10 10-10h24q10 0 10 10v12', DARK, 9) +
  solid(box(-62, -88, 124, 82, 16), TEAL, 14) +
  flat('M-38-88h14v82h-14zM24-88h14v82h-14z', SHADE) +
  flat(box(-40, -58, 18, 16, 4) + box(22, -58, 18, 16, 4), COIN) +
  flat(box(-46, -8, 16, 8, 4) + box(30, -8, 16, 8, 4), DARK);

export const pin = (colour = ORANGE) =>
  flat('M0 0C-6-12-22-24-22-42a22 22 0 0 1 44 0C22-24 6-12 0 0z', colour) + dot(0, -42, 8, PAPER);

/** Three folds of a map; what lies on it comes on top. */
export const map = (content = '') =>
  flat(
    outline(
      [
        [-72, -92],
        [-24, -104],
        [-24, -12],
        [-72, 0],
      ],
      7,
    ),
    PAPER,
  ) +
  flat(
    outline([
      [-24, -104, 2],
      [24, -92, 2],
      [24, 0, 2],
      [-24, -12, 2],
    ]),
    PALE,
  ) +
  flat(
    outline(
      [
        [24, -92],
        [72, -104],
        [72, -12],
        [24, 0],
      ],
      7,
    ),
    PAPER,
  ) +
  content;

export const car = (colour = TEAL) =>
  flat('M-38-44l12-26q4-8 13-8h26q8 0 13 7l20 27z', colour) +
  flat(
    outline(
      [
        [-27, -44],
        [-17, -67],
        [-3, -67],
        [-3, -44],
      ],
      4,
    ) +
      outline(
        [
          [5, -44],
          [5, -67],
          [17, -67],
          [34, -44],
        ],
        4,
      ),
    SKY,
  ) +
  solid(
    outline([
      [-66, -48, 14],
      [46, -48, 20],
      [68, -42, 12],
      [68, -14, 8],
      [-66, -14, 8],
    ]),
    colour,
  ) +
  dot(-36, -15, 15, DARK) +
  dot(38, -15, 15, DARK) +
  dot(-36, -15, 6, PALE) +
  dot(38, -15, 6, PALE);

/** Seen from above, flying upwards; its middle is at 0, 0. */
export const plane = (colour = TEAL) =>
  flat('M0-34q6 0 6 12v10L34 8v9L6 9v13l9 8v7L0 33l-15 4v-7l9-8V9l-28 8V8L-6-12v-10q0-12 6-12z', colour);

export const cloud = (colour = PAPER) =>
  solid('M-40 0a26 26 0 0 1-4-51.6a36 36 0 0 1 69-10a30 30 0 0 1 15 61.6z', colour);

export const calendar = (content = '') =>
  solid(box(-60, -112, 120, 112, 14), PAPER) +
  flat('M-60-82v-16q0-14 14-14h92q14 0 14 14v16z', TEAL) +
  line('M-30-122v18M30-122v18', DARK, 9) +
  content;

export const sprig = () =>
  line('M0 0q1-20-3-40', LEAF, 6) +
  flat('M-1-12q-24 2-26-26q25 0 26 26z', LEAF) +
  flat('M-2-24q2-26 28-26q0 26-28 26z', LEAF);

export const camera = () =>
  flat(
    outline(
      [
        [-30, -88],
        [-20, -108],
        [20, -108],
        [30, -88],
      ],
      8,
    ),
    SHADE,
  ) +
  solid(box(-68, -92, 136, 92, 16), TEAL) +
  dot(0, -44, 34, PAPER) +
  dot(0, -44, 25, DARK) +
  dot(-8, -52, 7, SKY) +
  dot(48, -74, 7, COIN);

/** A boarding pass, lying. */
export const boardingPass = () => {
  const [left, right] = [-76, 76];
  const notch = (y, way) => `a9 9 0 0 ${way} ${y}`;
  const path = `M${left + 12}-88H24${notch('18 0', 0)}H${right - 12}q12 0 12 12v64q0 12-12 12H42${notch('-18 0', 0)}H${left + 12}q-12 0-12-12v-64q0-12 12-12z`;
  return (
    flat(path, PAPER) +
    flat('M33-88', PAPER) +
    line('M33-66v46', PALE, 6, 'stroke-dasharray="0 12"') +
    at(-26, -44, plane(), { turn: 90 })
  );
};

export const house = (colour = TEAL) =>
  flat(
    outline([
      [-44, 0, 6],
      [-44, -44, 2],
      [0, -84, 8],
      [44, -44, 2],
      [44, 0, 6],
    ]),
    colour,
  );

export const pencil = () => flat('M-7-12h14v-58q0-6-6-6h-2q-6 0-6 6z', ORANGE) + flat('M-7-12h14L0 4z', DARK);

export const padlock = () =>
  line('M-6-3v-5a6 6 0 0 1 12 0v5', PAPER, 5) + flat(box(-11, -4, 22, 17, 4), PAPER);

const badge = (colour, sign) => at(178, 172, dot(0, 0, 32, DISC) + dot(0, 0, 26, colour) + sign);

export const failed = badge(ORANGE, line('M0-12V2', PAPER, 7) + dot(0, 12.5, 4.2, PAPER));
export const locked = badge(SHADE, padlock());
export const done = badge(LEAF, line('M-11 1l8 8L11-8', PAPER));
