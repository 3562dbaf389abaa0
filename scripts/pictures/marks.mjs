import {
  at,
  BLUE,
  box,
  COIN,
  DARK,
  dot,
  flat,
  GREEN,
  GREY,
  ORANGE,
  outline,
  PAPER,
  SHADE,
  SKY,
  svg,
} from './blocks.mjs';
import { word } from './letters.mjs';

/** Initials on a tile or a disc, in place of the companies' own logos. */

/** The tail of a plane that flies to the left. */
const tail =
  flat(outline('14 25 1, 24 8 2.5, 32 8 2.5, 31 25 1'), PAPER) +
  flat(outline('6 24 1, 35 23 2.5, 33 28 2.5, 18 32 4, 6 32 1'), PAPER);
const wide = (letter, colour) =>
  svg(
    320,
    160,
    flat(box(0, 0, 80, 40, 7), colour) + tail + at(55, 20, word(letter, 20, PAPER, 3)),
    '0 0 80 40',
  );
const square = (letter, colour) =>
  svg(96, 96, flat(box(0, 0, 24, 24, 5), colour) + at(12, 12, word(letter, 12, PAPER, 3)), '0 0 24 24');

export const airlines = {
  GOL: wide('G', ORANGE),
  GOL_PURO: square('G', ORANGE),
  LATAM: wide('L', SHADE),
  LATAM_PURO: square('L', SHADE),
  AZUL: wide('A', BLUE),
  AZUL_PURO: square('A', BLUE),
};

const round = (initials, colour, ink = PAPER) =>
  svg(
    160,
    160,
    dot(20, 20, 20, colour) + at(20, 20, word(initials, initials.length > 1 ? 12 : 16, ink, 2.8)),
    '0 0 40 40',
  );

export const mapApps = {
  logo_apple_maps: round('AM', GREY),
  logo_google_maps: round('GM', GREEN),
  logo_waze: round('W', SKY),
};

export const rides = {
  uber: round('U', DARK),
  99: round('99', COIN, DARK),
};
