import {
  at,
  box,
  COIN,
  DARK,
  DISC,
  dot,
  dotted,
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
  boardingPass,
  calendar,
  camera,
  car,
  cloud,
  done,
  failed,
  locked,
  map,
  pencil,
  phone,
  pin,
  plane,
  receipt,
  sheet,
  sprig,
  suitcase,
} from './objects.mjs';

/** What people see when there is nothing to show, or something went wrong. */

const FLOOR = 186;
const on = (x, content, how) => at(x, FLOOR, content, how);
const illustration = (...content) =>
  svg(960, 960, dot(120, 120, 104, DISC) + content.join(''), '0 0 240 240');

const trip = illustration(
  on(108, suitcase()),
  dotted('M52 76q26-30 66-22', TEAL, 6, 13),
  at(146, 60, plane(), { turn: 72, scale: 0.9 }),
);

const hills = (x, y) =>
  at(
    x,
    y,
    flat(box(-44, -34, 88, 68, 8), PAPER) +
      flat(box(-37, -27, 74, 54, 4), SKY) +
      dot(18, -10, 8, COIN) +
      flat('M-37 27v-14l22-24 20 22 10-10 22 20v6z', LEAF),
  );

const road = (path, width) => line(path, DARK, width) + line(path, PAPER, 6, 'stroke-dasharray="10 15"');

export const illustrations = {
  falha_carregar_pagina: illustration(
    solid(
      outline([
        [62, 56],
        [128, 56, 3],
        [122, 72, 3],
        [138, 78, 3],
        [136, 94, 3],
        [162, 98, 3],
        [162, FLOOR],
        [62, FLOOR],
      ]),
      PAPER,
    ),
    flat(
      outline(
        [
          [76, 72],
          [108, 72],
          [108, 100],
          [76, 100],
        ],
        6,
      ),
      TEAL,
    ),
    writing(80, 120, [62, 62, 34]),
    at(
      156,
      70,
      flat(
        outline([
          [-14, -12, 3],
          [12, -12, 8],
          [12, 16, 3],
          [-2, 12, 3],
          [-4, -2, 3],
        ]),
        PAPER,
      ),
      { turn: 14 },
    ),
    failed,
  ),
  sem_conexao: illustration(
    at(120, 122, cloud(), { scale: 1.15 }),
    line('M84 122v32q0 14 14 14h6', TEAL),
    flat(box(100, 154, 20, 28, 6), TEAL),
    line('M122 162h8M122 174h8', DARK, 6),
    flat(box(146, 154, 20, 28, 6), SHADE),
    line('M166 168h20', SHADE),
  ),
  pagamentos_falha: illustration(
    at(120, 180, phone(writing(-15, -92, [30, 30, 30])), { scale: 0.95 }),
    line('M48 132a73 73 0 0 1 30-72M192 108a73 73 0 0 1-30 72', TEAL, 9),
    flat('M64 44l26 6-16 22zM176 196l-26-6 16-22z', TEAL),
  ),
  pagamentos_vazio: illustration(
    flat(
      outline([
        [62, 92],
        [150, 70],
        [158, 100],
        [70, 110],
      ]),
      SHADE,
    ),
    solid(box(52, 88, 130, 98, 16), TEAL),
    flat(box(136, 122, 46, 32, 10), DARK),
    dot(152, 138, 7, COIN),
    done,
  ),
  plano_planejamento_vazio: illustration(
    flat(
      outline([
        [50, 84],
        [92, 84],
        [104, 98],
        [170, 98],
        [170, FLOOR],
        [50, FLOOR],
      ]),
      SHADE,
    ),
    at(108, 170, sheet(84, 108, writing(-26, -88, [52, 52])), { turn: -5 }),
    flat(
      outline([
        [36, 126],
        [158, 126],
        [170, FLOOR],
        [50, FLOOR],
      ]),
      TEAL,
    ),
    at(150, 120, pencil(), { turn: 24 }),
    on(192, sprig()),
  ),
  plano_despesas_vazio: illustration(
    on(96, receipt(78, 126, writing(-22, -100, [44, 44, 24]))),
    solid(
      outline([
        [134, 138, 4],
        [182, 138, 4],
        [176, FLOOR, 16],
        [140, FLOOR, 16],
      ]),
      TEAL,
      8,
    ),
    on(206, sprig()),
  ),
  plano_servicos_vazio: illustration(
    on(116, suitcase()),
    at(176, 92, flat('M-24 12q6-6 6-20a18 18 0 0 1 36 0q0 14 6 20z', ORANGE) + dot(0, 18, 6, DARK)),
  ),
  plano_historico_vazio: illustration(
    dot(112, 96, 44, TEAL),
    dot(112, 96, 33, PAPER),
    line('M112 76v20l14 10', DARK),
    dotted('M56 170h110', TEAL, 10, 22),
    on(190, sprig()),
  ),
  ausencia_de_politicas_aba: illustration(
    solid(box(66, 58, 96, 128, 12), TEAL),
    flat(box(66, 58, 18, 128, 8), SHADE),
    flat('M120 58h22v46l-11-10-11 10z', ORANGE),
    on(186, sprig()),
  ),
  ausencia_de_plano_elegivel: illustration(
    line(
      outline([
        [104, 98],
        [136, 98],
        [146, 110],
        [196, 110],
        [196, FLOOR - 4],
        [104, FLOOR - 4],
      ]),
      TEAL,
      6,
      'stroke-dasharray="12 13"',
    ),
    on(82, receipt(72, 118, writing(-20, -94, [40, 40, 22]))),
  ),
  falha_ao_criar_despesa: illustration(
    on(112, receipt(92, 126, writing(-28, -104, [56]) + road('M-26-20q0-20 20-24t22-26', 18))),
    failed,
  ),
  localizacao: illustration(
    on(120, map(dotted('M-52-32q20 14 40-6t50-20', TEAL, 7, 14))),
    at(160, 122, pin(), { scale: 1.15 }),
  ),
  localizacao_sem_permissao: illustration(on(116, map()), at(120, 134, pin(GREY), { scale: 1.15 }), locked),
  galeria_sem_permissao: illustration(
    at(102, 96, hills(0, 0), { turn: -8 }),
    at(130, 140, hills(0, 0), { turn: 5 }),
    locked,
  ),
  camera_falha: illustration(on(114, camera()), failed),
  checklist: illustration(
    solid(box(68, 64, 104, 122, 12), TEAL),
    flat(box(78, 76, 84, 100, 5), PAPER),
    flat(box(98, 54, 44, 24, 8), DARK),
    writing(114, 100, [34, 34, 34], PALE, 26),
    [100, 126, 152].map((y) => line(`M88 ${y}l5 5 9-10`, LEAF, 6)).join(''),
  ),
  autorizacoes_travel_vazio: illustration(at(116, 164, boardingPass(), { turn: -6 }), done),
  autorizacoes_travel_falha: illustration(at(116, 164, boardingPass(), { turn: -6 }), failed),
  calendar_zero: illustration(
    on(
      112,
      calendar(
        [-62, -38, -16].flatMap((y) => [-38, -13, 12, 37].map((x) => dot(x, y, 6, PALE))).join('') +
          dot(12, -38, 12, SKY),
      ),
    ),
    on(190, sprig()),
  ),
  home_carregamento_finalizado: illustration(
    road('M70 186q70-10 70-36t-36-34q-30-10-6-30', 24),
    line('M104 88V50', DARK),
    flat('M104 50h34l-8 11 8 11h-34z', ORANGE),
  ),
  busca_empty: illustration(
    solid(box(50, 76, 120, 90, 12), PAPER),
    writing(70, 100, [60, 40]),
    line('M156 160l24 24', DARK, 14),
    dot(134, 138, 36, TEAL),
    dot(134, 138, 25, SKY),
    on(196, sprig()),
  ),
  atualizar_agora: illustration(on(120, phone(line('M0-98v48M-16-64L0-48l16-16', LEAF, 9)))),
  avaliar_app: illustration(
    on(104, phone()),
    flat('M106 62h74q12 0 12 12v42q0 12-12 12h-46l-16 16v-16h-12q-12 0-12-12V74q0-12 12-12z', SKY),
    at(144, 96, flat('M0 18C-22 2-18-14-8-14-2-14 0-8 0-8s2-6 8-6c10 0 14 16-8 32z', ORANGE)),
  ),
  minhas_viagens_vazio: trip,
  minhas_viagens_vazio_quelvar: trip,
  mobilidade_urbana_vazio: illustration(on(112, car()), on(190, sprig())),
  warning_quelvar: svg(
    960,
    960,
    flat(
      outline(
        [
          [120, 14],
          [226, 212],
          [14, 212],
        ],
        40,
      ),
      ORANGE,
    ) +
      line('M120 92v52', PAPER, 20) +
      dot(120, 176, 12, PAPER),
    '0 0 240 240',
  ),
};
