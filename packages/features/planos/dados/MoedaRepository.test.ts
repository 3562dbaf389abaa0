/*
 * Checks the order in which a search returns currencies, using a test device whose store is filled
 * by hand.
 */
import { expect, test } from 'vitest';
import { MoedaStore } from '#/core/store/caixas';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { Moeda } from '#/models/planos';
import { MoedaRepository } from './MoedaRepository';

test('a code finds its currency first, even if other names contain the same letters', async () => {
  const { ler } = await aparelhoDeTeste();
  const moedas = ler(MoedaRepository);
  await ler(MoedaStore).save([
    new Moeda({ codigo: 'AMD', nome: 'Dram armênio' }),
    new Moeda({ codigo: 'NIO', nome: 'Córdoba' }),
    new Moeda({ codigo: 'XYZ', nome: 'Outra' }),
  ]);
  const codigos = async (texto: string) =>
    (await moedas.consultarMoedasFiltradas(texto)).map(({ codigo }) => codigo);
  // The letters also occur in 'Dram armênio' once accents are ignored, and AMD was saved first.
  // Only the rule for whole codes puts NIO ahead.
  expect(await codigos('nio')).toEqual(['NIO', 'AMD']);
  expect(await codigos('córdoba')).toEqual(['NIO']);
});
