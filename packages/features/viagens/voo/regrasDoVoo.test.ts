/*
 * Pins down the edges of two time windows: when check-in is open, and when a flight is in the air.
 * Check-in goes by the clock time of the departure, while being in the air goes by instants, so
 * the cases vary the phone's time zone and the airports. Each case changes a copy of one shared
 * flight.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ServicoAereo } from '#/models/segmentos';
import { checkInAberto, vooEmAndamento } from './regrasDoVoo';

vi.stubEnv('TZ', 'America/Sao_Paulo');
const voo = new ServicoAereo({
  id: 1,
  codOrigem: 'GRU',
  codDestino: 'REC',
  dataInicio: DataHora.de(2026, 5, 10, 10),
  dataFim: DataHora.de(2026, 5, 10, 12),
  classe: 'Econômica',
  statusDaReserva: 'ATIVA',
});

// The window runs from 48 hours before, exclusive, to 70 minutes before, inclusive: for 10:00 on
// 10 May, after 10:00 on 8 May and up to 08:50 on the day.
test.each([
  ['2026-05-08T10:00:00', false],
  ['2026-05-08T10:00:01', true],
  ['2026-05-10T08:50:00', true],
  ['2026-05-10T08:50:01', false],
])('at %s people can check in for a flight at 10:00 on 10 May: %s', (hora, aberto) => {
  const agora = DataHora.ler(hora) ?? DataHora.agora();
  expect(checkInAberto(voo, agora)).toBe(aberto);
  expect(checkInAberto(voo.copyWith({ fezCheckIn: true }), agora)).toBe(false);
});

// The departure itself is still on the ground, the landing still in the air.
test.each([
  ['10:00:00', {}, false],
  ['10:00:01', {}, true],
  ['12:00:00', {}, true],
  ['12:00:01', {}, false],
  ['11:00:00', { foiConcluido: true }, false],
  ['11:00:00', { statusDaReserva: 'Cancelada' }, false],
  ['11:00:00', { statusDaReserva: undefined }, false],
  ['11:00:00', { dataFim: undefined }, false],
  ['11:00:00', { codDestino: 'unknown' }, false],
  // To Manaus, where it is an hour earlier.
  ['13:00:00', { codDestino: 'MAO' }, true],
  ['13:00:01', { codDestino: 'MAO' }, false],
])('at %s a flight from 10:00 to 12:00 with %o is in the air: %s', (hora, mudancas, emVoo) => {
  const agora = DataHora.ler(`2026-05-10T${hora}-03:00`)?.local ?? DataHora.agora();
  expect(vooEmAndamento(voo.copyWith(mudancas), agora)).toBe(emVoo);
});

// Tokyo 17:00 is 08:00Z and Los Angeles 11:00 is 18:00Z, so 10:00Z falls within the flight and
// 19:00Z after it. The phone shows 03:00 and 12:00, both before 15:50, so only `jaPartiu` keeps
// check-in closed.
test.each([
  ['in the air', '2026-05-10T10:00:00Z', true],
  ['after its landing', '2026-05-10T19:00:00Z', false],
])(
  'nobody checks in for a flight %s, though their phone shows an hour before it leaves',
  (_, hora, emVoo) => {
    vi.stubEnv('TZ', 'America/Los_Angeles');
    const paraOeste = voo.copyWith({
      ...{ codOrigem: 'NRT', dataInicio: DataHora.de(2026, 5, 10, 17) },
      ...{ codDestino: 'LAX', dataFim: DataHora.de(2026, 5, 10, 11) },
    });
    const agora = DataHora.ler(hora)?.local ?? DataHora.agora();
    expect([vooEmAndamento(paraOeste, agora), checkInAberto(paraOeste, agora)]).toEqual([emVoo, false]);
    vi.stubEnv('TZ', 'America/Sao_Paulo');
  },
);
