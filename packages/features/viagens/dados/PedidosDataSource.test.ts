/*
 * Checks against the test back-end which query a page of orders sends for a traveller and for a
 * consultant, and how many orders come back. It also checks that an order fetched alone equals the
 * one from the list.
 */
import { expect, test } from 'vitest';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { UsuarioLogado } from '#/models/usuarios';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { PedidosDataSource } from './PedidosDataSource';

test.each([
  ['a traveller', 'ana', new UsuarioLogado({ id: 7, nome: 'Ana' }), { idPassageiro: '7' }, 10],
  [
    'a consultant',
    'gabriela',
    new UsuarioLogado({ id: 13, nome: 'Gabriela', usuarioAgencia: true }),
    { idConsultor: '13' },
    20,
  ],
])('%s pages through the orders', async (_, login, usuario, filtro, naSegunda) => {
  const backend = await backendDeTeste();
  const pedidos = new PedidosDataSource(await apiDe(login, backend));
  const primeira = await pedidos.consultarPaginaDePedidos(usuario);
  const segunda = await pedidos.consultarPaginaDePedidos(usuario, 2);
  expect([primeira.length, segunda.length]).toEqual([20, naSegunda]);
  // Page 2 skips 15 orders, not 20, so it repeats the last five places of page 1.
  expect(backend.requests.at(-1)?.query).toEqual({
    $top: '20',
    $skip: '15',
    $select: expect.stringMatching(/^id,.*,empresa$/),
    retornaPedidosCriando: 'false',
    ordem: 'decrescente',
    ...filtro,
  });
  const pedido = segunda[0];
  expect(await pedidos.consultarPedidoNoServidor(pedido?.id ?? 0)).toEqual(pedido);
});
