/*
 * Checks which requests `PlanosDataSource` sends and what it makes of the answers, without a
 * repository or stored data in between. `preparar` signs in to a new test back-end for each test.
 * The tests make a call, then look at the last recorded request or read the result back, partly
 * through other data sources on the same `api`.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { CorridasDeTaxiDataSource } from '#/features/viagens/dados/CorridasDeTaxiDataSource';
import { PedidosDataSource } from '#/features/viagens/dados/PedidosDataSource';
import { ServicoDoPlano } from '#/models/servicosDoPlano';
import {
  contasJaPrestadas,
  outraEmpresa,
  planoFechado,
  servicoJaExistente,
} from '../../../../backend/nucleo/recusas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { PlanosDataSource } from './PlanosDataSource';

const ANA = 7;
/**
 * Months count from 1 here: this is 31 January, and the query below must contain it as `2024-01-31
 * 13:45:00.000`.
 */
const dataPedido = DataHora.de(2024, 1, 31, 13, 45);
const VOO = new ServicoDoPlano({ id: 501, tipo: 'Aereo', dataPedido });
const CORRIDA = new ServicoDoPlano({ id: 733, tipo: 'Taxi', dataPedido });

async function preparar() {
  const backend = await backendDeTeste();
  const api = await apiDe('ana', backend);
  return { backend, api, planos: new PlanosDataSource(api) };
}

test('a new plan is made from the traveller’s data, and comes back with all others', async () => {
  const { backend, planos } = await preparar();
  const modelo = await planos.consultarPorId(132);
  const novo = modelo.copyWith({ id: 0, titulo: 'Visita a Belém', status: 'Criado', despesas: [] });
  const criado = await planos.criarPlano(novo);
  // The body has exactly these nine fields. The id, the expenses and the totals of the copied plan
  // must not be sent.
  expect(Object.keys(backend.requests.at(-1)?.body as object).sort()).toEqual(
    'dataFim dataInicio empresa favorecido moeda nome solicitante status tipo'.split(' '),
  );
  // 'Criado' was sent, but the back-end answers 'Aberto'. So the result has to be built from the
  // answer, not from the plan that was passed in.
  expect(criado).toMatchObject({ titulo: 'Visita a Belém', status: 'Aberto', inicio: modelo.inicio });
  expect(await planos.consultarPorId(criado.id)).toEqual(criado);
});

test.each([
  ['a travel service', VOO, undefined],
  ['a ride', CORRIDA, '733'],
])('%s is linked to one of the plans that can take it', async (_, servico, idCorrida) => {
  const { backend, api, planos } = await preparar();
  const [plano] = await planos.consultarPlanosVinculares(ANA, servico);
  const { $select, ...query } = backend.requests.at(-1)?.query ?? {};
  expect($select?.split(',')).toHaveLength(32);
  // A ride sends its id twice, as `idServico` and as `idCorrida`, both '733'. For a travel
  // service, `idCorrida` must be missing altogether.
  expect(query).toEqual({
    idServico: String(servico.id),
    ...(idCorrida && { idCorrida }),
    tipoServico: servico.tipo,
    dataPedido: '2024-01-31 13:45:00.000',
    $top: '50',
  });

  const idPlano = plano?.id ?? 0;
  const vinculado = await planos.vincularServico(idPlano, servico);
  // A linked ride carries the id itself, a travel service has it in `viagem`.
  expect(idCorrida ? vinculado.id : vinculado.viagem?.id).toBe(servico.id);
  const [corridas, pedidos] = [new CorridasDeTaxiDataSource(api), new PedidosDataSource(api)];
  const [depois] = idCorrida
    ? await corridas.consultarCorridasPorIds([servico.id])
    : await pedidos.consultarPedidosNoServidorPorIds([servico.id]);
  expect(depois?.idPlano).toBe(idPlano);
  await expect(planos.vincularServico(idPlano, servico)).rejects.toMatchObject({
    motivo: 'ServicoJaExistente',
  });
});

// The date is part of the query for suitable plans, so the call has to fail with a clear message
// instead of asking without it.
test('without a date, no plans are searched for a service', async () => {
  const { planos } = await preparar();
  const semData = VOO.copyWith({ dataPedido: undefined });
  await expect(planos.consultarPlanosVinculares(ANA, semData)).rejects.toThrow('sem a data');
});

// The first four refusals must be translated into a `motivo`. For the last one, the test asks only
// that the back-end's message is still found in `rootException`.
test.each([
  [servicoJaExistente(), { motivo: 'ServicoJaExistente' }],
  [contasJaPrestadas(), { motivo: 'ContasJaPrestadas' }],
  [planoFechado(), { motivo: 'PlanoFechado' }],
  [outraEmpresa(), { motivo: 'OutraEmpresa' }],
  [
    { status: 400, message: 'Serviço já existente no Plano' },
    { rootException: { message: 'Serviço já existente no Plano' } },
  ],
])('if a plan refuses a service, the reason is known: %s', async ({ status, message }, falha) => {
  const { backend, planos } = await preparar();
  // Only status and message reach the client, so the reason has to be recognised from these two.
  backend.fail('POST /api/core.1/expense/planos/*/servicos', { status, body: { message } });
  await expect(planos.vincularServico(131, VOO)).rejects.toMatchObject(falha);
});
