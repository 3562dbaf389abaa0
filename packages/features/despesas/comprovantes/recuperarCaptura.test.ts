import { expect, test, vi } from 'vitest';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { imagens } from '#/platform/imagens';
import { recuperarCaptura } from './recuperarCaptura';

const { perguntar, importar } = vi.hoisted(() => ({ perguntar: vi.fn(), importar: vi.fn() }));
vi.mock('#/ui/dialogos/mostrarDialogoDescricao', () => ({ mostrarDialogoDescricao: perguntar }));
vi.mock('./abrirImportacaoDeComprovante', () => ({ abrirImportacaoDeComprovante: importar }));

test.each([
  ['a receipt, which becomes an expense', true, 1, 1],
  ['no receipt, and goes', false, 0, 0],
  ['not said to be anything, and waits', undefined, 1, 0],
])('a picture from before the app was ended is %s', async (_, resposta, ficam, importadas) => {
  importar.mockClear();
  const comprovantes = (await aparelhoDeTeste('ana')).ler(DespesaComprovanteRepository);
  vi.spyOn(imagens, 'interrompida').mockResolvedValueOnce({ nome: 'a.jpg', bytes: new Uint8Array(9) });
  perguntar.mockImplementationOnce(async () => {
    // On the disk already, and nobody sends it before people have answered.
    await comprovantes.sincronizar();
    expect(await comprovantes.consultar()).toHaveLength(1);
    return resposta;
  });
  await recuperarCaptura(comprovantes);
  await comprovantes.sincronizar();
  expect([(await comprovantes.consultar()).length, importar.mock.calls.length]).toEqual([ficam, importadas]);
});
