/*
 * Checks where people are led before, during and after a flight, and what they are led by: the
 * airport's address or just its name. The current time is passed in as a value, so no test depends
 * on the real clock. The time zone does count, as flight times are readings of a local clock, and
 * is therefore stubbed.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { trajetoDeCasa } from '#/features/viagens/testes/trajetoDeCasa';
import { Aeroporto } from '#/models/assistencia';
import { ServicoAereo } from '#/models/segmentos';
import { irAoServico, irPeloTrajeto } from './irAoServico';

vi.stubEnv('TZ', 'America/Sao_Paulo');
const agora = DataHora.de(2027, 3, 5, 8);
const amanha = agora.mais({ dias: 1 });
const voo = new ServicoAereo({
  ...{ id: 1, codOrigem: 'GRU', origem: 'São Paulo, SP', dataInicio: amanha, classe: 'Y' },
  aeroporto: new Aeroporto({ enderecoCompleto: 'Aeroporto Guarulhos', latitude: -23.4, longitude: -46.5 }),
});

test('until their flight leaves, people are led to the airport, even if only its name is known', () => {
  expect(irAoServico(voo, agora)).toEqual({
    titulo: 'Ir ao aeroporto',
    destino: { endereco: 'Aeroporto Guarulhos', ponto: { latitude: -23.4, longitude: -46.5 } },
  });
  expect(irAoServico(voo.copyWith({ aeroporto: undefined }), agora)?.destino).toEqual({
    endereco: 'Aeroporto GRU, São Paulo, SP',
    ponto: undefined,
  });
  // Left five minutes ago and lands in an hour: departure alone ends the offer, not the landing.
  const noAr = voo.copyWith({ dataInicio: agora.mais({ minutos: -5 }), dataFim: agora.mais({ horas: 1 }) });
  expect(irAoServico(noAr, agora)).toBeUndefined();
});

test.each([
  ['Asia/Tokyo', 16, 'Ir ao aeroporto'],
  ['America/Los_Angeles', 12, undefined],
])(
  'people who land earlier on the clock than they leave are led to the airport only before: in %s',
  (zona, hora, titulo) => {
    vi.stubEnv('TZ', zona);
    // Leaves at 17:00 and lands at 10:00 on the same date. At 12:00 in Los Angeles the flight is
    // over, although 12:00 is before 17:00 on the clock.
    const paraOeste = voo.copyWith({
      ...{ codOrigem: 'NRT', dataInicio: DataHora.de(2027, 3, 5, 17) },
      ...{ codDestino: 'LAX', dataFim: DataHora.de(2027, 3, 5, 10) },
    });
    expect(irAoServico(paraOeste, DataHora.de(2027, 3, 5, hora))?.titulo).toBe(titulo);
    vi.stubEnv('TZ', 'America/Sao_Paulo');
  },
);

test('the way back leads home, even though the flight is over', () => {
  const volta = trajetoDeCasa('07:30').copyWith({ segmentoViagemIda: false });
  // One day and two hours before `amanha` is 06:00 today, two hours before `agora`.
  const pousado = voo.copyWith({ dataInicio: amanha.mais({ dias: -1, horas: -2 }), calculoDeTrajeto: volta });
  expect(irPeloTrajeto(pousado, agora)).toMatchObject({
    titulo: 'Ir para casa',
    destino: { endereco: 'Rua das Acácias, 210', ponto: { latitude: -23.5 } },
  });
});
