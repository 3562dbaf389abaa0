import {
  at,
  box,
  COIN,
  DARK,
  dot,
  flat,
  GREY,
  LEAF,
  line,
  ORANGE,
  outline,
  PAPER,
  SKY,
  svg,
  TEAL,
} from './blocks.mjs';
import { word } from './letters.mjs';
import { map, pin } from './objects.mjs';

const WOOD = '#D9A066';

/** Small pictures on a grid of 24 × 24, without ground and shade. */
const icon = (size, ...content) => svg(size * 4, size * 4, content.join(''), '0 0 24 24');

const banknote = (y, height) =>
  flat(box(1, y, 22, height, 2.5), LEAF) +
  dot(12, y + height / 2, 2.8, PAPER) +
  dot(5, y + height / 2, 1.2, PAPER) +
  dot(19, y + height / 2, 1.2, PAPER);

const up = line('M12 8.5v-6M8.5 5.5L12 2l3.5 3.5', DARK, 2.4);
const down = line('M12 1.5v6M8.5 4.5L12 8l3.5-3.5', DARK, 2.4);

const STAR = '0 -3.8, 1 -1.4, 3.6 -1.2, 1.6 .5, 2.2 3.1, 0 1.7, -2.2 3.1, -1.6 .5, -3.6 -1.2, -1 -1.4';
const star = (x, y, colour) => at(x, y, flat(outline(STAR, 0.5), colour));

const wheels = (...places) => places.map((x) => dot(x, 18.5, 2.9, GREY)).join('');
const smallCar = (colour, ...more) =>
  icon(
    16,
    flat(`${outline('4 12, 7 5, 16 5, 20 12', 2)}${box(2, 10.5, 20, 8, 2.5)}`, colour),
    flat(outline('7 10.5, 8.8 7, 11 7, 11 10.5', 0.6) + outline('13 10.5, 13 7, 15 7, 17 10.5', 0.6), SKY),
    wheels(7, 17),
    ...more,
  );
const longCar = (colour, starColour) =>
  icon(
    16,
    flat(`${outline('3 13, 6 8, 13 8, 18 13', 2)}${box(0, 12, 24, 6.5, 2.5)}`, colour),
    flat(outline('6 12.5, 7.5 10, 12 10, 14.5 12.5', 0.6), SKY),
    wheels(5.5, 18.5),
    star(19, 5, starColour),
  );

const home = flat(
  outline('0.5 11 1.5, 8 3.5 1.5, 15.5 11 1.5, 13.5 11 0, 13.5 21 1.5, 2.5 21 1.5, 2.5 11 0'),
  DARK,
);

export const icons = {
  autorizacoesTravelValor: icon(
    32,
    flat(outline('2 2 3, 11.5 2 1.5, 21.5 12 2, 12 21.5 2, 2 11.5 1.5'), TEAL),
    dot(6.8, 6.8, 1.8, PAPER),
    dot(17.5, 17.5, 5.5, COIN),
    line('M17.5 15.5v4', DARK, 2),
  ),
  car99: smallCar(COIN),
  car99Comfort: longCar(COIN, ORANGE),
  carTaxi: smallCar(LEAF, flat(box(8.5, 1.5, 6, 4, 1.2), DARK)),
  carUber: smallCar(DARK),
  carUberComfort: longCar(DARK, ORANGE),
  devolucaoTelaPagamentos: icon(20, banknote(10.5, 12), down),
  google: icon(28, line('M12 1.5a10.5 10.5 0 1 0 .01 0z', GREY, 2), at(12, 12, word('G', 9.5, GREY, 3.4))),
  highlightLink: icon(
    20,
    at(
      10.8,
      13.2,
      line(
        'M-2.5-3.5h-3.5a3.5 3.5 0 0 0 0 7h3.5M2.5-3.5h3.5a3.5 3.5 0 0 1 0 7H2.5M-3.5 0h7M0-7.2v-3M-4.6-6.8l-1.6-2.5M4.6-6.8l1.6-2.5',
        DARK,
        2.4,
      ),
      { turn: -45, scale: 0.92 },
    ),
  ),
  mapaIcon: icon(
    40,
    flat('M0 0h24v24H0z', SKY),
    at(12, 18, map(), { scale: 0.115 }),
    at(12, 14.5, pin(), { scale: 0.17 }),
  ),
  marcador_localizacao: icon(
    16,
    flat('M12 23.5C9.5 19 3.5 14.5 3.5 9a8.5 8.5 0 0 1 17 0c0 5.5-6 10-8.5 14.5z', ORANGE),
    dot(12, 9, 3.2, PAPER),
  ),
  pagamento: icon(32, banknote(3, 14), dot(17.5, 16, 6, COIN), line('M17.5 14v4', DARK, 2)),
  pagamentoTelaPagamentos: icon(20, banknote(10.5, 12), up),
  saindo_de_casa: icon(12, home, line('M17 15h5M19.8 12l3 3-3 3', DARK, 2.2)),
  voltando_pra_casa: icon(12, home, line('M18 15h5M20 12l-3 3 3 3', DARK, 2.2)),
};

const sword = (turn) =>
  at(
    12,
    11,
    flat(outline('-1.9 5, -1.9 -11.5, 0 -14.5, 1.9 -11.5, 1.9 5', 0.5), WOOD) +
      line('M-3.3 5.5h6.6', ORANGE, 2.4) +
      line('M0 6v5', ORANGE, 2.6),
    { turn },
  );

const BOLT = 'M14 1L7 13.5h4L10 23l7-12.5h-4.5z';

/** The pictures for the ranking and the comparison of two people. */
export const ranking = {
  ranking_coroa_quelvar: icon(
    48,
    at(
      12,
      12.5,
      flat('M-9 7.5L-10.5-4.5-4.8-.5 0-8l4.8 7.5 5.7-4L9 7.5z', COIN) +
        dot(-10.3, -5.2, 1.6, COIN) +
        dot(10.3, -5.2, 1.6, COIN) +
        dot(0, -8, 1.8, COIN) +
        line('M-6 4.8h12', ORANGE, 2),
      { turn: -10, scale: 0.9 },
    ),
  ),
  ranking_espadas_quelvar: icon(32, sword(45), sword(-45)),
  ranking_ir_para_versus_quelvar: icon(
    32,
    line('M2 12h7M6.5 8l4 4-4 4', TEAL, 2.6) + line('M22 12h-7M17.5 8l-4 4 4 4', ORANGE, 2.6),
  ),
  ranking_trofeu_quelvar: icon(
    14,
    flat('M6 2h12v7a6 6 0 0 1-12 0z', COIN) +
      line('M6 4.5H2.5q0 6 4.5 6M18 4.5h3.5q0 6-4.5 6M12 14v5M8 21h8', COIN, 2.4),
  ),
  ranking_versus_quelvar: icon(
    80,
    `<mask id="beside"><path d="M0 0h24v24H0z" fill="#fff"/>${line(BOLT, '#000', 2.4)}</mask>`,
    `<g mask="url(#beside)">${flat('M12 2.5a9.5 9.5 0 0 0 0 19z', SKY)}${flat('M12 2.5a9.5 9.5 0 0 1 0 19z', ORANGE)}</g>`,
    flat(BOLT, COIN),
  ),
};
