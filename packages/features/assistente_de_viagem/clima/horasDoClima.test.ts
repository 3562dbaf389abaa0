/*
 * Checks how forecasts are turned into the rows that the weather cards show: the next hours, the
 * days, and the hours of a flight. All times are counted from one fixed day, so the weekday names
 * in the results don't depend on when the tests run. The last test covers the choice of a picture
 * by weather code.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { PrevisaoDoTempo } from '#/models/assistencia';
import { ServicoAereo } from '#/models/segmentos';
import { formatarHora } from '#/ui/formatadores';
import { diasDoClima, horasDoVoo, proximasHoras } from './horasDoClima';
import { descricaoDoTempo } from './tempos';

/** 8 May 2026, a Friday, plus so many days. */
const dia = (dias: number, hora = 0, minuto = 0) => DataHora.de(2026, 5, 8 + dias, hora, minuto);
/**
 * The default extremes have fractions, 18.9 and 25.1, so that a test sees whether they are cut or
 * rounded.
 */
const previsao = (dataDaPrevisao: DataHora, temperaturaMinima = 18.9, temperaturaMaxima = 25.1) =>
  new PrevisaoDoTempo({
    id: dataDaPrevisao.relogio,
    dataDaPrevisao,
    dataDaConsulta: dia(0),
    coberturaNuvens: 0,
    umidade: 0,
    intensidadePrecipitacao: 0,
    probabilidadePrecipitacao: 0,
    temperatura: 20,
    temperaturaAparente: 20,
    indiceUV: 0,
    codigoTempo: 1000,
    visibilidade: 0,
    velocidadeVento: 0,
    idClimaCoordenadasConsultar: 1,
    temperaturaMaxima,
    temperaturaMinima,
  });
/**
 * Forecasts for full hours of the first day.
 */
const as = (...horas: number[]) => horas.map((hora) => previsao(dia(0, hora)));

test('the list of the next hours begins now, and leaves out those without a forecast', () => {
  // At 10:25 the forecast from 10:00 still counts as now, and 9:00 is past. There is none for
  // 12:00, so 13:00 follows directly; 20:00 is too far ahead to be listed.
  const horas = proximasHoras(as(9, 10, 11, 13, 20), dia(0, 10, 25));
  expect(horas.map(({ rotulo }) => rotulo)).toEqual(['Agora', '11:00', '13:00']);
});

test('days are called by their names, in whatever order the forecasts come', () => {
  const previsoes = [
    previsao(dia(1, 8)),
    previsao(dia(1, 15), 17.2, 27.8),
    previsao(dia(2, 8)),
    previsao(dia(3, 8), -1.5, 3),
  ];
  // The first day joins two forecasts: the lower of 18.9 and 17.2 gives 17, the higher of 25.1 and
  // 27.8 gives 27. The -1.5 becomes -1, so numbers are cut towards zero and not rounded down.
  expect(diasDoClima(previsoes, dia(0, 23))).toEqual([
    { rotulo: 'Amanhã', minima: 17, maxima: 27 },
    { rotulo: 'Domingo', minima: 18, maxima: 25 },
    { rotulo: 'Segunda-feira', minima: -1, maxima: 3 },
  ]);
  // Two hours later the date has changed, and the same day is now today.
  expect(diasDoClima(previsoes, dia(1, 1))[0]?.rotulo).toBe('Hoje');
});

test('a flight from 10:45 to 12:30 has the weather from 10:00 to 13:00, if both cities have forecasts', () => {
  const voo = new ServicoAereo({
    id: 1,
    codOrigem: 'GRU',
    dataInicio: dia(0, 10, 45),
    dataFim: dia(0, 12, 30),
    classe: 'Econômica',
    previsoesOrigem: as(9, 10, 11),
    previsoesDestino: as(12),
  });
  const horas = horasDoVoo(voo).map(
    ({ hora, naOrigem, noDestino }) => [formatarHora(hora), !!naOrigem, !!noDestino] as const,
  );
  // The start goes down to the full hour and the end goes up. The forecast from 9:00 is left out,
  // while 13:00 keeps its place though neither city has one.
  expect(horas).toEqual([
    ['10:00', true, false],
    ['11:00', true, false],
    ['12:00', false, true],
    ['13:00', false, false],
  ]);
  // A forecast outside the flight doesn't count: with only 20:00 at the destination the list is
  // empty, even though the origin has its hours.
  expect(horasDoVoo(voo.copyWith({ previsoesDestino: as(20) }))).toEqual([]);
  expect(horasDoVoo(voo.copyWith({ dataFim: undefined }))).toEqual([]);
});

// A code with a fraction still finds its picture, and an unlisted one falls back to the unknown
// picture instead of failing.
test.each([
  [7101.4, '7101_ice_pellets_heavy'],
  [3000, '0_unknown'],
])('weather %d is shown as %s', (codigo, imagem) => expect(descricaoDoTempo(codigo).imagem).toBe(imagem));
