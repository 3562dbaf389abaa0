/*
 * Checks how the travel assistant's records are read from the back-end's JSON, whose keys and
 * values often differ from the fields. Some fields are derived, such as a city from an airport's
 * name or a direction from a number, and some have two possible keys. The cases also follow
 * records through `toMap` and `fromMap`, where names and enumerations can take another form than
 * in the JSON.
 */
import { expect, test } from 'vitest';
import { Aeroporto, CalculoDeTrajeto, CondicaoDoTempo, DicaDoTrajeto, Evento } from './assistencia';

const medida = { text: '40 min', value: 2400 };
/**
 * The latitude is left out on purpose: it must be read as 0.
 */
const lugar = { enderecoCompleto: 'Rua A, 1', coordenadas: { longitude: -46 }, place_id: 'rua-a' };
const horario = { time_zone: 'America/Sao_Paulo', horario: { text: '07:30', value: 27000 } };
const trajeto = {
  IDPedido: 900,
  IDSegmento: 31,
  distancia: medida,
  duracao: medida,
  duracaoComTrafego: medida,
  origem: lugar,
  destino: lugar,
  horaDeChegada: horario,
  horaDeSaida: horario,
  tipoDeTransporte: 'driving',
  antecedencia: 90,
};

// The city is what stands before the first comma, or the whole name if there is none. A null name
// passes through and leaves the city missing.
test.each([
  ['São Paulo, Guarulhos', 'São Paulo'],
  ['Recife', 'Recife'],
  [null, undefined],
])('the airport "%s" is in %s', (nome, cidade) => {
  expect(Aeroporto.fromJson({ codigo: 'X', nome }).cidade).toBe(cidade);
});

test('a route is read with its two ends and comes out of the store as it went in', () => {
  const lido = CalculoDeTrajeto.fromJson(trajeto);
  expect(lido).toMatchObject({
    idPedido: 900,
    idSegmento: 31,
    origem: { placeId: 'rua-a', coordenadas: { latitude: 0, longitude: -46 } },
    horaDeSaida: { timeZone: 'America/Sao_Paulo', horario: { text: '07:30' } },
  });
  expect(CalculoDeTrajeto.fromMap(lido.toMap()).igualA(lido)).toBe(true);
  // The means of transport doesn't count in comparisons, so a copy without it is still equal.
  expect(lido.igualA(lido.copyWith({ tipoDeTransporte: undefined }))).toBe(true);
  // The error must name the missing field, so that a bad answer can be traced.
  expect(() => CalculoDeTrajeto.fromJson({ ...trajeto, duracao: undefined })).toThrow('duracao');
});

// Only the number 1 marks the way home. Everything else, null included, counts as the way to the
// airport.
test.each([
  [1, false],
  [0, true],
  [2, true],
  [null, true],
])('with "tipoTrajeto" %s, whether the route leads to the airport: %s', (tipoTrajeto, ida) => {
  expect(CalculoDeTrajeto.fromJson({ ...trajeto, tipoTrajeto }).segmentoViagemIda).toBe(ida);
});

test('the weather names its place under either key', () => {
  const numeros = {
    coberturaNuvens: 1,
    umidade: 2,
    intensidadePrecipitacao: 3,
    probabilidadePrecipitacao: 4,
    intensidadeChuva: 5,
    temperatura: 6,
    temperaturaAparente: 7,
    indiceUV: 8,
    codigoTempo: 1000,
    visibilidade: 9,
    velocidadeVento: 10,
  };
  const json = {
    id: 1,
    dataDaConsulta: '2024-05-30T08:00:00.000',
    ...numeros,
    idClimaCoordenadasConsultar: 9,
  };
  // With both keys filled, the one with the underscore wins: 5, not 9.
  expect(
    CondicaoDoTempo.fromJson({ ...json, idClima_CoordenadasConsultar: 5 }).idClimaCoordenadasConsultar,
  ).toBe(5);
  // Null under the first key falls through to the second, which gives 9. Only the second key is
  // written again, so the output equals `json` without the underscored one.
  const condicao = CondicaoDoTempo.fromJson({ ...json, idClima_CoordenadasConsultar: null });
  expect(condicao.toJson()).toEqual(json);
});

// A number without a member, such as 3, leaves the kind missing instead of making the whole tip
// unreadable.
test.each([
  [0, 'Fixa'],
  [2, 'Embarque'],
  [3, undefined],
])('a tip of kind %s is %s', (TipoDaMensagem, tipo) => {
  const dica = DicaDoTrajeto.fromJson({ ID: 1, Mensagem: 'Saia cedo', Idioma: 'pt-BR', TipoDaMensagem });
  expect(dica.TipoDaMensagem).toBe(tipo);
});

test('the store keeps the name of an event, not its place', () => {
  const json = { idEvento: 4, idPai: 2, tipoEvento: 'EventoDeReserva', data: '2024-05-30T08:00:00.000' };
  const evento = Evento.fromJson(json);
  // The JSON's `idEvento` is stored as `id`, and the kind as its name, so reordering the
  // enumeration doesn't change stored events.
  expect(evento.toMap()).toMatchObject({ id: 4, idPai: 2, tipoEvento: 'EventoDeReserva' });
  expect(Evento.fromMap(evento.toMap()).igualA(evento)).toBe(true);
  // Names must match exactly: a small first letter is enough to be refused.
  expect(() => Evento.fromJson({ ...json, tipoEvento: 'eventoDeReserva' })).toThrow('não é um TipoEvento');
});
