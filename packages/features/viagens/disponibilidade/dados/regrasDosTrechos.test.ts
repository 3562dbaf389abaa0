/*
 * Checks which stored results answer a new search, and how trips are split by direction, sorted
 * and freed of duplicates for display. Short texts become objects in the shape that the XML parser
 * gives, with texts under "$" and attributes under "@". They pass through
 * `DisponibilidadeDeTrecho.fromJson`, so the model's reading is tested together with the rules.
 * The round trip used here goes out on 10 May 2030 and back on 14 May.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import {
  AeroportoDisponibilidade,
  type BuscaDeVoos,
  DisponibilidadeDeTrecho,
} from '#/models/disponibilidade';
import { duracaoTotal, paradas, trechoCorrespondeAConsulta, voosParaExibir } from './regrasDosTrechos';

const aeroporto = (codAeroporto: string) =>
  new AeroportoDisponibilidade({ codAeroporto, nome: '', codCidade: '', codPais: 'BR' });

/** Makes a flight of a text: "GRU-REC 10T08:00 60" leaves on 10 May at 8 and takes an hour. */
const voo = (texto: string) => {
  const [rota = '', saida = '', duracao = ''] = texto.split(' ');
  const [de, para] = rota.split('-');
  const dataSaida = DataHora.ler(`2030-05-${saida}`);
  const dataChegada = dataSaida?.mais({ minutos: Number(duracao) });
  // Numbers and booleans are texts here, as the parser leaves them. `Cia` and `NumeroVoo` are the
  // same for all flights, so only departure times and fares can tell the `chave` of two offers
  // apart.
  const noXml = {
    ...{ SistemaReserva: 'G3', DataSaida: dataSaida?.toJSON(), DataChegada: dataChegada?.toJSON() },
    ...{ Duracao: duracao, Conexao: 'false', Escalas: '0', Cia: 'GOL', NumeroVoo: '1', Cabine: 'Y' },
  };
  return {
    ...Object.fromEntries(Object.entries(noXml).map(([nome, valor]) => [nome, { $: valor }])),
    Origem: { '@Codigo': de, $: '' },
    Destino: { '@Codigo': para, $: '' },
  };
};

type Viagem = readonly [tarifas: readonly number[], ...voos: readonly string[]];

/**
 * `MenorTarifa` is the lowest fare of the trips passed in one call, and `recomendada` depends on
 * it. Trips that compete for the recommendation must therefore share a call.
 */
const trecho = (idaEVolta: boolean, ...viagens: readonly Viagem[]) =>
  DisponibilidadeDeTrecho.fromJson({
    '@RoundTrip': String(idaEVolta),
    MenorTarifa: { $: String(Math.min(...viagens.flatMap(([tarifas]) => tarifas))) },
    MaiorTarifa: { $: '9999' },
    Viagens: {
      Viagem: viagens.map(([tarifas, ...voos]) => ({
        Tarifas: {
          Tarifa: tarifas.map((valor) => ({
            ...{ '@DescricaoTarifa': 'Light', '@Moeda': 'BRL', '@Classe': 'Y', '@Bagagem': '0' },
            $: String(valor),
          })),
        },
        Voos: { Voo: voos.map(voo) },
      })),
    },
  });

const soIda = {
  origem: aeroporto('GRU'),
  destino: aeroporto('REC'),
  dataIda: DataHora.de(2030, 5, 10),
};
const idaEVolta = { ...soIda, dataVolta: DataHora.de(2030, 5, 14) };

// The booleans are the expected answers for one way and for a round trip. In the fourth row the
// day fits `dataIda`, but REC-GRU counts only on `dataVolta`; the fifth row is the reverse case.
test.each([
  ['there on the day of the departure', 'GRU-REC 10T08:00 60', true, true],
  ['there on another day', 'GRU-REC 11T08:00 60', false, false],
  ['back on the day of the return', 'REC-GRU 14T08:00 60', false, true],
  ['back on the day of the departure', 'REC-GRU 10T08:00 60', false, false],
  ['there on the day of the return', 'GRU-REC 14T08:00 60', false, false],
  ['to another city', 'GRU-CNF 10T08:00 60', false, false],
])('whether a stored flight answers a search: %s', (_, texto, respondeIda, respondeIdaEVolta) => {
  const viagem: Viagem = [[100], texto];
  expect(trechoCorrespondeAConsulta(trecho(false, viagem), soIda)).toBe(respondeIda);
  expect(trechoCorrespondeAConsulta(trecho(true, viagem), idaEVolta)).toBe(respondeIdaEVolta);
  // An offer for a round trip can't be booked for one way.
  expect(trechoCorrespondeAConsulta(trecho(true, viagem), soIda)).toBe(false);
});

test('a trip with both ways is shown as a way there and a way back', () => {
  const trechos = [
    trecho(true, [[900], 'GRU-CNF 10T07:00 60', 'CNF-REC 10T10:30 150', 'REC-GRU 14T06:00 180']),
  ];
  // The second flight lands at REC, so the trip is cut after two flights. Both halves keep the
  // fare of 900.
  const ofertas = (['ida', 'volta'] as const).map((sentido) => voosParaExibir(trechos, idaEVolta, sentido));
  // The way there takes 60 minutes, a wait of 150 (08:00 to 10:30) and another 150, which makes
  // 360. Two flights without `escalas` count as one stop.
  expect(ofertas.map(([oferta]) => [duracaoTotal(oferta?.voos ?? []), paradas(oferta?.voos ?? [])])).toEqual([
    [360, 1],
    [180, 0],
  ]);
  const responde = (busca: BuscaDeVoos) => trechos.every((cada) => trechoCorrespondeAConsulta(cada, busca));
  expect(responde(idaEVolta)).toBe(true);
  // Its way back would stand under another day.
  expect(responde({ ...idaEVolta, dataVolta: DataHora.de(2030, 5, 16) })).toBe(false);
});

// In the first two rows no flight lands at REC, so the day alone marks the way back. In the third,
// the trip starts on the day of the return and must stay whole, although its first flight lands at
// REC. In the fourth, the second flight leaves on the 14th but still belongs to the way there,
// because the cut after REC (2) wins over the cut by day (1).
test.each<[string, ...viagens: (readonly string[])[]]>([
  ['for a fare of its own', ['GRU-JPA 10T08:00 180'], ['JPA-CGH 14T08:00 180']],
  ['for a single fare', ['GRU-JPA 10T08:00 180', 'JPA-CGH 14T08:00 180']],
  ['over the destination', ['GRU-JPA 10T08:00 180'], ['JPA-REC 14T08:00 40', 'REC-CGH 14T10:00 180']],
  ['after a night flight', ['GRU-CNF 13T22:00 60', 'CNF-REC 14T06:00 150'], ['JPA-CGH 14T20:00 180']],
])('a way back between other airports of the same cities is known by its day: %s', (_, ...viagens) => {
  const trechos = [trecho(true, ...viagens.map((voos): Viagem => [[100], ...voos]))];
  const rotas = (['ida', 'volta'] as const).map((sentido) =>
    voosParaExibir(trechos, idaEVolta, sentido).map(
      ({ primeiro, ultimo }) => `${primeiro.codOrigem}-${ultimo.codDestino}`,
    ),
  );
  // The way there ends at JPA in the first three rows and at REC in the last. The inner arrays
  // also prove that no half appears twice or under the wrong direction.
  expect(rotas).toEqual([[expect.stringMatching(/^GRU-(JPA|REC)$/)], ['JPA-CGH']]);
});

test('offers are sorted by price, then with the later ones first; each is shown once, and only those of one direction', () => {
  const trechos = [
    trecho(
      true,
      [[400, 350], 'GRU-REC 10T06:00 180'],
      [[350], 'GRU-REC 10T09:00 180'],
      [[300], 'GRU-CNF 10T07:00 60', 'CNF-REC 10T10:30 150'],
      [[300], 'GRU-CNF 10T07:00 60', 'CNF-REC 10T10:30 150'],
    ),
    trecho(true, [[200], 'REC-GRU 14T06:00 180'], [[250], 'JPA-GRU 14T06:00 180']),
  ];
  const ida = voosParaExibir(trechos, idaEVolta, 'ida');
  // The trip at 6 costs the lower of 400 and 350, so it ties with the one at 9 and comes after it.
  // The two equal trips at 7 have the same `chave` and leave one offer.
  expect(ida.map(({ primeiro, menorTarifa }) => [primeiro.dataSaida.hora, menorTarifa.valor])).toEqual([
    [7, 300],
    [9, 350],
    [6, 350],
  ]);
  expect(ida.map(({ recomendada }) => recomendada)).toEqual([true, false, false]);
  // Both ways back leave at the same time, so their different fares keep them apart: `chave` holds
  // no airports.
  const volta = voosParaExibir(trechos, idaEVolta, 'volta');
  expect(volta.map(({ primeiro }) => primeiro.codOrigem)).toEqual(['REC', 'JPA']);
  // Round-trip results are dropped before any splitting when the search has no `dataVolta`.
  expect(voosParaExibir(trechos, soIda, 'ida')).toEqual([]);

  const comConexao = ida[0]?.voos ?? [];
  expect([duracaoTotal(comConexao), paradas(comConexao)]).toEqual([360, 1]);
});
