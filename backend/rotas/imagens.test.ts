/*
 * Fetches pictures without logging in, and checks the status and the content type.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, Cliente } from '../testes/cliente';

test.each([
  ['/travel/img/no-images.jpg', 200],
  ['/Travel/img/PRAIA2.gif', 200],
  ['/travel/img/fornecedores/Locadoras/RODA1.png', 200],
  ['/travel/img/entardecer.jpg', 200],
  ['/airlines/uber.gif', 200],
  ['/airlines/99.gif', 200],
  ['/travel/img/outra.svg', 404],
])('the picture %s answers %i to people who are not logged in', async (caminho, esperado) => {
  const { status, headers } = await new Cliente(await backendDeTeste()).get(caminho);
  // Found pictures are PNG even under .jpg and .gif addresses. The unknown address must not claim
  // that type.
  expect([status, headers.get('content-type') === 'image/png']).toEqual([esperado, esperado === 200]);
});
