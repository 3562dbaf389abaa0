/*
 * Checks how mileage and photographed receipts become expenses, through the HTTP routes and with a
 * look into the server's data where a test needs it. The first test follows one plan from a
 * tracked trip to a receipt, and then closes the open plans to see the refusal. The second
 * compares the amounts that are made up for pictures. Both count on plan 134 being the one that
 * takes new expenses.
 */
import { expect, test } from 'vitest';
import { cotacao } from '../dados/cotacao';
import { planos } from '../dados/planos';
import { backendDeTeste, entrar } from '../testes/cliente';

const PLANOS = '/api/core.1/expense/planos';

test('mileage and single receipts go to the newest open plan that takes them', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const { json: despesa } = await ana.post('/api/core.1/tracking/NovaDespesaPorTracking', {
    idDespesaOffline: 17,
    distanciaEmKm: 12.35,
    coordenadas: [
      { latitude: '-23.5505', longitude: '-46.6333', velocidade: '10.0', precisao: 'null' },
      { latitude: '-23.6001', longitude: '-46.7002', velocidade: '0.0', precisao: '5.0' },
    ],
    dataInicio: '2025-03-05T08:00:00.000',
    dataFim: null,
    enderecoInicial: 'Rua das Acácias, 210',
    enderecoFinal: null,
    tipoDeDespesa: null,
  });
  // The offline id comes back as text and the latitude as a number, the reverse of how they were
  // sent. The total fits 1.5 per km: 12.35 × 1.5 = 18.525, rounded to 18.53.
  expect(despesa).toMatchObject({
    idPlano: 134,
    idOffline: '17',
    unidade: 'km',
    valor: { valorBase: 12.35, total: 18.53 },
    destino: { latitude: -23.6001 },
  });
  // The answer holds a full address, but the client takes paths.
  const mapa = await ana.get(`${new URL(despesa.comprovante.imagem).pathname}?`);
  expect(mapa.headers.get('content-type')).toBe('image/png');

  // Sends the same receipt each time, so a different answer can only come from the changed plans.
  const enviar = async () => {
    const formulario = new FormData();
    formulario.set('arquivo', new File(['…'], 'cafe.jpeg', { type: 'image/jpeg' }));
    const consulta =
      'ehDespesaComComprovante=true&val=2&usarDataDeHoje=false&dataDespesa=2025-03-04T09:00:00.000';
    return ana.post(`/api/core.1/expense/comprovantes/CriarDespesaComComprovante?${consulta}`, formulario);
  };
  const { json: recibo } = await enviar();
  const { despesas } = (await ana.get(`${PLANOS}/134`)).json;
  // New expenses are added at the end. The date is the one from the query, not today's.
  expect(despesas.at(-1)).toMatchObject({ data: '2025-03-04T09:00:00.000', comprovante: { id: recibo.id } });

  // No open plan may be left, or the next receipt would still find a place.
  for (const { id, status } of (await ana.get(PLANOS)).json) {
    if (status === 'Aberto') await ana.post(`${PLANOS}/${id}/status`, { idPlano: id, status: 'Fechado' });
  }
  const recusa = await enviar();
  expect(recusa.status).toBe(412);
  // The app takes any message with this word for a receipt whose date can't be read.
  expect(recusa.json.message).not.toMatch(/data/i);
});

test('the same picture always has the same plausible amount, in the currency of the plan', async () => {
  const servidor = await backendDeTeste();
  const ana = await entrar(servidor, 'ana');
  // Returns the last expense of plan 134, so it is only right while uploads land in that plan.
  const fotografar = async (foto: string, idTipo: number) => {
    const formulario = new FormData();
    formulario.set('arquivo', new File([foto], 'foto.jpeg', { type: 'image/jpeg' }));
    await ana.post(
      `/api/core.1/expense/comprovantes/CriarDespesaComComprovante?idTipo=${idTipo}`,
      formulario,
    );
    const { moeda, nome, valor } = servidor.dados.ler(planos).get(134)?.despesas.at(-1) ?? {};
    return { moeda, nome, total: valor?.total ?? 0 };
  };
  const almoco = await fotografar('almoço', 111);
  expect(almoco).toMatchObject({ moeda: 'BRL', nome: 'Refeição' });
  expect(almoco.total).toBeGreaterThan(20);
  // The same picture and type give the same result, even as a second expense. Below, another
  // picture changes the amount, and another type lifts it above 200.
  expect(await fotografar('almoço', 111)).toEqual(almoco);
  expect((await fotografar('jantar', 111)).total).not.toBe(almoco.total);
  expect((await fotografar('almoço', 113)).total).toBeGreaterThan(200);

  Object.assign(servidor.dados.ler(planos).get(134) ?? {}, { moeda: 'EUR' });
  const emEuros = await fotografar('almoço', 111);
  // The amount must be converted, not just labelled with the new currency. One digit of precision
  // allows a difference below 0.05, which leaves room for rounding.
  expect([emEuros.moeda, emEuros.total]).toEqual([
    'EUR',
    expect.closeTo(almoco.total * cotacao(servidor.dados, 'BRL', 'EUR'), 1),
  ]);
});
