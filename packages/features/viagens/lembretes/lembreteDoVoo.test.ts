/*
 * Checks lembreteDoVoo as a function of a flight and the current time, with no notification really
 * set. The tables cover the time of the reminder, the minutes it names and the cases that give
 * none. The last two tests cover the buttons and time zones. TZ is shared by the whole file, and
 * the last test changes it, so times without a zone depend on which stub is in force when they are
 * read.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { trajetoDeCasa } from '#/features/viagens/testes/trajetoDeCasa';
import { Aeroporto } from '#/models/assistencia';
import { ServicoAereo } from '#/models/segmentos';
import { lembreteDoVoo } from './lembreteDoVoo';

vi.stubEnv('TZ', 'America/Sao_Paulo');
const em = (texto: string) => DataHora.ler(texto) ?? DataHora.agora();
/**
 * Only `partida` has a date. The day of `saida` follows from it: leaving at 21:50 for a flight at
 * 00:40 on June 1 means May 31.
 */
const vooComTrajeto = (partida: string, saida: string) =>
  new ServicoAereo({
    id: 31,
    codOrigem: 'GRU',
    dataInicio: em(partida),
    classe: 'Y',
    calculoDeTrajeto: trajetoDeCasa(saida),
  });

// The columns are the name, departure, time to leave, current time, expected reminder and minutes.
// At 07:24:30, 5.5 minutes are left before 07:30. That is less than 10, so the reminder comes 10
// seconds later and names trunc(5.5) + 1 = 6 minutes.
test.each([
  ['in good time', '2024-05-31T09:10', '07:30', '2024-05-31T07:15:00', '2024-05-31T07:20:00', '10'],
  [
    'when little time is left',
    '2024-05-31T09:10',
    '07:30',
    '2024-05-31T07:24:30',
    '2024-05-31T07:24:40',
    '6',
  ],
  ['at the last moment', '2024-05-31T09:10', '07:30', '2024-05-31T07:29:30', '2024-05-31T07:29:40', '1'],
  [
    'the evening before a flight after midnight',
    '2024-06-01T00:40',
    '21:50',
    '2024-05-31T12:00:00',
    '2024-05-31T21:40:00',
    '10',
  ],
  [
    'long before a flight after midnight',
    '2024-06-01T04:00',
    '00:30',
    '2024-05-20T12:00:00',
    '2024-06-01T00:20:00',
    '10',
  ],
])('people are reminded %s', (_, partida, saida, agora, quando, minutos) => {
  const lembrete = lembreteDoVoo(vooComTrajeto(partida, saida), em(agora));
  // `quando` is in UTC, so it is compared through its local form.
  expect(lembrete?.quando.local).toEqual(em(quando));
  expect(lembrete?.notificacao).toMatchObject({
    titulo: `Seu voo sai às ${partida.slice(-5)}`,
    corpo: `Saia de casa em até ${minutos} min`,
  });
});

// At 07:31 the difference to 07:30 is negative. Leaving at 21:50 for a flight at 09:10 means the
// evening of May 30, which is past by noon on May 31.
test.each([
  ['after the time to leave', '07:30', '2024-05-31T07:31:00'],
  ['the day after a flight in the evening', '21:50', '2024-05-31T12:00:00'],
  ['if the time can’t be read', 'cedo', '2024-05-31T05:00:00'],
])('nobody is reminded %s', (_, saida, agora) => {
  expect(lembreteDoVoo(vooComTrajeto('2024-05-31T09:10', saida), em(agora))).toBeUndefined();
});

test('if the way to the airport is known, the reminder offers it', () => {
  const voo = vooComTrajeto('2024-05-31T09:10', '07:30');
  const acoes = (aeroporto?: Aeroporto) =>
    lembreteDoVoo(voo.copyWith({ aeroporto }), em('2024-05-31T05:00'))?.notificacao.acoes?.map(
      ({ titulo }) => titulo,
    );
  expect(acoes(new Aeroporto({ codigo: 'GRU' }))).toEqual(['Ver voo']);
  // A place on the map needs both coordinates; with them, the way to the airport comes first.
  expect(acoes(new Aeroporto({ codigo: 'GRU', latitude: -23.4, longitude: -46.5 }))).toEqual([
    'Ir ao aeroporto (GRU)',
    'Ver voo',
  ]);
});

test('the clocks at the airport count: people may be elsewhere, or have landed at an earlier hour', () => {
  const voo = vooComTrajeto('2024-05-31T17:00', '14:00').copyWith({ codOrigem: 'NRT' });
  const quando = (zona: string, agora: string) => {
    // The zone must be set before `em(agora)` reads a time without one.
    vi.stubEnv('TZ', zona);
    return lembreteDoVoo(voo, em(agora))?.quando;
  };
  // 14:00 in Tokyo is 05:00 UTC, and ten minutes earlier is 04:50 UTC.
  expect(quando('Asia/Tokyo', '2024-05-31T12:00')).toEqual(em('2024-05-31T04:50Z'));
  expect(quando('America/Los_Angeles', '2024-05-30T12:00')).toEqual(em('2024-05-31T04:50Z'));
  // Noon in Los Angeles is 19:00 UTC, long after 05:00 UTC, though its clock shows less than
  // 14:00.
  expect(quando('America/Los_Angeles', '2024-05-31T12:00')).toBeUndefined();
});
