import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { lerOPossivel } from '#/base/modelo';
import {
  AeroportoDisponibilidade,
  DadosDisponibilidadeReservar,
  DisponibilidadeDeTrecho,
  descricaoDoAeroporto,
} from './disponibilidade';

const tarifa = (valor: string) => ({
  '@DescricaoTarifa': 'Leve',
  '@Moeda': 'BRL',
  '@Classe': 'Y',
  '@Bagagem': '2',
  $: valor,
});

const voo = {
  SistemaReserva: { $: 'SIS' },
  Origem: { '@Codigo': 'GRU', $: 'Guarulhos' },
  DataSaida: { $: '2024-05-31T09:10:00' },
  Destino: { '@Codigo': 'REC' },
  DataChegada: { $: '2024-05-31T12:20:00' },
  Duracao: { $: '190' },
  Conexao: { $: 'False' },
  Escalas: { $: '0' },
  Cia: { $: 'QA' },
  NumeroVoo: { $: '4012' },
  Cabine: { $: 'Economica' },
};

/**
 * `Viagem` is a single object here, which the reader wraps into a list of one. "TRUE" checks that
 * case is ignored.
 */
const trecho = {
  '@RoundTrip': 'TRUE',
  MenorTarifa: { $: '410.5' },
  MaiorTarifa: { $: '1234.56' },
  Viagens: {
    Viagem: { Tarifas: { Tarifa: [tarifa('410.5'), tarifa('1234.56')] }, Voos: { Voo: [voo, voo] } },
  },
};

test("a leg of the engine's reply is read down to its fares and comes out of the store as it was", () => {
  const lido = DisponibilidadeDeTrecho.fromJson(trecho);
  expect(lido).toMatchObject({ roundTrip: true, menorTarifa: 410.5, maiorTarifa: 1234.56 });
  // The date comes from the clock, not from the reply. Cutting it to the start of the day lets two
  // readings on the same day agree.
  expect(lido.dataDaConsulta).toEqual(DataHora.agora().inicioDoDia);
  expect(lido.viagens).toHaveLength(1);
  const [viagem] = lido.viagens;
  expect(viagem?.tarifas).toMatchObject([{ valor: 410.5 }, { bagagem: 2, valor: 1234.56, classe: 'Y' }]);
  expect(viagem?.voos).toHaveLength(2);
  // `trechoMenorTarifa` and `tarifas` are not in the flight's own JSON. The 410.5 is the leg's
  // `MenorTarifa`, passed down two levels.
  expect(viagem?.voos[1]).toMatchObject({
    codOrigem: 'GRU',
    origem: 'Guarulhos',
    codDestino: 'REC',
    dataSaida: DataHora.de(2024, 5, 31, 9, 10),
    duracao: 190,
    conexao: false,
    escalas: 0,
    numeroVoo: 4012,
    trechoMenorTarifa: 410.5,
    tarifas: viagem?.tarifas,
  });
  expect(DisponibilidadeDeTrecho.fromMap(lido.toMap()).igualA(lido)).toBe(true);
  expect(viagem && DisponibilidadeDeTrecho.fromMap(lido.toMap()).viagens[0]?.igualA(viagem)).toBe(true);
});

test('an offer with a flight that can’t be read is left out as a whole', () => {
  // The first trip has a good flight and one with an empty duration, the second a single good
  // flight. Flights are `indivisivel`, so the bad one takes its whole trip with it, but trips are
  // not, so the second remains: lengths [1], one omission.
  const viagens = [{ Voos: { Voo: [voo, { ...voo, Duracao: { $: '' } }] } }, { Voos: { Voo: voo } }];
  const Viagem = viagens.map((viagem) => ({ Tarifas: { Tarifa: tarifa('410.5') }, ...viagem }));
  const omitir = vi.fn();
  const lido = lerOPossivel(
    () => DisponibilidadeDeTrecho.fromJson({ ...trecho, Viagens: { Viagem } }),
    omitir,
  );
  expect(lido.viagens.map(({ voos }) => voos.length)).toEqual([1]);
  expect(omitir).toHaveBeenCalledOnce();
});

test('a place without a name has an empty one', () => {
  expect(DisponibilidadeDeTrecho.fromJson(trecho).viagens[0]?.voos[0]?.destino).toBe('');
});

// Neither a missing path nor a text where an element should be is an error; both give an empty
// list.
test.each([undefined, '', {}, { Viagem: 'nenhuma' }])('with %j for its trips a leg has none', (Viagens) => {
  expect(DisponibilidadeDeTrecho.fromJson({ ...trecho, Viagens }).viagens).toEqual([]);
});

// Unlike the trips, the flag and both fares are required, so a wrong or missing value fails the
// whole leg.
test.each([
  [{ '@RoundTrip': 'sim' }, 'A string não é válida. Recebido: sim'],
  [{ MenorTarifa: { $: 'grátis' } }, 'menorTarifa: esperava um número'],
  [{ MaiorTarifa: undefined }, 'maiorTarifa'],
])('%j is refused', (mudanca, mensagem) => {
  expect(() => DisponibilidadeDeTrecho.fromJson({ ...trecho, ...mudanca })).toThrow(mensagem);
});

test('an airport describes itself, with its state where there is one', () => {
  const json = { nome: 'Guarulhos', codAeroporto: 'GRU', codCidade: 'SAO', codPais: 'BR' };
  // A null state is read as undefined, which drops the state together with its comma.
  const descricoes = [null, 'SP'].map((estado) =>
    descricaoDoAeroporto(AeroportoDisponibilidade.fromJson({ ...json, estado })),
  );
  expect(descricoes).toEqual(['GRU: Guarulhos, SAO (BR)', 'GRU: Guarulhos, SAO, SP (BR)']);
});

test("the engine's data: nothing is an empty list, and no log shows a password", () => {
  expect(DadosDisponibilidadeReservar.fromJson({})).toMatchObject({
    serviceUsers: [],
    formasDePagamento: [],
  });
  const dados = DadosDisponibilidadeReservar.fromJson({
    serviceUsers: [{ id: 1, userName: 'quelvar', password: 'segredo', reference: 2 }],
  });
  expect(dados.serviceUsers[0]?.password).toBe('segredo');
  // The password stays readable as a field, since requests need it, but must not appear when the
  // record is turned into text.
  expect(String(dados)).not.toContain('segredo');
});
