import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ServicoAereo } from '#/models/segmentos';
import { checkInAberto, vooEmAndamento } from './regrasDoVoo';

const voo = new ServicoAereo({
  id: 1,
  codOrigem: 'GRU',
  codDestino: 'REC',
  dataInicio: DataHora.de(2026, 5, 10, 10),
  dataFim: DataHora.de(2026, 5, 10, 12),
  classe: 'Econômica',
  statusDaReserva: 'ATIVA',
});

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

test('nobody checks in for a flight in the air, even if it is still early on their phone', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const agora = DataHora.ler('2026-05-10T11:00:00-03:00')?.local ?? DataHora.agora();
  expect([vooEmAndamento(voo, agora), checkInAberto(voo, agora)]).toEqual([true, false]);
  vi.unstubAllEnvs();
});
