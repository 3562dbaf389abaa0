/*
 * Checks how ride records turn loose back-end JSON into typed values, and which fields count when
 * two records are compared. The fixtures at the top hold one complete ride, and each case spreads
 * it with a single change, so a failure points to the changed field. Rides also make the trip
 * through the store with `toMap` and `fromMap`, while positions, estimates and routes are only
 * read from JSON.
 */
import { expect, test } from 'vitest';
import { Coordenada, CorridaDeTaxi, EstimativaDeCorrida, RotaDirections } from './corridas';

/**
 * The degrees are texts on purpose: `Coordenada` has to turn them into numbers.
 */
const parada = (endereco: string) => ({
  endereco,
  data: '2024-05-31T07:30:00.000',
  posicao: { latitude: '-23.55', longitude: '-46.63' },
});

const corrida = {
  id: 61,
  provedor: 'Ponto Verde',
  codigo: 'PV-61',
  moeda: 'BRL',
  tarifa: 87,
  passageiro: { nome: 'Ana Duarte', email: 'ana@tamarindo.example' },
  inicio: parada('Rua das Figueiras, 120'),
  fim: parada('Aeroporto'),
  placaVeiculo: 'ABC1D23',
  quilometragem: null,
  idPlano: 132,
};

test('a ride comes out of the store as it was read, and equals itself in another car', () => {
  const lida = CorridaDeTaxi.fromJson(corrida);
  expect(lida).toMatchObject({
    quilometragem: 0,
    cambio: 1,
    inicio: { posicao: { latitude: -23.55, longitude: -46.63 } },
  });
  const guardada = CorridaDeTaxi.fromMap(lida.toMap());
  expect([guardada.igualA(lida), guardada.placaVeiculo]).toEqual([true, 'ABC1D23']);
  // The field is declared with `nada: 0`, so a plan id of 0 means no plan.
  expect(CorridaDeTaxi.fromJson({ ...corrida, idPlano: 0 }).idPlano).toBeUndefined();
  // `placaVeiculo` is declared with `comparado: false`, so a new plate keeps the ride equal, while
  // a fare of 88 instead of 87 does not.
  expect(lida.igualA(lida.copyWith({ placaVeiculo: 'XYZ9Z99' }))).toBe(true);
  expect(lida.igualA(lida.copyWith({ tarifa: 88 }))).toBe(false);
  const semPosicao = { ...corrida, fim: { ...corrida.fim, posicao: undefined } };
  expect(() => CorridaDeTaxi.fromJson(semPosicao)).toThrow('fim.posicao');
});

test('a position without its degrees is at 0, one with words is refused', () => {
  // An empty text becomes undefined before it is parsed, so the default 0 applies. "sul" is not
  // empty, reaches the parser and fails there.
  expect(Coordenada.fromJson({ latitude: '-23.55', longitude: '' })).toMatchObject({
    latitude: -23.55,
    longitude: 0,
  });
  expect(() => Coordenada.fromJson({ latitude: 'sul' })).toThrow('latitude: esperava um número');
});

test('an estimate needs a price', () => {
  const preco = { menor: 20, maior: 27.5, moeda: 'BRL' };
  expect(EstimativaDeCorrida.fromJson({ preco })).toMatchObject({ preco, tempo: undefined });
  expect(() => EstimativaDeCorrida.fromJson({ provedor: 'uber' })).toThrow('preco');
});

test('the first route of the reply counts', () => {
  const trecho = {
    distance: { text: '12 km' },
    duration: { text: '25 min', value: 1500 },
    start_location: { lat: -23.5, lng: -46.6 },
    end_location: { lat: -23, lng: -46 },
  };
  const outro = { ...trecho, distance: { text: '15 km' } };
  expect(RotaDirections.fromJson({ routes: [{ legs: [trecho] }, { legs: [outro] }] })).toMatchObject({
    distance: { text: '12 km', value: undefined },
    duration: { value: 1500 },
    start_location: { latitude: -23.5, longitude: -46.6 },
    end_location: { latitude: -23, longitude: -46 },
  });
  // Both shapes end in undefined through the optional chaining, so the error is about the required
  // `distance`, not about indexing an empty list.
  for (const vazia of [{ routes: [] }, { routes: [{ legs: [] }] }])
    expect(() => RotaDirections.fromJson(vazia)).toThrow('distance');
});
