/*
 * Checks when the stored type for receipts still holds, and what a dropped type means for receipts
 * that wait to be sent. Each test starts from `preparar`, which makes a type the default that the
 * back-end doesn't know. The first test only compares it with the stored types; the second one
 * sends a receipt and follows it into the plan.
 */
import { expect, test } from 'vitest';
import { TipoDeItemDePlanoStore } from '#/core/store/caixas';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ArquivoDeImagem } from '#/models/despesas';
import { TipoDeItemDePlano } from '#/models/politicas';
import { DespesaComprovanteRepository } from './DespesaComprovanteRepository';
import { TipoDeItemDePlanoRepository } from './TipoDeItemDePlanoRepository';

/** Ana's newest open plan, to which the back-end adds her receipts. */
const FEIRA = 134;

const tipo = (id: number, nome = `Tipo ${id}`) => new TipoDeItemDePlano({ id, nome, categoria: 'Outros' });
const taxi = tipo(112, 'Táxi');
const extinto = tipo(999, 'Fax');

async function preparar() {
  const { ler } = await aparelhoDeTeste('ana');
  const tipos = ler(TipoDeItemDePlanoRepository);
  await tipos.salvarTipoPadraoDeComprovante(extinto);
  return { ler, tipos, store: ler(TipoDeItemDePlanoStore) };
}

// The default is given up only if the stored list is surely complete. With one stored type, 999 is
// missing for certain; with fifty, as many as one search gives, it may be among those that were
// cut off, so it stays.
test.each([
  ['the company has dropped it', [taxi], undefined],
  ['the company still has it', [taxi, extinto], extinto],
  ['the types weren’t fetched yet', [], extinto],
  ['there are more types than one answer brings', Array.from({ length: 50 }, (_, id) => tipo(id)), extinto],
])('the type for receipts, if %s', async (_, guardados, esperado) => {
  const { tipos, store } = await preparar();
  await store.save(guardados);
  expect(await tipos.consultarTipoPadraoDeComprovante()).toEqual(esperado);
});

test('receipts that wait because their type was dropped become expenses of the one that people choose then', async () => {
  const { ler, tipos } = await preparar();
  const comprovantes = ler(DespesaComprovanteRepository);
  await comprovantes.adicionarComprovanteNoStorage(
    new ArquivoDeImagem({ name: 'um', imagem: new Uint8Array(99) }),
  );
  // The refusal doesn't make this call fail. The receipt stays in the outbox and keeps the reason.
  await comprovantes.sincronizar();
  expect(await comprovantes.consultar()).toMatchObject([
    { motivoFalhaUltimaSincronizacao: 'Registro não encontrado.' },
  ]);
  // The receipt isn't touched here: changing the default is enough for the next synchronisation to
  // send it as a taxi expense.
  await tipos.salvarTipoPadraoDeComprovante(taxi);
  await comprovantes.sincronizar();
  expect(await comprovantes.consultar()).toEqual([]);
  const { despesas } = await ler(PlanosDataSource).consultarPorId(FEIRA);
  expect(despesas.at(-1)).toMatchObject({ comprovante: { nome: 'um.jpeg' }, tipo: { nome: 'Táxi' } });
});
