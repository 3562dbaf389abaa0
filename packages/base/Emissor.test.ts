/*
 * Checks that `Emissor` copes with listeners that come, go or throw while a value is being handed
 * out.
 */
import { expect, test } from 'vitest';
import { Emissor } from './Emissor';

test('who stops is told nothing more, not even what others are being told; who begins meanwhile hears the next', () => {
  const emissor = new Emissor<number>();
  const ouvidos: string[] = [];
  const parar = emissor.ouvir((novo) => {
    ouvidos.push(`a${novo}`);
    parar();
    pararB();
    // `emitir` walks a copy of the listeners, so this one misses 1 and hears 2. The second
    // listener is in that copy, but is skipped because it has been removed.
    emissor.ouvir((outro) => ouvidos.push(`c${outro}`));
  });
  const pararB = emissor.ouvir((novo) => ouvidos.push(`b${novo}`));
  for (const novo of [1, 2]) emissor.emitir(novo);
  expect(ouvidos).toEqual(['a1', 'c2']);
});

test('a listener that throws is reported, and neither the others nor who tells feel it', async () => {
  const emissor = new Emissor();
  const falha = new Error('x');
  const relatada = new Promise((relatar) => process.once('unhandledRejection', relatar));
  let ouviu = false;
  emissor.ouvir(() => {
    throw falha;
  });
  emissor.ouvir(() => {
    ouviu = true;
  });
  emissor.emitir();
  expect(ouviu).toBe(true);
  expect(await relatada).toBe(falha);
});
