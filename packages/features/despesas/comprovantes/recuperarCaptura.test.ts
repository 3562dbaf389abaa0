/*
 * Runs recuperarCaptura on the receipt outbox of a test device, with the question and the import
 * sheet replaced by mocks. The mocked question plays the person: it checks what is stored at that
 * moment, then returns the answer of the row. Afterwards the receipts left and the sheets opened
 * are counted.
 */
import { expect, test, vi } from 'vitest';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { imagens } from '#/platform/imagens';
import { recuperarCaptura } from './recuperarCaptura';

/**
 * Vitest moves vi.mock above the imports, so the functions its factories use must be hoisted too.
 */
const { perguntar, importar } = vi.hoisted(() => ({ perguntar: vi.fn(), importar: vi.fn() }));
vi.mock('#/ui/dialogos/mostrarDialogoDescricao', () => ({ mostrarDialogoDescricao: perguntar }));
vi.mock('./abrirImportacaoDeComprovante', () => ({ abrirImportacaoDeComprovante: importar }));

test.each([
  ['becomes a new expense if people want that', true, 1, 1],
  ['is deleted if they don’t', false, 0, 0],
  ['waits if nobody answers', undefined, 1, 0],
])('a picture that was taken when the system ended the app %s', async (_, resposta, ficam, importadas) => {
  // The rows share this mock, so the sheet opened in the first would count in the others.
  importar.mockClear();
  const comprovantes = (await aparelhoDeTeste('ana')).ler(DespesaComprovanteRepository);
  vi.spyOn(imagens, 'interrompida').mockResolvedValueOnce({ nome: 'a.jpg', bytes: new Uint8Array(9) });
  perguntar.mockImplementationOnce(async ({ descricao }) => {
    // It may be a receipt of an expense that exists already.
    expect(descricao).toContain('Criar uma despesa nova com ela?');
    // The picture is stored, but isn't sent before people have answered.
    await comprovantes.sincronizar();
    expect(await comprovantes.consultar()).toHaveLength(1);
    return resposta;
  });
  await recuperarCaptura(comprovantes);
  await comprovantes.sincronizar();
  expect([(await comprovantes.consultar()).length, importar.mock.calls.length]).toEqual([ficam, importadas]);
});
