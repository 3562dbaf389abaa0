/*
 * Drives the receipt outbox of a test device against a simulated back-end, from storing a picture
 * to finding its expense in the plan. Most tests make the sending request fail, hang or lose its
 * answer, then synchronise again and compare three things: what still waits, what the plan holds
 * and how many requests were made. Together they check that a receipt becomes one expense, even if
 * the device doesn't know that it arrived.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { TipoPadraoDeComprovanteStore } from '#/core/store/caixas';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ArquivoDeImagem } from '#/models/despesas';
import { TipoDeItemDePlano } from '#/models/politicas';
import { DespesaComprovanteRepository } from './DespesaComprovanteRepository';
import { DespesaRepository } from './DespesaRepository';

/** Ana's newest open plan, to which the back-end adds her receipts. */
const FEIRA = 134;
/**
 * The request that the tests tell the back-end to refuse, hold or answer into the void.
 */
const CRIAR = 'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante';
/**
 * The word "DATA" makes this a date problem, as the data source looks for it in any case. A 412
 * with "Sem plano" counts as a missing plan.
 */
const ILEGIVEL = { status: 412, body: { message: 'DATA ilegível' } };
/**
 * What people read in place of the back-end's own message, which motivoDoComprovante replaces for
 * an unreadable date.
 */
const SEM_DATA = 'A data do comprovante não está legível. Informe a data da despesa.';

const foto = (name: string) => new ArquivoDeImagem({ name, imagem: new Uint8Array(99) });

/**
 * Passing the back-end and storage of an earlier device gives the same data to a new one, as after
 * a restart.
 */
async function preparar(opcoes?: Parameters<typeof aparelhoDeTeste>[1]) {
  const aparelho = await aparelhoDeTeste('ana', opcoes);
  const comprovantes = aparelho.ler(DespesaComprovanteRepository);
  return {
    ...aparelho,
    comprovantes,
    esperando: async () =>
      (await comprovantes.consultar()).map((cada) => [cada.nome, cada.motivoFalhaUltimaSincronizacao]),
    // Only pictures ending in ".jpeg" count, the ending that sent ones get here, so other expenses
    // in the plan don't disturb the result.
    noPlano: async () =>
      (await aparelho.ler(PlanosDataSource).consultarPorId(FEIRA)).despesas.flatMap((despesa) =>
        despesa.comprovante?.nome.endsWith('.jpeg') ? [[despesa.comprovante.nome, despesa.tipo?.nome]] : [],
      ),
    // Counts reads of the plan list, which the outbox makes when it searches for a receipt that
    // may have arrived.
    consultas: () => aparelho.backend.requests.filter(({ path }) => path.endsWith('/planos')).length,
    envios: () =>
      aparelho.backend.requests.filter(({ path }) => path.endsWith('/CriarDespesaComComprovante')),
  };
}

test('receipts wait on the device, and become expenses of the chosen type', async () => {
  const { ler, comprovantes, esperando, noPlano, envios } = await preparar();
  // The type is read when a receipt is sent, not when it is stored, so it must be there before
  // synchronising.
  await ler(TipoPadraoDeComprovanteStore).put(
    new TipoDeItemDePlano({ id: 112, nome: 'Táxi', categoria: 'Taxi' }),
  );
  await comprovantes.adicionarComprovanteNoStorage(foto('um'));
  await comprovantes.adicionarComprovanteNoStorage(foto('dois'));
  expect(await esperando()).toEqual([
    ['comprovante 0', undefined],
    ['comprovante 1', undefined],
  ]);
  await comprovantes.sincronizar();
  expect(await esperando()).toEqual([]);
  expect(await noPlano()).toEqual([
    ['um.jpeg', 'Táxi'],
    ['dois.jpeg', 'Táxi'],
  ]);
  // Without a date from people the parameter is left out altogether, and the back-end reads the
  // date itself.
  expect(envios().map(({ query }) => 'dataDespesa' in query)).toEqual([false, false]);
});

// The last column says how often the first receipt is refused. With 1 it waits after the first
// refusal; with 2 the next synchronisation sends it again.
test.each([
  ['whose date can’t be read waits for people', ILEGIVEL, SEM_DATA, 1],
  [
    'that is too large waits for people',
    { status: 413, body: '<html>' },
    'A foto é grande demais. Troque ou remova.',
    1,
  ],
  ['without a plan is tried again', { status: 412, body: { message: 'Sem plano' } }, 'Sem plano', 2],
])('a receipt %s; it keeps the reason and stops no other', async (_, resposta, motivo, tentativas) => {
  const { backend, comprovantes, esperando, noPlano, consultas, envios } = await preparar();
  await comprovantes.adicionarComprovanteNoStorage(foto('um'));
  let recusas = 0;
  comprovantes.quando('recusados', () => recusas++);
  backend.fail(CRIAR, resposta, tentativas);
  await comprovantes.sincronizar();
  await comprovantes.adicionarComprovanteNoStorage(foto('dois'));
  await comprovantes.sincronizar();
  expect(await esperando()).toEqual([['comprovante 0', motivo]]);
  // The second receipt is sent once and the first as often as it is refused: 2 requests if it
  // waits for people, 3 if it is tried again.
  expect(envios()).toHaveLength(1 + tentativas);
  // The same reason again isn't reported.
  expect(recusas).toBe(1);
  await comprovantes.tentarDeNovo(0);
  // What waits for people shows its reason only until they have done something about it.
  expect(await esperando()).toEqual([['comprovante 0', tentativas > 1 ? motivo : undefined]]);
  await comprovantes.sincronizar();
  expect(await noPlano()).toHaveLength(2);
  // A refused receipt can't have arrived, so it isn't searched for.
  expect(consultas()).toBe(0);
});

test('if the back-end fails in the middle, that is the reason, and it is asked for the receipt before the next attempt', async () => {
  const { backend, comprovantes, esperando, consultas, noPlano } = await preparar();
  await comprovantes.adicionarComprovanteNoStorage(foto('um'));
  // Unlike a refusal, a 500 leaves open whether the expense was stored, so the plans must be
  // searched before the picture is sent again.
  backend.fail(CRIAR, { status: 500, body: { message: 'Erro interno' } });
  await expect(comprovantes.sincronizar()).rejects.toMatchObject({ acao: 'sincronizar' });
  expect(await esperando()).toEqual([['comprovante 0', 'Erro interno']]);
  await comprovantes.sincronizar();
  expect(consultas()).toBeGreaterThan(0);
  expect(await noPlano()).toHaveLength(1);
});

test('after a lost answer and a killed app, a receipt arrives once', async () => {
  const { backend, armazem, desligar, comprovantes } = await preparar();
  await comprovantes.adicionarComprovanteNoStorage(foto('um'));
  // The back-end stores the expense, but the device sees only a failure.
  backend.dropAfterStoring(CRIAR);
  await expect(comprovantes.sincronizar()).rejects.toThrow();
  desligar();

  const depois = await preparar({ backend, armazem });
  expect(await depois.esperando()).toEqual([['comprovante 0', undefined]]);
  await depois.comprovantes.sincronizar();
  expect(await depois.esperando()).toEqual([]);
  // Both devices share one back-end, so the single request is the one from before the restart.
  expect([(await depois.noPlano()).length, depois.envios().length]).toEqual([1, 1]);
});

test.each([
  ['whose picture is replaced', 1],
  ['that is deleted', 0],
])('a receipt %s in its plan before the device knows that it arrived isn’t sent again', async (_, restam) => {
  const { backend, ler, comprovantes, esperando, envios } = await preparar();
  await comprovantes.adicionarComprovanteNoStorage(foto('um'));
  backend.dropAfterStoring(CRIAR);
  await expect(comprovantes.sincronizar()).rejects.toThrow();
  const planos = ler(PlanoRepository);
  // Searches by the name of the expense, as a replaced picture has another name. It reads
  // `chegada`, declared below, so it may be called only after that line.
  const doRecibo = async () =>
    (await ler(PlanosDataSource).consultarPorId(FEIRA)).despesas.filter(({ nome }) => nome === chegada?.nome);
  // Brings the new expense to the device while the outbox still holds its receipt. The expense is
  // expected last in the plan.
  await planos.sincronizarPlanosPorIds([FEIRA]);
  const chegada = (await planos.consultarPlanoPorId(FEIRA)).despesas.at(-1);
  if (!chegada) throw new Error('O comprovante não chegou');
  if (restam) {
    await ler(DespesaRepository).trocarComprovante(chegada, FEIRA, foto('outra'));
  } else await planos.excluirDespesa(FEIRA, chegada.id);
  await comprovantes.sincronizar();
  expect([await esperando(), envios().length, (await doRecibo()).length]).toEqual([[], 1, restam]);
});

test('a receipt that never gets an answer doesn’t stop the next one', async () => {
  const { backend, comprovantes, esperando, noPlano } = await preparar();
  for (const nome of ['um', 'dois']) await comprovantes.adicionarComprovanteNoStorage(foto(nome));
  // The first request stays open, so its promise isn't awaited. The second receipt is sent only
  // once that request has reached the back-end; otherwise the test could pass without any overlap.
  backend.hold(CRIAR);
  void comprovantes.criarDespesaComComprovante(0).catch(() => undefined);
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toContain('CriarDespesaComComprovante'));
  await comprovantes.criarDespesaComComprovante(1);
  expect(await esperando()).toEqual([['comprovante 0', undefined]]);
  expect((await noPlano()).map(([nome]) => nome)).toEqual(['dois.jpeg']);
});

test('a date that people have given is sent with the receipt, however late that is', async () => {
  const { backend, comprovantes, envios, esperando } = await preparar();
  let soltar = () => {};
  // The hold is taken in the callback, before the receipt can be sent. It keeps back
  // synchronisation, but not the direct call below.
  await comprovantes.adicionarComprovanteNoStorage(foto('um'), (numero) => {
    soltar = comprovantes.segurar(numero);
  });
  backend.fail(CRIAR, ILEGIVEL);
  await expect(comprovantes.criarDespesaComComprovante(0)).rejects.toThrow();
  comprovantes.informarData(0, DataHora.de(2025, 3, 4));
  await comprovantes.tentarDeNovo(0);
  await comprovantes.sincronizar();
  // Still only the direct attempt: neither trying again nor synchronising gets past the hold.
  expect(envios()).toHaveLength(1);
  soltar();
  await comprovantes.sincronizar();
  // Index 1 is the second attempt, the first one made after the date was given.
  expect(envios()[1]?.query).toMatchObject({ dataDespesa: '2025-03-04T00:00:00.000' });
  expect(await esperando()).toEqual([]);
});

test('a receipt that is deleted after it may have been sent is deleted in its plan, too', async () => {
  const { backend, comprovantes, noPlano } = await preparar();
  await comprovantes.adicionarComprovanteNoStorage(foto('um'));
  backend.dropAfterStoring(CRIAR);
  await expect(comprovantes.sincronizar()).rejects.toThrow();
  expect(await comprovantes.remover(0)).toBe(true);
  // Removing it here doesn't touch the plan yet. The next synchronisation finds the expense by the
  // picture's name and deletes it.
  expect(await noPlano()).toHaveLength(1);
  await comprovantes.sincronizar();
  expect(await noPlano()).toHaveLength(0);
});
