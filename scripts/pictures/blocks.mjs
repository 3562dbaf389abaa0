/**
 * The building blocks of all pictures: few colours, round corners, lines with round ends, and light from the left.
 * Illustrations are drawn on a square of 240 × 240. Things stand on its line 186.
 */

export const DISC = '#F2DFC3';
export const TEAL = '#3B7484';
export const SHADE = '#2C5B69';
export const DARK = '#223B42';
export const SKY = '#77CEE6';
export const PAPER = '#FFFFFF';
export const GREY = '#757575';
export const PALE = '#DDE3E4';
export const LEAF = '#6AB366';
export const ORANGE = '#E28D47';
export const COIN = '#E2D647';
export const BLUE = '#337AB7';
export const GREEN = '#3C663A';

/** The colour of the shaded side, by the colour of the thing. */
const DARKER = { [TEAL]: SHADE, [PAPER]: PALE, [SKY]: '#5FB9D3' };

export const svg = (width, height, content, field = `0 0 ${width} ${height}`) => ({
  width,
  height,
  svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${field}">${content}</svg>`,
});

/**
 * A path through these corners, "x y, x y, …". A third number is the radius of that corner; the others have `radius`.
 */
export function outline(text, radius = 10) {
  const corners = text.split(', ').map((corner) => corner.split(' ').map(Number));
  const rounded = corners.map(([x, y, own = radius], index) => {
    const towards = ([otherX, otherY]) => {
      const length = Math.hypot(otherX - x, otherY - y);
      const part = Math.min(own, length / 2) / length;
      return `${x + (otherX - x) * part} ${y + (otherY - y) * part}`;
    };
    return `${towards(corners.at(index - 1))}Q${x} ${y} ${towards(corners[(index + 1) % corners.length])}`;
  });
  return `M${rounded.join('L')}Z`;
}

export const box = (x, y, width, height, radius) =>
  outline(`${x} ${y}, ${x + width} ${y}, ${x + width} ${y + height}, ${x} ${y + height}`, radius);

export const flat = (path, colour) => `<path d="${path}" fill="${colour}"/>`;

/** A shape whose right side is in the shade. */
export const solid = (path, colour, strip = 12) =>
  `${flat(path, colour)}<path d="${path}" fill="${DARKER[colour]}" style="clip-path:inset(0 0 0 calc(100% - ${strip}px))"/>`;

export const line = (path, colour, width = 7, more = '') =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const dotted = (path, colour, width = 7, gap = 15) =>
  line(path, colour, width, `stroke-dasharray="0 ${gap}"`);

export const dot = (x, y, radius, colour) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"/>`;

export const at = (x, y, content, { turn = 0, scale = 1 } = {}) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${content}</g>`;

/** Lines that stand for writing. x and y are the upper left corner. */
export const writing = (x, y, lengths, colour = PALE, gap = 19) =>
  line(lengths.map((length, row) => `M${x} ${y + row * gap}h${length}`).join(''), colour);
