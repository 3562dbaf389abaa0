/*
 * Plays short scenes to a `Novidades` and compares what its listener hears with the expected list.
 * In a scene, a number moves the clock on by so many milliseconds, a type of network is emitted as
 * a change, and the other words stand for leaving the app, coming back and a notice.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Emissor } from '#/base/Emissor';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { AuxiliarDeSincronizacao } from './AuxiliarDeSincronizacao';
import { type Novidade, Novidades } from './Novidades';

const VOLTA = { conectado: true, urgente: false };
const MINUTO = 60_000;

test.each<
  [quando: string, sinais: Novidade[], ...passos: (TipoDeRede | 'sai' | 'volta' | 'aviso' | number)[]]
>([
  ['people are back after some minutes', [VOLTA], 6 * MINUTO, 'volta'],
  ['people are back after a moment', [], 4 * MINUTO, 'volta'],
  ['they look at another app right afterwards', [VOLTA], 6 * MINUTO, 'volta', MINUTO, 'volta'],
  ['the network goes and comes', [{ ...VOLTA, conectado: false }, VOLTA], 'nenhuma', 'wifi'],
  ['people are back and still offline', [{ ...VOLTA, conectado: false }], 'nenhuma', 6 * MINUTO, 'volta'],
  ['a notice has come', [{ ...VOLTA, urgente: true }], 'aviso', MINUTO, 'volta'],
  ['the network changes while they are elsewhere', [VOLTA], 'sai', 'nenhuma', 'wifi', 'volta'],
  ['a notice comes there, too', [{ ...VOLTA, urgente: true }], 'sai', 'aviso', 'movel', 'volta'],
  ['they don’t come back', [], 'sai', 'aviso', 'movel', 6 * MINUTO],
])('what screens hear when %s', async (_, sinais, ...passos) => {
  // Only `Date` is faked, so the `setTimeout` that ends each step still fires.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  let tipo: TipoDeRede = 'wifi';
  const rede = new Emissor<TipoDeRede>();
  const ciclo = new Emissor<boolean>();
  const conexao = new ConnectivityService({ cabecalhos: {}, tipo: async () => tipo, ouvir: rede.ouvir });
  const novidades = new Novidades(conexao, new AuxiliarDeSincronizacao(), ciclo);
  const ouvidos: Novidade[] = [];
  novidades.ouvir((novidade) => ouvidos.push(novidade));
  for (const passo of passos) {
    if (typeof passo === 'number') vi.setSystemTime(Date.now() + passo);
    else if (passo === 'aviso') novidades.buscarJa();
    else if (passo === 'sai') ciclo.emitir(true);
    else if (passo === 'volta') for (const emSegundoPlano of [true, false]) ciclo.emitir(emSegundoPlano);
    else {
      // Set before the event, so that whoever asks for the type during it gets the new one.
      tipo = passo;
      rede.emitir(tipo);
    }
    // After a return, the listener may await `isConnected()` before it tells anything, so pending
    // promises get their turn before the next step.
    await new Promise((pronto) => setTimeout(pronto));
  }
  expect(ouvidos).toEqual(sinais);
});
