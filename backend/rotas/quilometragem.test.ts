import { expect, test } from 'vitest';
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
  expect(despesa).toMatchObject({
    idPlano: 134,
    idOffline: '17',
    unidade: 'km',
    valor: { valorBase: 12.35, total: 18.53 },
    destino: { latitude: -23.6001 },
  });
  const mapa = await ana.get(`${new URL(despesa.comprovante.imagem).pathname}?`);
  expect(mapa.headers.get('content-type')).toBe('image/png');

  const enviar = async () => {
    const formulario = new FormData();
    formulario.set('arquivo', new File(['…'], 'cafe.jpeg', { type: 'image/jpeg' }));
    const consulta =
      'ehDespesaComComprovante=true&val=2&usarDataDeHoje=false&dataDespesa=2025-03-04T09:00:00.000';
    return ana.post(`/api/core.1/expense/comprovantes/CriarDespesaComComprovante?${consulta}`, formulario);
  };
  const { json: recibo } = await enviar();
  const { despesas } = (await ana.get(`${PLANOS}/134`)).json;
  expect(despesas.at(-1)).toMatchObject({ data: '2025-03-04T09:00:00.000', comprovante: { id: recibo.id } });

  for (const { id, status } of (await ana.get(PLANOS)).json) {
    if (status === 'Aberto') await ana.post(`${PLANOS}/${id}/status`, { idPlano: id, status: 'Fechado' });
  }
  const recusa = await enviar();
  expect(recusa.status).toBe(412);
  // The app takes any message with this word for a receipt whose date can't be read.
  expect(recusa.json.message).not.toMatch(/data/i);
});
