import { crc32, deflateSync } from 'node:zlib';

/**
 * Turns an SVG picture into a PNG file with 256 colours. That is enough for flat pictures, and the file
 * has a quarter of the size.
 */
export async function png(page, { svg, width, height }) {
  const { palette, pixels } = await page.evaluate(reduce, { svg, width, height });
  const bytes = Buffer.from(pixels, 'base64');
  const rows = Buffer.alloc((width + 1) * height);
  for (let y = 0; y < height; y++) bytes.copy(rows, y * (width + 1) + 1, y * width, (y + 1) * width);

  const alphas = palette.map(([, , , alpha]) => alpha);
  const header = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 3, 0, 0, 0]);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(palette.flatMap((colour) => colour.slice(0, 3)))),
    // Only add transparency where it is used: stores refuse icons that could be transparent.
    ...(alphas.some((alpha) => alpha < 255) ? [chunk('tRNS', Buffer.from(alphas))] : []),
    chunk('IDAT', deflateSync(rows, { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(name, data) {
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const body = Buffer.concat([Buffer.from(name, 'latin1'), data]);
  const sum = Buffer.alloc(4);
  sum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, sum]);
}

/** Runs in the browser: draws the picture and finds its 256 most important colours. */
async function reduce({ svg, width, height }) {
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await image.decode();
  const context = new OffscreenCanvas(width, height).getContext('2d');
  context.drawImage(image, 0, 0, width, height);
  const { data } = context.getImageData(0, 0, width, height);
  const colours = new Uint32Array(data.buffer);

  const counts = new Map();
  for (const colour of colours) counts.set(colour, (counts.get(colour) ?? 0) + 1);
  const split = (colour) => [colour & 255, (colour >> 8) & 255, (colour >> 16) & 255, colour >>> 24];

  // Of colours that are nearly the same, keep only the most frequent one.
  const groups = new Map();
  for (const [colour, count] of [...counts].sort((one, other) => other[1] - one[1])) {
    const key = colour & 0xf0f0f0f0;
    const group = groups.get(key) ?? { colour: split(colour), count: 0 };
    group.count += count;
    groups.set(key, group);
  }
  const palette = [...groups.values()]
    .sort((one, other) => other.count - one.count)
    .slice(0, 256)
    .map(({ colour }) => colour);

  const nearest = new Map();
  for (const colour of counts.keys()) {
    const [r, g, b, a] = split(colour);
    const distances = palette.map(
      ([r2, g2, b2, a2]) =>
        ((r - r2) ** 2 + (g - g2) ** 2 + (b - b2) ** 2) * (a / 255) ** 2 + 3 * (a - a2) ** 2,
    );
    nearest.set(colour, distances.indexOf(Math.min(...distances)));
  }
  const pixels = Uint8Array.from(colours, (colour) => nearest.get(colour));
  let text = '';
  for (let at = 0; at < pixels.length; at += 8192) {
    text += String.fromCharCode(...pixels.subarray(at, at + 8192));
  }
  return { palette, pixels: btoa(text) };
}
