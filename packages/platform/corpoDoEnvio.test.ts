/*
 * Runs the phone's `comCorpo` on files in memory. `enviar` gives back its body and the files that
 * exist at that moment, which shows both the form that is sent and that the file lives until then.
 */
import { expect, test, vi } from 'vitest';
import { temporarios } from './arquivos';
import type { ComCorpo } from './corpoDoEnvio.tipos';

vi.mock('./arquivos', async () => {
  const { ArquivosEmMemoria } = await import('./ArquivosEmMemoria');
  return { temporarios: new ArquivosEmMemoria() };
});
// A fixed name makes the uri of the file predictable.
vi.mock('expo-crypto', () => ({ randomUUID: () => 'envio' }));

test('on phones a photo is sent from a file, which is deleted then; on a full disk it is sent all the same', async () => {
  // A fixed path would load the browser's version of this module.
  const doTelefone = './corpoDoEnvio.ts';
  const { comCorpo } = (await import(/* @vite-ignore */ doTelefone)) as { comCorpo: ComCorpo };
  const foto = new Uint8Array(9);
  const enviar = async (corpo: unknown) => [corpo, await temporarios.listar()];

  expect(await comCorpo(foto, enviar)).toEqual([{ uri: await temporarios.uri('envio') }, ['envio']]);
  expect(await temporarios.listar()).toEqual([]);
  // Without a file, the bytes themselves must arrive.
  vi.spyOn(temporarios, 'gravar').mockRejectedValue(new Error('Não cabe'));
  expect(await comCorpo(foto, enviar)).toEqual([foto, []]);
});
