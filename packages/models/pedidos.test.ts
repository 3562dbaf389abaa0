/*
 * Builds one order for each kind of service from shared pieces and follows it from the back-end's
 * JSON to the model, to the store's map and back. A common segment is merged with the fields that
 * only its kind has, then placed in the requested items, the bookings and the chosen booking.
 * Other tests change one piece at a time to show what is defaulted, dropped or refused, and which
 * fields count in equality. The last one sends a flight through a notification's text.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { CalculoDeTrajeto } from './assistencia';
import { Pedido, type Reserva } from './pedidos';
import {
  lerSegmentoDaNotificacao,
  ServicoAereo,
  ServicoDeCarro,
  ServicoDeHotel,
  ServicoDeSeguro,
  ServicoRodoviario,
  segmentoParaNotificacao,
} from './segmentos';

/**
 * Names no city: the segment that holds the forecast supplies it. The odd key
 * idClima_CoordenadasConsultar is read as idClimaCoordenadasConsultar.
 */
const previsao = {
  id: 1,
  dataDaPrevisao: '2024-05-31T12:00:00.000',
  dataDaConsulta: '2024-05-30T08:00:00.000',
  coberturaNuvens: 40,
  umidade: 71.5,
  intensidadePrecipitacao: 0,
  probabilidadePrecipitacao: 10,
  temperatura: 27.3,
  temperaturaAparente: 29,
  temperaturaMaxima: 31,
  temperaturaMinima: 22,
  indiceUV: 8,
  codigoTempo: 1100,
  visibilidade: 16,
  velocidadeVento: 5.2,
  idClima_CoordenadasConsultar: 5,
};

/**
 * The forecast for the origin has id 2, so a mix-up of the two ends would show.
 */
const segmento = {
  id: 31,
  codOrigem: 'GRU',
  origem: 'São Paulo, SP - Guarulhos',
  codDestino: 'REC',
  destino: 'Recife, PE',
  dataInicio: '2024-05-31T09:10:00.000',
  dataFim: '2024-05-31T12:20:00.000',
  climaPrevisao: previsao,
  climaPrevisaoOrigem: { ...previsao, id: 2 },
  climaObservacao: 'Leve um guarda-chuva',
  previsoesDestino: [previsao],
  previsoesOrigem: [],
};

/** What only one kind of segment has. */
const proprios = {
  Aereo: {
    classe: 'Econômica',
    numeroDoVoo: '4012',
    codCiaVenda: 'QA',
    nomeCiaVenda: 'Quati Aéreas',
    codCiaOperadora: 'IP',
    status: 'HK',
  },
  Hotel: {
    hotel: 'Pousada do Mangue',
    endereco: 'Rua da Aurora, 10',
    acomodacao: 'Duplo',
    prazoDeCancelamento: '2024-05-29T18:00:00.000',
  },
  Carro: {
    veiculo: {
      tipo: 'Econômico',
      modelo: 'Hatch 1.0',
      lojaRetirada: { localizacao: 'Aeroporto', endereco: 'Praça Salgado, s/n', cidade: 'Recife' },
    },
  },
  Seguro: { seguradora: 'Ipê Seguros', plano: 'Nacional', tipo: 'Individual' },
  Rodoviario: { tipoOnibus: 'Leito' },
};

/**
 * Gives no fare currency, although the stored booking is expected to have "BRL".
 */
const reserva = (item: object) => ({
  indice: 1,
  codSisRes: 'SIS9',
  codReserva: 'XK4P2A',
  total: 1240,
  cambio: 1,
  status: 'ativa',
  itens: [item],
  prazo: '2024-05-20T18:00:00.000',
  politicas: [{ status: 'Violada' }],
});

/**
 * The parameter type limits the kind to the keys of proprios, so the order's kind and its
 * segment's fields agree unless a test overrides them.
 */
const pedido = (tipoServico: keyof typeof proprios) => {
  const item = { ...segmento, ...proprios[tipoServico] };
  return {
    id: 900,
    tipoServico,
    formaPagtoCliente: 'FaturadoAgencia',
    status: 'Reservado',
    solicitante: { id: 7, nome: 'Ana Duarte' },
    passageiros: [{ id: 7, nomeCompleto: 'Ana Duarte', primeiroNome: 'Ana', sobrenome: 'Duarte' }],
    reservas: [reserva(item)],
    reservaEscolhida: reserva(item),
    itensSolicitados: [item],
    idPlano: 132,
    consultor: { id: 70, nome: 'Caio Reis' },
    empresa: { id: 41, nome: 'Tamarindo Serviços', perfilAcessoDefault: { id: 1, nome: 'Viajantes' } },
    dataCriacao: '2024-05-10T10:00:00.000',
    statusAutorizacao: 'pendente',
    autorizacoes: [{ idAutorizador: 8, tokenDeAutorizacao: 'abc' }],
  };
};

const aereo = ServicoAereo.fromJson({ ...segmento, ...proprios.Aereo });

test.each([
  ['Aereo', ServicoAereo, { numeroDoVoo: '4012', codCiaAerea: 'QA', nomeCiaAerea: 'Quati Aéreas' }],
  ['Hotel', ServicoDeHotel, { hotel: 'Pousada do Mangue', acomadacao: 'Duplo' }],
  ['Carro', ServicoDeCarro, { veiculo: { modelo: 'Hatch 1.0', lojaRetirada: { cidade: 'Recife' } } }],
  ['Seguro', ServicoDeSeguro, { seguradora: 'Ipê Seguros', plano: 'Nacional', tipo: 'Individual' }],
  ['Rodoviario', ServicoRodoviario, { tipoOnibus: 'Leito' }],
] as const)(
  'an order of kind %s has such segments everywhere, also after the store',
  (tipo, classe, valores) => {
    // Only the order's kind is put in capitals, as in "AEREO". It alone has to select the segment
    // class, since the segments do not name their kind.
    const lido = Pedido.fromJson({ ...pedido(tipo), tipoServico: tipo.toUpperCase() });
    const guardado = Pedido.fromMap(lido.toMap());
    for (const { itensSolicitados, reservas, reservaEscolhida } of [lido, guardado])
      for (const item of [itensSolicitados[0], reservas[0]?.itens[0], reservaEscolhida?.itens[0]]) {
        expect(item).toBeInstanceOf(classe);
        expect(item).toMatchObject({
          ...valores,
          codDestino: 'REC',
          dataInicio: DataHora.de(2024, 5, 31, 9, 10),
        });
        // The fallback is there for the type checker: an absent item has already failed the
        // instance check above.
        const mapa = item?.toMap() ?? {};
        // The cast only settles the type of the call. At run time the class of this row does the
        // reading.
        expect((classe as typeof ServicoAereo).fromMap(mapa).toMap()).toEqual(mapa);
      }
    expect(guardado.igualA(lido)).toBe(true);
    // Equality of orders ignores their bookings, so the line above would not notice a booking
    // damaged by the store. It is compared separately.
    expect(guardado.reservas[0]?.igualA(lido.reservas[0])).toBe(true);
  },
);

test('back-ends write 0 for no plan, and the year 1 for no deadline', () => {
  const json = pedido('Seguro');
  const reservaEscolhida = { ...json.reservaEscolhida, prazo: '0001-01-01T00:00:00' };
  const lido = Pedido.fromJson({ ...json, idPlano: 0, reservaEscolhida });
  expect([lido.idPlano, lido.reservaEscolhida?.prazo]).toEqual([undefined, undefined]);
});

test('an order is stored under its own keys', () => {
  // The chosen booking comes out of the order's map still as a Reserva, with a toMap of its own,
  // so it is set aside and checked below.
  const { reservaEscolhida, ...mapa } = Pedido.fromJson(pedido('Seguro')).toMap();
  // The kind is stored as its place in TipoDeServico, which is 3 for Seguro, and under another key
  // than the back-end's tipoServico. The default profile was sent without permissions and is
  // stored with an empty list.
  expect(mapa).toMatchObject({
    tipoDeServico: 3,
    formaDePagtoCliente: 'FaturadoAgencia',
    solicitante: { idUsuario: 7 },
    consultor: { idUsuario: 70 },
    empresa: { perfilAcessoDefault: { permissoes: [] } },
    autorizacoes: [{ idAutorizador: 8 }],
  });
  // The last three scalar values were not sent: the model fills in the currency and the false, and
  // an absent prazoIgnorado is stored as null.
  expect((reservaEscolhida as Reserva).toMap()).toMatchObject({
    codigoDaReserva: 'XK4P2A',
    codigoSistemaDeReserva: 'SIS9',
    moedaTarifa: 'BRL',
    politicas: [{ status: 'Violada' }],
    prazoIgnorado: null,
    autorizacaoPendenteReenviada: false,
  });
});

test.each([
  ['trem', 'trem não é um tipo de serviço'],
  [undefined, 'null não é um tipo de serviço'],
])('an order of kind %s is refused', (tipoServico, mensagem) => {
  // An absent kind is reported as "null", not "undefined".
  expect(() => Pedido.fromJson({ ...pedido('Aereo'), tipoServico })).toThrow(mensagem);
});

test('a failure deep inside an order says where it is', () => {
  // Only the list of bookings gets the faulty segment. The requested items and the chosen booking
  // stay valid, so the path in the message can come from one place only.
  const json = { ...pedido('Aereo'), reservas: [reserva({ ...segmento, classe: 5 })] };
  expect(() => Pedido.fromJson(json)).toThrow('reservas.0.itens.0.classe: esperava um texto');
});

test('forecasts belong to the city at their end; other kinds than flights keep no lists of them', () => {
  expect(aereo.climaPrevisao?.cidade).toBe('Recife, PE');
  expect(aereo.climaPrevisaoOrigem).toMatchObject({ id: 2, cidade: 'São Paulo, SP - Guarulhos' });
  expect(aereo.previsoesDestino).toMatchObject([{ cidade: 'Recife, PE', idClimaCoordenadasConsultar: 5 }]);
  // Covers both ways of lacking a place, an explicit null and an absent value. The forecast is
  // still read and gets an empty city.
  const semLugares = { ...segmento, ...proprios.Aereo, origem: null, destino: undefined };
  expect(ServicoAereo.fromJson(semLugares)).toMatchObject({ origem: '', climaPrevisao: { cidade: '' } });
  // An empty forecast record counts as no forecast and does not fail.
  expect(ServicoAereo.fromJson({ ...semLugares, climaPrevisao: {} }).climaPrevisao).toBeUndefined();
  // The JSON does hold a list of forecasts for the destination, so undefined here means that the
  // hotel leaves it out.
  expect(ServicoDeHotel.fromJson(segmento).previsoesDestino).toBeUndefined();
  expect(ServicoDeHotel.fromJson(segmento).climaObservacao).toBe('Leve um guarda-chuva');
  expect(ServicoRodoviario.fromJson(segmento).climaObservacao).toBeUndefined();
});

test('a hotel that writes a sentence for its deadline has none', () => {
  // Text that is no date is tolerated for this field, whereas a number for a flight's classe makes
  // the reading fail.
  const json = { ...segmento, prazoDeCancelamento: 'Consulte o hotel' };
  expect(ServicoDeHotel.fromJson(json).prazoDeCancelamento).toBeUndefined();
});

test('equality leaves out what changes beside the order itself', () => {
  const lido = Pedido.fromJson(pedido('Aereo'));
  // Even the loss of all bookings leaves the order equal, while a new status does not.
  expect(lido.igualA(lido.copyWith({ reservas: [] }))).toBe(true);
  expect(lido.igualA(lido.copyWith({ status: 'Emitido' }))).toBe(false);
  // Check-in, completion and the origin's name do not count for a segment, but the status of its
  // booking does.
  expect(aereo.igualA(aereo.copyWith({ fezCheckIn: true, foiConcluido: true, origem: '' }))).toBe(true);
  expect(aereo.igualA(aereo.copyWith({ statusDaReserva: 'ativa' }))).toBe(false);
  const [passageira] = lido.passageiros;
  expect(passageira?.igualA(passageira.copyWith({ primeiroNome: '' }))).toBe(true);
});

test('a flight travels in a notification', () => {
  // One measure serves as distance and as both durations, because the test looks only at the
  // order's id in the route calculation.
  const medida = { text: '40 min', value: 2400 };
  const lugar = {
    enderecoCompleto: 'Rua A, 1',
    coordenadas: { latitude: -23, longitude: -46.5 },
    place_id: 'a',
  };
  const horario = { horario: { text: '07:30', value: 27000 } };
  // The booking's status and the route calculation are added by copyWith after the reading, not
  // through the segment's JSON.
  const voo = ServicoAereo.fromJson({
    ...segmento,
    ...proprios.Aereo,
    aeroporto: { codigo: 'GRU', latitude: -23.43, longitude: -46.47 },
    fezCheckIn: true,
  }).copyWith({
    statusDaReserva: 'ativa',
    calculoDeTrajeto: CalculoDeTrajeto.fromJson({
      IDPedido: 900,
      IDSegmento: 31,
      distancia: medida,
      duracao: medida,
      duracaoComTrafego: medida,
      origem: lugar,
      destino: lugar,
      horaDeChegada: horario,
      horaDeSaida: horario,
    }),
  });
  const texto = segmentoParaNotificacao(voo);
  // Nested records travel as JSON text inside the JSON: the airport, each forecast and the route
  // calculation are strings. That is why they are matched by a fragment and not as objects.
  expect(JSON.parse(texto)).toMatchObject({
    codCiaAerea: 'QA',
    codigoReservaCiaOperado: 'IP',
    aeroporto: expect.stringContaining('"codigo":"GRU"'),
    previsoesDestino: [expect.stringContaining('"temperatura":27.3')],
    calculoDeTrajeto: expect.stringContaining('"idPedido":900'),
  });
  const lido = lerSegmentoDaNotificacao(texto);
  // The booking's status does not survive the journey. It counts in equality, so it must be
  // cleared on the expected flight or the comparison would fail.
  expect(lido.igualA(voo.copyWith({ calculoDeTrajeto: undefined, statusDaReserva: undefined }))).toBe(true);
  // Equality ignores the check-in, so the line above could not show that it was kept.
  expect(lido.fezCheckIn).toBe(true);
});
