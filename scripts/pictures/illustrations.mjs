import {
  at,
  box,
  COIN,
  DARK,
  DISC,
  dot,
  flat,
  GREY,
  LEAF,
  line,
  ORANGE,
  outline,
  PALE,
  PAPER,
  SHADE,
  SKY,
  solid,
  svg,
  TEAL,
  writing,
} from './blocks.mjs';
import {
  bell,
  boardingPass,
  calendar,
  camera,
  car,
  cloud,
  cup,
  done,
  failed,
  locked,
  map,
  pencil,
  phone,
  pin,
  plane,
  receipt,
  road,
  sheet,
  sprig,
  suitcase,
  trail,
} from './objects.mjs';

/** The illustrations for empty screens, failures and explanations. */

const FLOOR = 186;
const on = (x, content, how) => at(x, FLOOR, content, how);
const illustration = (...content) =>
  svg(960, 960, dot(120, 120, 104, DISC) + content.join(''), '0 0 240 240');
const empty = (...content) => illustration(...content, on(187, sprig()));

const trip = illustration(
  on(104, suitcase(), { scale: 0.94 }),
  trail('M44 96q14-44 76-39'),
  at(164, 66, plane(), { turn: 78, scale: 0.9 }),
);

/** The texts on a receipt: the name of the shop, but no items. */
const till = (width) =>
  writing(-width / 2 - 3, -104, [width], TEAL) + writing(-width / 2 - 3, -82, [width, width / 2]);

const photo = (content = '') =>
  flat(box(-45, -36, 90, 72, 8), PAPER) +
  flat(box(-37, -28, 74, 56, 4), SKY) +
  dot(19, -11, 8, COIN) +
  flat('M-37 28V12l20-22 22 24 11-11 21 19v6z', LEAF) +
  content;

/** A page with a coloured head, whose upper right corner is torn off. */
const TEAR = ['108 58 2', '115 76 2', '128 72 2', '133 89 2', '146 85 2', '156 104 2'];
const tornOff = (...corners) => {
  const path = outline(corners.join(', '));
  const part = (inset, colour) => `<g style="clip-path:inset(${inset})">${solid(path, colour)}</g>`;
  return part('0 0 calc(100% - 28px)', TEAL) + part('28px 0 0', PAPER);
};

export const illustrations = {
  falha_carregar_pagina: illustration(
    tornOff('60 58', ...TEAR, '156 186, 60 186'),
    at(14, -8, tornOff('156 58', ...TEAR.toReversed())),
    line('M76 72h16', PAPER),
    writing(78, 112, [40, 60, 60, 30]),
    failed,
  ),
  sem_conexao: illustration(
    line('M92 112v36q0 16 16 16h4', TEAL),
    at(120, 118, cloud(), { scale: 1.05 }),
    flat(outline('100 150 10, 122 150 3, 122 178 3, 100 178 10'), TEAL),
    line('M124 157h8M124 171h8', DARK, 6),
    line('M170 164h6q12 0 12 12v7', SHADE),
    flat(outline('148 150 3, 170 150 10, 170 178 10, 148 178 3'), SHADE),
    line('M140 142v-8M128 140l-4-6M152 140l4-6', ORANGE, 6),
  ),
  pagamentos_falha: illustration(
    at(120, 178, phone(writing(-15, -96, [30, 30, 30])), { scale: 0.9 }),
    ...[0, 180].map((turn) =>
      at(
        120,
        120,
        line('M-74 24A78 78 0 0 1-44-64', TEAL, 9) + flat(outline('-56 -78, -30 -73, -44 -50', 3), TEAL),
        { turn },
      ),
    ),
  ),
  pagamentos_vazio: illustration(
    flat(outline('56 88, 150 62 8, 158 92 4, 158 110'), SHADE),
    solid(box(48, 84, 130, 96, 16), TEAL),
    flat(outline('132 108 10, 184 108 6, 184 138 6, 132 138 10'), DARK),
    dot(148, 123, 7, COIN),
    done,
  ),
  plano_planejamento_vazio: empty(
    flat(outline('46 88, 82 88, 92 100, 152 100, 152 186, 46 186', 8), SHADE),
    at(130, 170, pencil(), { turn: 12, scale: 1.25 }),
    at(90, 170, sheet(70, 108, writing(-19, -88, [34, 34])), { turn: -5 }),
    flat(outline('34 126, 144 126, 154 186, 46 186'), TEAL),
  ),
  plano_despesas_vazio: empty(on(82, receipt(72, 122, till(38))), on(122, cup())),
  plano_servicos_vazio: illustration(on(110, suitcase()), at(174, 62, bell(), { turn: 10 })),
  plano_historico_vazio: empty(
    dot(98, 102, 48, TEAL),
    dot(98, 102, 36, PAPER),
    line('M98 80v22l15 11', DARK),
    line('M50 178h97', TEAL, 12, 'stroke-dasharray="0 24"'),
  ),
  ausencia_de_politicas_aba: empty(
    flat(box(60, 60, 92, 126, 12), SHADE),
    flat(box(70, 160, 78, 18, 5), PAPER),
    solid(outline('60 60 12, 152 60 10, 152 166 4, 72 166 4, 60 178 4'), TEAL),
    flat('M108 60h22v48l-11-10-11 10z', ORANGE),
  ),
  ausencia_de_plano_elegivel: illustration(
    line(
      outline('112 110, 140 110, 150 122, 190 122, 190 183, 112 183', 7),
      TEAL,
      6,
      'stroke-dasharray="10 12"',
    ),
    on(72, receipt(64, 118, till(32))),
  ),
  falha_ao_criar_despesa: illustration(
    on(108, receipt(92, 128, writing(-30, -108, [48], TEAL) + road('M-24-24q-2-22 20-26t20-28', 20))),
    failed,
  ),
  localizacao: illustration(
    on(
      120,
      map(flat(outline('34 -46, 64 -53, 64 -28, 34 -21', 6), SKY) + trail('M-46-16q14-20 34-12t40-20')),
    ),
    at(150, 128, pin(), { scale: 1.2 }),
  ),
  localizacao_sem_permissao: illustration(on(118, map()), at(118, 134, pin(GREY), { scale: 1.2 }), locked),
  galeria_sem_permissao: illustration(
    at(98, 92, photo(), { turn: -8 }),
    at(126, 138, photo(), { turn: 5 }),
    locked,
  ),
  camera_falha: illustration(on(112, camera()), failed),
  checklist: illustration(
    solid(box(68, 62, 104, 124, 12), TEAL, 8),
    flat(box(78, 74, 84, 102, 6), PAPER),
    flat(box(96, 52, 48, 24, 8), DARK),
    writing(117, 99, [32, 32, 32], PALE, 27),
    ...[99, 126, 153].map((y) => line(`M90 ${y}l5 5 9-10`, LEAF, 6)),
  ),
  autorizacoes_travel_vazio: illustration(at(118, 124, boardingPass(), { turn: -6 }), done),
  autorizacoes_travel_falha: illustration(at(118, 124, boardingPass(), { turn: -6 }), failed),
  calendar_zero: empty(
    on(
      100,
      calendar(
        [-63, -40, -17].flatMap((y) => [-36, -12, 12].map((x) => dot(x, y, 6, PALE))).join('') +
          line('M12-51a11 11 0 1 0 .1 0z', TEAL, 6),
      ),
    ),
  ),
  home_carregamento_finalizado: illustration(
    flat(
      'M56 186C66 158 142 168 146 146C149 130 92 134 94 112C95 99 108 95 116 91Q126 84 136 91C124 97 113 102 113 110C114 124 178 122 178 150C178 172 126 170 116 186z',
      DARK,
    ),
    line('M92 182C108 164 160 170 162 149C163 132 128 128 112 120', PAPER, 6, 'stroke-dasharray="10 16"'),
    line('M126 88V48', TEAL),
    flat('M125 46h38l-9 12 9 12h-38z', ORANGE),
  ),
  busca_empty: empty(
    solid(box(44, 68, 100, 92, 12), PAPER),
    writing(62, 90, [58, 30]),
    line('M134 158l20 20', DARK, 14),
    dot(112, 136, 35, TEAL),
    dot(112, 136, 24, SKY),
    line('M100 134q2-9 11-11', PAPER, 6),
  ),
  conversas_vazio: empty(
    flat('M58 62h86q14 0 14 14v42q0 14-14 14H84l-20 18v-18h-6q-14 0-14-14V76q0-14 14-14z', TEAL),
    writing(64, 81, [72, 44], PAPER, 19),
    flat('M106 112h54q12 0 12 12v28q0 12-12 12v17l-18-17h-36q-12 0-12-12v-28q0-12 12-12z', PAPER),
    [114, 133, 152].map((x) => dot(x, 138, 6, PALE)).join(''),
  ),
  atualizar_agora: illustration(on(120, phone(line('M0-100v52M-17-65L0-48l17-17', TEAL, 9)))),
  avaliar_app: illustration(
    on(96, phone()),
    flat('M104 58h76q14 0 14 14v42q0 14-14 14h-40l-18 18v-18h-18q-14 0-14-14V72q0-14 14-14z', SKY),
    at(142, 94, flat('M0 22C-30 2-24-18-11-18-4-18 0-11 0-11s4-7 11-7C24-18 30 2 0 22z', ORANGE)),
  ),
  minhas_viagens_vazio: trip,
  minhas_viagens_vazio_quelvar: trip,
  mobilidade_urbana_vazio: empty(on(98, car(), { scale: 0.93 }), line('M50 190h144', DARK, 6)),
  warning_quelvar: svg(
    960,
    960,
    flat(outline('120 14, 226 212, 14 212', 40), ORANGE) +
      line('M120 92v52', PAPER, 20) +
      dot(120, 176, 12, PAPER),
    '0 0 240 240',
  ),
};
