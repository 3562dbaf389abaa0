/*
 * Checks which plans PedidosDosEventos fetches after its orders, and when it tells listeners that
 * there may be new events. Both tests use the repositories of a test device. The journeys are a
 * stub, because `completar` ends by sending them an event that doesn't matter here.
 */
import { expect, test } from 'vitest';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { UsuarioLogado } from '#/models/usuarios';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { PedidosDosEventos } from './PedidosDosEventos';

const ANA = new UsuarioLogado({ id: 7, nome: 'Ana' });
/** An order that is booked in a plan and waits for approval. */
const RESERVADO = 508;
const trajetos = { enviar: () => undefined };

test('after an order that waits for approval, its plan is fetched', async () => {
  const { ler } = await aparelhoDeTeste('ana');
  const planos = ler(PlanoRepository);
  const dosEventos = new PedidosDosEventos(ler(PedidoRepository), planos, trajetos);
  await dosEventos.buscar([501, RESERVADO]);
  await dosEventos.completar();
  const { idPlano } = await ler(PedidoRepository).consultarPedidoPorId(RESERVADO);
  expect((await planos.consultarTodos()).map(({ id }) => id)).toEqual([idPlano]);
});

test('the agenda is fetched again only if the list of trips has brought a new order', async () => {
  const { backend, ler } = await aparelhoDeTeste('ana');
  const pedidos = ler(PedidoRepository);
  await pedidos.sincronizar(ANA);
  const dosEventos = new PedidosDosEventos(pedidos, ler(PlanoRepository), trajetos);
  // Makes the highest id in the store known before anybody listens. The count starts from 0, so
  // otherwise orders that are already there could pass for new ones.
  await dosEventos.consultar();
  let vezes = 0;
  dosEventos.ouvir((haOutrosEventos) => {
    if (haOutrosEventos) vezes++;
  });
  await dosEventos.buscar([501, 502]);
  await pedidos.sincronizar(ANA);
  expect(vezes).toBe(0);
  const todos = backend.dados.ler(pedidosDoBackend);
  const novo = todos.find(({ id }) => id === 502);
  if (novo) todos.unshift({ ...novo, id: 5000 });
  await pedidos.sincronizar(ANA);
  // The first synchronisation raises the highest known id to 5000 and reports it. In this second
  // one 5000 is no longer higher than what is known, so the count stays at 1.
  await pedidos.sincronizar(ANA);
  expect(vezes).toBe(1);
});
