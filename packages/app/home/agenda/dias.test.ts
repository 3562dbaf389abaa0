/*
 * Checks voosDaNoite at three moments around one night, with two flights at the same times of
 * which one is marked as concluded. The time zone is fixed for the whole run, since the start of a
 * day depends on it.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Evento } from '#/models/assistencia';
import { Pedido, Reserva, SolicitanteDoPedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { voosDaNoite } from './dias';

/** A flight that leaves São Paulo at 22:00 on 9 May and lands in Lisbon at noon. */
function vooNoturno(id: number, marcas: Partial<ServicoAereo> = {}): [Evento, Pedido] {
  const [dataInicio, dataFim] = [DataHora.de(2026, 5, 9, 22), DataHora.de(2026, 5, 10, 12)];
  const voo = new ServicoAereo({
    ...{ id, codOrigem: 'GRU', codDestino: 'LIS', dataInicio, dataFim, classe: '', statusDaReserva: 'ativa' },
    ...marcas,
  });
  const reserva = new Reserva({
    indice: 0,
    codigoSistemaDeReserva: '',
    total: 0,
    cambio: 1,
    status: 'ativa',
    itens: [voo],
  });
  const pedido = new Pedido({
    ...{ id, status: 'Emitido', tipoDeServico: 'Aereo', formaDePagtoCliente: '', passageiros: [] },
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    ...{ reservas: [reserva], reservaEscolhida: reserva, itensSolicitados: [] },
  });
  // The event, the order and the flight share one id, because voosDaNoite looks the service up in
  // the order by the event's id.
  return [new Evento({ id, idPai: id, tipoEvento: 'EventoDeServico', data: dataInicio }), pedido];
}

// The phone still shows the time in São Paulo.
beforeAll(() => void vi.stubEnv('TZ', 'America/Sao_Paulo'));
afterAll(() => void vi.unstubAllEnvs());

// At 23:00 on 9 May the flight is in the air, but 22:00 isn't before the start of that day, so the
// list is empty.
test.each([
  ['the evening before, when it is today’s anyway', DataHora.de(2026, 5, 9, 23), []],
  ['after midnight', DataHora.de(2026, 5, 10, 1), [1]],
  ['once it has landed', DataHora.de(2026, 5, 10, 12, 1), []],
])('a flight through the night is shown under the new day: %s', (_, agora, esperados) => {
  // Flight 2 must be missing even at 01:00, when flight 1 is found.
  const objetos = new Map([vooNoturno(1), vooNoturno(2, { foiConcluido: true })]);
  expect(voosDaNoite([...objetos.keys()], objetos, agora).map(({ id }) => id)).toEqual(esperados);
});
