/*
 * Checks the travel help through its HTTP routes, signed in as a user of a test back-end. Answers
 * are parsed with the app's own models, so a key that the two sides name differently shows up
 * here. Each test makes its own back-end.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { CalculoDeTrajeto, DicaDoTrajeto, PrevisaoDoTempo } from '#/models/assistencia';
import { backendDeTeste, entrar } from '../testes/cliente';

test('the way leads to the airport before a flight, and home after one', async () => {
  // The clock is fixed at 8:00 on 5 March 2025.
  const ana = await entrar(await backendDeTeste({ agora: DataHora.de(2025, 3, 5, 8) }), 'ana');
  const trajeto = async (idPedido: number, idSegmento: number) => {
    const caminho = `/api/core.1/CalculoTrajetoResidenciaParaEmbarque/${idPedido}?idsegmento=${idSegmento}`;
    const { status, json } = await ana.get(`${caminho}&antecedencia=90`);
    // Gives the bare status when the request fails, so that one helper serves both the trips and
    // the 404 below.
    return status === 200 ? CalculoDeTrajeto.fromJson(json) : status;
  };
  // The arrival doesn't depend on the driving time, which is subtracted for the departure and then
  // added again.
  expect(await trajeto(501, 5010)).toMatchObject({
    segmentoViagemIda: true,
    origem: { placeId: 'lugar-acacias' },
    destino: { placeId: 'aeroporto-gru' },
    // 90 minutes before the flight, which leaves at 18:00.
    horaDeChegada: { horario: { text: '16:30' } },
  });
  expect(await trajeto(502, 5020)).toMatchObject({
    segmentoViagemIda: false,
    destino: { placeId: 'lugar-acacias' },
  });
  expect(await trajeto(501, 5011)).toBe(404);
});

test('forecasts come hour by hour, and a city without any is not a failure', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const pedir = (caminho: string) =>
    ana.get(`/api/core.1/${caminho}&dataParaConsulta=2025-03-05T08:20:00.000`);
  const previsoes = (await pedir('expense/climas/PrevisaoProximosDias?cidade=S%C3%A3o%20Paulo&qtdDias=5'))
    .json;
  // Five days of 24 hours.
  expect(previsoes).toHaveLength(120);
  // The request is for 08:20 and the second entry is for 9:00, so the list begins with the hour
  // that is already running.
  expect(PrevisaoDoTempo.fromJson(previsoes[1]).dataDaPrevisao).toEqual(DataHora.de(2025, 3, 5, 9));

  for (const caminho of ['PrevisaoProximosDias?cidade=Natal&qtdDias=5', 'DicasTempo?cidadeDestino=Natal']) {
    const { status, json } = await pedir(`expense/climas/${caminho}`);
    expect([status, json.message]).toEqual([400, expect.stringContaining('nenhuma previsão')]);
  }
  expect((await pedir('expense/climas/DicasTempo?cidadeDestino=Curitiba&idioma=en_GB')).json).toContain(
    'Take a coat: nights are cold.',
  );
  const [dica] = (await pedir('DicasDoTrajetoSegmento/5010?idioma=es_ES')).json;
  // `Idioma` repeats the full code of the request, although its first two letters choose the text.
  // The first tip has type 0, which the model reads as `Fixa`.
  expect(DicaDoTrajeto.fromJson(dica)).toMatchObject({ Idioma: 'es_ES', TipoDaMensagem: 'Fixa' });
});
