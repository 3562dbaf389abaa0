/*
 * Checks the rules for services linked to a plan and for the trips and bookings inside them: what
 * is sent and what is stored, when a booking awaits confirmation or its expiry is accepted, and
 * which planned item a service belongs to. Most tests spread a fixture and change single keys.
 */
import { expect, test } from 'vitest';
import { ItemDePlanejamento } from './despesas';
import { itemDePlanejamento, servico as json, politicaDaReserva } from './exemplos';
import { PoliticaDaReserva, ReservaDaViagem, ServicoDoPlano, ViagemDoServico } from './servicosDoPlano';

const { viagem } = json;

test('a linked service keeps its trip to itself', () => {
  const servico = ServicoDoPlano.fromJson(json);
  // Sending drops `viagem`, but the store must keep it, or the round trip below would lose the
  // trip.
  const { viagem: _, ...enviado } = json;
  expect(servico.toJson()).toEqual(enviado);
  expect(ServicoDoPlano.fromMap(servico.toMap())).toEqual(servico);
});

test('the kind of a trip is read in any letter case and stored by its place', () => {
  const seguro = ViagemDoServico.fromJson({ ...viagem, tipoServico: 'SEGURO' });
  // The store holds 3 for 'Seguro', so reordering the kinds would change the meaning of records
  // already stored.
  expect([seguro.tipoDeServico, seguro.toMap()['tipoDeServico']]).toEqual(['Seguro', 3]);
  expect(() => ViagemDoServico.fromJson({ ...viagem, tipoServico: 'Taxi' })).toThrow(
    'Taxi não é um tipo de serviço',
  );
});

test('the verdict on a booking takes its trip from the planned item', () => {
  const politica = PoliticaDaReserva.fromJson(politicaDaReserva);
  expect([politica.justificativa, politica.idViagem, politica.valor]).toEqual(['Reunião às 9h', 9001, true]);
  const avulso = ItemDePlanejamento.fromJson({ ...itemDePlanejamento, servico: null });
  // An item without a service has no trip, so the old id must be cleared and not left at 9001.
  expect(politica.comPlanejamento(avulso).idViagem).toBe(undefined);
  const { planejamento, justificativa, ...minima } = politicaDaReserva;
  // A 'NaoInformada' justification counts as none, and without a planned item the path to the
  // trip's id ends in undefined.
  const { idViagem, justificativa: nenhuma } = PoliticaDaReserva.fromJson({
    ...minima,
    justificativa: { descricao: 'NaoInformada', id: -1 },
  });
  expect([idViagem, nenhuma]).toEqual([undefined, undefined]);
});

const sobConsulta = [{ veiculo: { modelo: 'Compacto', sobConsulta: true } }];

// A missing code awaits nothing, while '' and '-1' do, even on a confirmed booking. Confirmation
// only settles a car on request.
test.each([
  [{ codReserva: 'KX7P2M' }, false],
  [{}, false],
  [{ codReserva: '' }, true],
  [{ codReserva: '-1', confirmada: true }, true],
  [{ itens: sobConsulta }, true],
  [{ itens: sobConsulta, confirmada: true }, false],
])('a booking with %j: awaits confirmation is %j', (reserva, aguarda) => {
  const lida = ReservaDaViagem.fromJson({ indice: 0, ...reserva });
  expect(lida.aguardaConfirmacao).toBe(aguarda);
  const pendente = (tipoServico: string) =>
    !ViagemDoServico.fromJson({ id: 1, tipoServico, reservaEscolhida: { indice: 0, ...reserva } })
      .semConfirmacaoPendente;
  // Flights and insurance never wait, whatever the row says; hotels and cars follow the booking.
  expect(['Aereo', 'Seguro', 'Hotel', 'Carro'].map(pendente)).toEqual([false, false, aguarda, aguarda]);
});

// An expired hotel booking is accepted as it is, a flight's only if its deadline was ignored. That
// flag means nothing while the booking is active.
test.each([
  ['Hotel', 'EXPIRADA', false, true],
  ['Aereo', 'expirada', false, false],
  ['Aereo', 'expirada', true, true],
  ['Hotel', 'ativa', true, false],
])(
  '%s, "%s", deadline ignored %j: an accepted expiry is %j',
  (tipoServico, status, prazoIgnorado, aceita) => {
    const reservaEscolhida = { indice: 0, status, prazoIgnorado };
    expect(ViagemDoServico.fromJson({ id: 1, tipoServico, reservaEscolhida }).reservaExpiradaAceita).toBe(
      aceita,
    );
  },
);

test('a booked service belongs to the planned item that names it', () => {
  const item = ItemDePlanejamento.fromJson(itemDePlanejamento);
  const pertence = (mudanca: object) => ServicoDoPlano.fromJson({ ...json, ...mudanca }).pertenceAoItem(item);
  // The last case keeps the matching id but replaces the trip by one without a chosen booking: the
  // id alone isn't enough.
  expect([pertence({}), pertence({ id: 302 }), pertence({ viagem: { id: 1 } })]).toEqual([
    true,
    false,
    false,
  ]);
});
