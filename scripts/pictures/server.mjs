import { readFileSync } from 'node:fs';
import {
  at,
  BLUE,
  box,
  COIN,
  DARK,
  DISC,
  dot,
  flat,
  GREEN,
  GREY,
  LEAF,
  line,
  ORANGE,
  PALE,
  PAPER,
  SHADE,
  SKY,
  solid,
  svg,
  TEAL,
} from './blocks.mjs';
import { word } from './letters.mjs';
import { rides } from './marks.mjs';
import { car, pin, plane } from './objects.mjs';

/** The pictures of the local back-end: logos, people, receipts and the like. */

const font = readFileSync(
  'node_modules/@expo-google-fonts/montserrat/600SemiBold/Montserrat_600SemiBold.ttf',
);
const LETTERS = `<style>@font-face{font-family:Marca;src:url(data:font/ttf;base64,${font.toString('base64')})}text{font-family:Marca}</style>`;

/** The logo of the company in the demo data: a tamarind pod with a leaf, and the name. */
const logo = ({ fruit = '#B8683A', shade = '#8E4B27', leaf = LEAF, text = DARK, ground = 'none' }) =>
  svg(
    1000,
    240,
    `${LETTERS}
    <path d="M0 0h1000v240H0z" fill="${ground}"/>
    ${dot(62, 152, 40, fruit)}${dot(112, 128, 42, fruit)}${dot(160, 92, 40, fruit)}
    ${line('M84 122q14 22 8 48M132 92q18 20 14 48', shade, 9)}
    ${flat('M176 56q2-40 44-44q6 42-44 44z', leaf)}
    <g fill="${text}">
      <text x="252" y="92" font-size="40" letter-spacing="11">GRUPO</text>
      <text x="246" y="190" font-size="124" textLength="716">Tamarindo</text>
    </g>`,
  );

const company = (initials, colour) =>
  svg(320, 320, flat(box(0, 0, 320, 320, 56), colour) + at(160, 160, word(initials, 108, PAPER, 2.8)));

/** A portrait in flat colours. The app cuts it round. */
const portrait = (ground, clothes, skin, hair, long = false) =>
  svg(
    320,
    320,
    flat('M0 0h320v320H0z', ground) +
      (long ? flat(box(92, 70, 136, 170, 64), hair) : '') +
      flat('M48 320q0-92 112-92t112 92z', clothes) +
      flat(box(136, 184, 48, 66, 24), skin) +
      flat(box(108, 82, 104, 128, 52), skin) +
      flat('M100 142q-6-84 60-84t60 84q-16-10-22-38q-50 22-76-2q-6 32-22 40z', hair),
  );

/** A photo of a receipt on a table. */
function paper(name, place, date, items, total) {
  const row = ([what, price], index) =>
    `<text x="90" y="${330 + index * 52}">${what}</text><text x="630" y="${330 + index * 52}" text-anchor="end">${price}</text>`;
  const end = 330 + items.length * 52;
  return svg(
    720,
    end + 270,
    `${LETTERS}${flat('M0 0h720v1080H0z', '#A98A66')}
    ${solid(`M50 40h620v${end + 190}${'l-31-22-31 22'.repeat(10)}z`, PAPER, 16)}
    <g fill="${DARK}" font-size="27">
      <text x="360" y="130" font-size="42" text-anchor="middle">${name}</text>
      <text x="360" y="176" text-anchor="middle" font-size="23">${place}</text>
      <text x="360" y="232" text-anchor="middle" font-size="23">${date}</text>
      ${items.map(row).join('')}
      <text x="90" y="${end + 62}" font-size="40">TOTAL</text>
      <text x="630" y="${end + 62}" font-size="40" text-anchor="end">R$ ${total}</text>
    </g>
    ${line(`M90 268h540M90 ${end}h540`, GREY, 3, 'stroke-dasharray="1 10"')}`,
  );
}

const street = (path, width = 22) => line(path, PAPER, width);
const route = svg(
  960,
  640,
  flat('M0 0h960v640H0z', '#EDE9DF') +
    flat('M560 60h210v150H560z', '#BFDDB6') +
    flat('M0 470q180-70 330 20t330 10 300 60v80H0z', SKY) +
    street('M-20 130H980M-20 290H980M-20 420L980 380M140-20V470M330-20V480M520-20V500M800-20V540') +
    street('M-20 40L980 250', 34) +
    line('M140 420V290H520V152L800 210V120', TEAL, 14) +
    dot(140, 420, 20, DARK) +
    dot(140, 420, 9, PAPER) +
    at(800, 122, pin(), { scale: 1.7 }),
);

const tree = (x) => line(`M${x} 74v-14`, DARK, 3) + dot(x, 50, 9, LEAF);
const hotel = svg(
  336,
  336,
  flat('M0 0h84v84H0z', DISC) +
    tree(11) +
    tree(73) +
    solid(box(21, 14, 42, 60, 3), TEAL, 5) +
    [22, 33]
      .flatMap((y) =>
        [27, 38.5, 50].map((x) => flat(box(x, y, 7, 7, 1.5), y === 22 && x === 50 ? COIN : SKY)),
      )
      .join('') +
    flat('M34 58h16v16H34z', DARK) +
    flat('M24 47h36l4 10H20z', PAPER) +
    flat('M31 47h7l-1 10h-8zM46 47h7l2 10h-8z', ORANGE) +
    flat('M0 74h84v10H0z', SHADE),
  '0 0 84 84',
);

const rental = svg(
  512,
  384,
  flat(box(0, 0, 128, 96, 10), DISC) +
    at(56, 76, car(), { scale: 0.64 }) +
    at(104, 18, line('M0-7a7 7 0 1 0 .01 0zM0 7v19M0 18h6M0 25h6', ORANGE, 4), { turn: 25 }),
  '0 0 128 96',
);

const missing = svg(
  384,
  384,
  flat('M0 0h96v96H0z', PALE) +
    flat(box(22, 27, 52, 42, 6), '#A9B4B7') +
    flat(box(27, 32, 42, 32, 3), PALE) +
    dot(59, 41, 4, '#A9B4B7') +
    flat('M27 64v-6l13-14 11 12 6-6 12 12v2z', '#A9B4B7'),
  '0 0 96 96',
);

const puffs = (x, y, scale, colour) =>
  at(x, y, flat('M-120 0a40 40 0 0 1 6-79a70 70 0 0 1 132-18a52 52 0 0 1 82 36a31 31 0 0 1 10 61z', colour), {
    scale,
  });
const evening = svg(
  780,
  1688,
  ['#2C5B69', '#3B7484', '#5C8E96', '#93A99F', '#D3B596', '#E9B78A']
    .map((colour, index) => flat(`M0 ${index * 290 - 60}q195-50 390 0t390 0v1700H0z`, colour))
    .join('') +
    dot(560, 1290, 90, '#F2DFC3') +
    puffs(190, 470, 1.3, '#6E9BA1') +
    puffs(640, 820, 1.5, '#A9B9AC') +
    puffs(150, 1180, 1.6, '#E3C6A6') +
    puffs(620, 1560, 2.2, '#F2DFC3') +
    at(520, 360, plane(PAPER), { turn: 62, scale: 1.6 }),
);

export const server = {
  logotipo: logo({ ground: PAPER }),
  logotipoTransparente: logo({}),
  logotipoBranco: logo({ fruit: PAPER, shade: '#0005', leaf: PAPER, text: PAPER }),
  'empresa-41': company('TE', TEAL),
  'empresa-42': company('TN', GREEN),
  'empresa-43': company('SL', BLUE),
  'pessoa-8': portrait(SKY, SHADE, '#C98F67', DARK),
  'pessoa-9': portrait(DISC, ORANGE, '#E9B996', '#5A3420', true),
  'pessoa-10': portrait(PALE, LEAF, '#8A5A3C', '#1D1512'),
  'pessoa-12': portrait(COIN, TEAL, '#E9B996', '#8C8C8C'),
  'pessoa-7': portrait(PALE, TEAL, '#D9A27E', '#2E1C14', true),
  'pessoa-11': portrait(COIN, LEAF, '#E9B996', '#A8642F', true),
  'pessoa-15': portrait(DISC, SHADE, '#D9A27E', '#6B6B6B'),
  'pessoa-16': portrait(SKY, ORANGE, '#8A5A3C', '#1D1512', true),
  'pessoa-17': portrait(PALE, ORANGE, '#E9B996', '#5A3420'),
  'pessoa-18': portrait(SKY, LEAF, '#C98F67', '#3A2418', true),
  'pessoa-19': portrait(COIN, SHADE, '#8A5A3C', '#1D1512'),
  'recibo-almoco': paper(
    'Cantina da Praça',
    'Rua das Palmeiras, 210 · São Paulo',
    '12/03 13:07',
    [
      ['Prato do dia', '38,90'],
      ['Suco de caju', '11,00'],
      ['Café', '6,50'],
    ],
    '56,40',
  ),
  'recibo-taxi': paper(
    'Táxi Boa Viagem',
    'Ponto 14 · Aeroporto',
    '12/03 08:22',
    [
      ['Corrida 18,4 km', '71,20'],
      ['Pedágio', '5,30'],
    ],
    '76,50',
  ),
  'recibo-hotel': paper(
    'Hotel Beira-Rio',
    'Av. Atlântica, 1500 · Recife',
    '14/03 11:45',
    [
      ['2 diárias', '640,00'],
      ['Lavanderia', '42,00'],
      ['Taxa de turismo', '9,00'],
    ],
    '691,00',
  ),
  rota: route,
  hotel,
  locadora: rental,
  'sem-imagem': missing,
  entardecer: evening,
  ...rides,
};
