/*
 * Takes two clients from a logged-in test device, ends that login and uses them again. The POST
 * must fail with `SemSessaoException` before anything reaches the network.
 */
import { expect, test } from 'vitest';
import { SemSessaoException } from '#/base/falhas';
import { MoedasDataSource } from '#/features/planos/dados/MoedasDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ApiClient } from './ApiClient';

test('a request that a login hasn’t sent yet is not sent in the name of the next user', async () => {
  const { ler, escopo, backend } = await aparelhoDeTeste('ana');
  const [moedas, api] = [ler(MoedasDataSource), ler(ApiClient)];
  await moedas.consultar();
  // Counted after a successful query, so that the login's own traffic is already included.
  const enviados = backend.requests.length;
  escopo.fechar();
  await expect(moedas.consultar()).rejects.toThrow();
  const pedido = { method: 'POST', headers: {} } as const;
  await expect(api.enviar(`${backend.endereco}/x`, pedido)).rejects.toThrow(SemSessaoException);
  expect(backend.requests).toHaveLength(enviados);
});
