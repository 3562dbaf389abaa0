import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ServicoAereo } from '#/models/segmentos';
import { momentosDoVoo } from './momentosDoVoo';

test.each([
  ['GRU 2027-01-10T18:00', 'LIS 2027-01-11T07:00', 10],
  ['GRU 2027-07-10T18:00', 'LIS 2027-07-11T07:00', 9],
  ['NRT 2027-01-10T17:00', 'LAX 2027-01-10T10:00', 10],
  ['DEL 2027-01-10T04:00', 'DXB 2027-01-10T06:15', 3.75],
  // In this night, New York's clocks go from 2:00 to 3:00, and in the other one from 2:00 back to 1:00.
  ['GRU 2027-03-13T21:00', 'JFK 2027-03-14T01:59', 6.98],
  ['GRU 2027-03-13T21:00', 'JFK 2027-03-14T03:00', 7],
  ['JFK 2027-11-07T00:30', 'GRU 2027-11-07T12:00', 10.5],
  ['JFK 2027-11-07T02:00', 'GRU 2027-11-07T14:00', 10],
  // An unknown airport, and a time before the table begins.
  ['GRU 2027-01-10T18:00', 'SAO 2027-01-10T19:00', undefined],
  ['GRU 2019-01-10T18:00', 'REC 2019-01-10T21:00', undefined],
])('from %s to %s it takes so many hours: %s', (saida, chegada, horas) => {
  const [[codOrigem = '', inicio = ''], [codDestino, fim = '']] = [saida.split(' '), chegada.split(' ')];
  const voo = new ServicoAereo({
    ...{ id: 1, classe: '', codOrigem, codDestino },
    dataInicio: DataHora.ler(inicio) ?? DataHora.agora(),
    dataFim: DataHora.ler(fim),
  });
  const momentos = momentosDoVoo(voo);
  const duracao = momentos && Math.round((momentos.chegada - momentos.saida) / 36_000) / 100;
  expect(duracao).toBe(horas);
});
