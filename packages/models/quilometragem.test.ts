/*
 * Checks how a trip paid by distance and its GPS points are sent, stored, merged and compared. One
 * trip with two points serves all tests but the last, and variants are made with `copyWith` or by
 * changing its stored map.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { DespesaPorDistanciaRodada, PontoGps } from './quilometragem';

const casa = new PontoGps({ latitude: -23.5, longitude: 10 });
const porto = new PontoGps({ latitude: -23.96, longitude: -46.33, velocidade: 8.2, precisao: 5 });
const trajeto = new DespesaPorDistanciaRodada({
  idDespesaOffline: 0,
  distancia: 71.3,
  pontos: [casa, porto],
  dataInicial: DataHora.de(2024, 5, 21, 8),
  enderecoInicial: 'Rua das Figueiras, 120',
  motivoFalhaDeSincronizacao: 'FalhaAoCriarDespesa',
});

test('a trip is sent with its points as texts and without the failure', () => {
  // Numbers of a point become texts with a decimal part, so 10 is sent as '10.0', and a missing
  // speed or precision as the text 'null'. The trip's own missing fields stay real nulls.
  expect(trajeto.toJson()).toEqual({
    idDespesaOffline: 0,
    distanciaEmKm: 71.3,
    coordenadas: [
      { latitude: '-23.5', longitude: '10.0', velocidade: 'null', precisao: 'null' },
      { latitude: '-23.96', longitude: '-46.33', velocidade: '8.2', precisao: '5.0' },
    ],
    dataInicio: '2024-05-21T08:00:00.000',
    dataFim: null,
    enderecoInicial: 'Rua das Figueiras, 120',
    enderecoFinal: null,
    tipoDeDespesa: null,
  });
});

test('a trip comes out of the store as it went in, each point once', () => {
  const guardado = trajeto.toMap();
  // The store holds the failure as a number, not by its name.
  expect(guardado['motivoFalhaDeSincronizacao']).toBe(2);
  // The third point is a new object with the same values as the first, so repeats are found by
  // value and not by identity.
  const repetido = { ...guardado, pontos: [casa, porto, casa.copyWith({})] };
  expect(DespesaPorDistanciaRodada.fromMap(repetido)).toEqual(trajeto);
  // Takes two keys out of the stored map, to show that a record without them still loads with 0 km
  // and the start of 2022. Points have no such fallback: null throws.
  const { distancia, dataInicial, ...antigo } = guardado;
  expect(DespesaPorDistanciaRodada.fromMap(antigo)).toMatchObject({
    distancia: 0,
    dataInicial: DataHora.de(2022),
  });
  expect(() => DespesaPorDistanciaRodada.fromMap({ ...guardado, pontos: null })).toThrow('pontos');
});

test('new points come last, known ones not again; their order makes no other trip', () => {
  // Same place as `porto` with another speed, which is enough to make it a new point.
  const cais = porto.copyWith({ velocidade: 0 });
  const mais = trajeto.comPontos([casa.copyWith({}), cais]);
  expect(mais.pontos).toEqual([casa, porto, cais]);
  // Both the order of the points and the failure are changed at once, and neither counts in the
  // comparison.
  expect(
    trajeto.igualA(trajeto.copyWith({ pontos: [porto, casa], motivoFalhaDeSincronizacao: undefined })),
  ).toBe(true);
  expect(trajeto.igualA(mais)).toBe(false);
});

test('a coordinate that is no number is 0', () => {
  // A text is not parsed even when it spells a number: '-46.3' gives 0, while the numeric 10 is
  // kept.
  expect(PontoGps.fromJson({ latitude: 10, longitude: '-46.3' })).toEqual(
    new PontoGps({ latitude: 10, longitude: 0 }),
  );
});
