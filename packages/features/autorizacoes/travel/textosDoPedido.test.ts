/*
 * Checks the texts made from a travel order and, above all, which changes people get to read
 * before they approve again. Small builders create an order, a trip and a service of each kind,
 * and copyWith then alters a few properties. Both versions pass through linhasDoPedido and then
 * diferencas. The expected values are Portuguese texts, so they depend on the translations as
 * well.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { diferencas } from '#/features/autorizacoes/andamento/diferencas';
import { Passageiro, Pedido, Reserva, SolicitanteDoPedido, StatusDePolitica } from '#/models/pedidos';
import {
  ServicoAereo,
  ServicoDeCarro,
  ServicoDeHotel,
  ServicoDeSeguro,
  type ServicoDoPedido,
  ServicoRodoviario,
  Veiculo,
} from '#/models/segmentos';
import { formaDePagamento, linhasDoPedido, textoPassageiros, valorDoPedido } from './textosDoPedido';

/**
 * The index serves as the passenger's id. No booking is chosen here; comReserva adds one where a
 * test needs it.
 */
const pedido = (nomes: readonly string[], formaDePagtoCliente = 'CartaoCorporativo') =>
  new Pedido({
    id: 1,
    tipoDeServico: 'Aereo',
    formaDePagtoCliente,
    status: 'Pendente',
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    passageiros: nomes.map(
      (nome, id) => new Passageiro({ id, nomeCompleto: nome, primeiroNome: nome, sobrenome: '' }),
    ),
    reservas: [],
    itensSolicitados: [],
  });

// The cases cover every branch: none, one, two and more. Of five names, two are written out and 5
// - 2 = 3 are counted.
test.each([
  [[], '0 passageiros'],
  [['Ana'], 'Ana'],
  [['Ana', 'Bruno'], 'Ana e Bruno'],
  [['Ana', 'Bruno', 'Carla', 'Davi', 'Eva'], 'Ana, Bruno e mais 3'],
])('%o travel: %s', (nomes, texto) => expect(textoPassageiros(pedido(nomes))).toBe(texto));

// 'FaturadoAgencia' shares icon and text with 'Faturado'. 'Milhas' isn't in the map, so its own
// name goes into the icon while the text stays empty.
test.each([
  ['CartaoCorporativo', 'Travel_CartãoCorporativo', 'Cartão corporativo'],
  ['FaturadoAgencia', 'Travel_Faturado', 'Faturado'],
  ['Milhas', 'Travel_Milhas', ''],
])('paid by %s', (forma, icone, texto) =>
  expect(formaDePagamento(pedido([], forma))).toEqual({ icone, texto }),
);

test('an order without a booking has no price', () => expect(valorDoPedido(pedido([]))).toBe(''));

/**
 * Only the day varies, so a changed start is visible in the day alone.
 */
const dia = (numero: number) => DataHora.de(2027, 3, numero, 8, 30);
const viagem = { id: 1, codOrigem: 'GRU', codDestino: 'REC', dataInicio: dia(1), dataFim: dia(2) };
const voo = (numeroDoVoo: string, codDestino: string) =>
  new ServicoAereo({ ...viagem, codDestino, nomeCiaAerea: 'GOL', numeroDoVoo, classe: 'Econômica' });
/**
 * The three flights have the same id and dates and differ only in number and destination. They can
 * therefore be told apart only by what people read.
 */
const [ida, escala, volta] = [voo('1', 'BSB'), voo('2', 'REC'), voo('3', 'SSA')];
const hotel = new ServicoDeHotel({ ...viagem, hotel: 'Hotel Ipê', acomadacao: 'Solteiro' });
const carro = new ServicoDeCarro({ ...viagem, veiculo: new Veiculo({ modelo: 'Hatch' }) });
const seguro = new ServicoDeSeguro({ ...viagem, seguradora: 'Pitanga', plano: 'Básico', tipo: 'Viagem' });
const onibus = new ServicoRodoviario({ ...viagem, tipoOnibus: 'Leito' });

/**
 * The booking system's code enters the lines for rented cars only. It is the same before and
 * after, so the expected result for the car doesn't contain it.
 */
const comReserva = (itens: readonly ServicoDoPedido[]) =>
  pedido(['Ana']).copyWith({
    reservaEscolhida: new Reserva({
      ...{ indice: 0, codigoSistemaDeReserva: 'Rodamel', total: 1, cambio: 1, status: 'ativa' },
      itens,
    }),
  });

// Each row holds a name, the items before, the items now and the expected lines. Swapping two
// flights gives nothing, so order doesn't count, but number does: the second ida has no partner
// and is reported. For escala, the new day and class are listed after the route, while the
// unchanged end and flight number are left out.
test.each<[string, readonly ServicoDoPedido[], readonly ServicoDoPedido[], string[]]>([
  ['nothing', [ida, volta], [volta, ida], []],
  [
    'one of three flights',
    [ida, escala, volta],
    [ida, escala.copyWith({ dataInicio: dia(3), classe: 'Executiva' }), volta],
    ['GRU - REC · 03/03/2027 - 08:30 · Executiva'],
  ],
  ['a further flight', [ida], [ida, ida], ['GRU - BSB · 01/03/2027 - 08:30']],
  ['the hotel', [hotel], [hotel.copyWith({ hotel: 'Pousada Sabiá' })], ['Pousada Sabiá']],
  ['the room', [hotel], [hotel.copyWith({ acomadacao: 'Duplo' })], ['Hotel Ipê · Duplo']],
  ['the car', [carro], [carro.copyWith({ veiculo: new Veiculo({ modelo: 'Sedã' }) })], ['GRU - REC · Sedã']],
  ['the insurer', [seguro], [seguro.copyWith({ seguradora: 'Umbu' })], ['GRU - REC · Umbu']],
  ['the coach', [onibus], [onibus.copyWith({ tipoOnibus: 'Comum' })], ['GRU - REC · Comum']],
])('people read only what has changed: %s', (_, antes, agora, linhas) => {
  // The fallbacks to an empty list are for the type checker, as map gives a list of unknown
  // length. The current lines are the first argument and the seen ones the second.
  const [vistas, atuais] = [antes, agora].map((itens) => linhasDoPedido(comReserva(itens)));
  expect(diferencas(atuais ?? [], vistas ?? [])).toEqual(linhas);
});

test('people read that an order violates a policy by now', () => {
  const visto = comReserva([ida]);
  const reservaEscolhida = visto.reservaEscolhida?.copyWith({
    politicas: [new StatusDePolitica({ status: 'Violada' })],
  });
  const [antes, agora] = [visto, visto.copyWith({ reservaEscolhida })].map(linhasDoPedido);
  expect(diferencas(agora ?? [], antes ?? [])).toEqual(['Política não cumprida']);
  // Seen the other way round, the policy line turns from a text into an empty one, and an empty
  // part isn't reported.
  expect(diferencas(antes ?? [], agora ?? [])).toEqual([]);
});
