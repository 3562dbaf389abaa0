/*
 * Tries the app's one store in a real browser, with the files of `documentos` behind it. The first
 * two tests use the same `armazemDoApp`, so each closes it or deletes its boxes at the end; the
 * first also compares the exact list of files and needs an empty start. The last test only
 * compares the lists of boxes.
 */
import { expect, test } from 'vitest';
import { Moeda } from '#/models/planos';
import { documentos } from '#/platform/arquivos';
import { armazemDoApp } from './armazemDoApp';
import { MoedaStore, PaginaStore, VersaoStore } from './caixas';
import { checkStorageVersion } from './checkStorageVersion';
import { boxesWipedOnKeyLoss, boxesWipedOnLogout, caixasDeSaida } from './listasDeCaixas';

const real = new Moeda({ codigo: 'BRL', nome: 'Real' });

test('what is stored during one visit to the page is there at the next', async () => {
  await checkStorageVersion(armazemDoApp);
  await new MoedaStore(armazemDoApp).add([real, new Moeda({ codigo: 'EUR', nome: 'Euro' })]);
  await new MoedaStore(armazemDoApp).excluirPorChave('EUR');
  // Ends the first visit: the reads below must open the boxes again from their files.
  await armazemDoApp.fechar();
  expect(await documentos.listar()).toEqual(['moedas.box', 'versao.box']);
  expect(await new MoedaStore(armazemDoApp).fetchAll()).toEqual([real]);
  expect((await new VersaoStore(armazemDoApp).fetch())?.versao).toBe('90');
  await armazemDoApp.deleteBoxes(['moedas', 'versao']);
  expect(await documentos.listar()).toEqual([]);
});

test('a second tab hears that the app is open elsewhere, and can go on once it isn’t', async () => {
  // The promise in the lock's callback never resolves, so the worker holds the lock until it is
  // terminated.
  const outraAba = new Worker(
    URL.createObjectURL(
      new Blob([
        "navigator.locks.request('documentos/sync_data.lock', () => { postMessage(0); return new Promise(() => {}); })",
      ]),
    ),
  );
  // Without this wait, the store could get the lock before the worker does.
  await new Promise((tomada) => outraAba.addEventListener('message', tomada));
  const store = new PaginaStore(armazemDoApp);
  await expect(store.fetchAll()).rejects.toMatchObject({
    cause: { exception: { message: 'O app já está aberto em outra aba ou janela' } },
  });
  // The browser frees a terminated worker's locks. The same `store` object must then work, so its
  // earlier failure may not stick.
  outraAba.terminate();
  expect(await store.fetchAll()).toEqual([]);
  await armazemDoApp.fechar();
});

test('unsent records are deleted with their owner’s data, but not with a lost key or another person’s data', () => {
  const capturas = ['despesas', 'despesaComprovante', 'despesasPorDistanciaRodada'];
  expect(caixasDeSaida.map(({ boxName }) => boxName)).toEqual(expect.arrayContaining(capturas));
  for (const caixa of capturas) expect([...boxesWipedOnLogout, ...boxesWipedOnKeyLoss]).not.toContain(caixa);
});
