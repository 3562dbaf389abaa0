/*
 * Drives `rede` by changing what the browser says of its connection and then sending the events
 * that it listens to. The order matters: `mudar` comes before each event, since the listener reads
 * the state anew.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { rede } from './rede';
import type { TipoDeRede } from './rede.tipos';

const conexao = Object.assign(new EventTarget(), { type: '' });
const comConexao = navigator as unknown as { connection: typeof conexao };
const mudar = (online: boolean, type: string) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
  conexao.type = type;
  vi.spyOn(comConexao, 'connection', 'get').mockReturnValue(conexao);
};
afterEach(() => vi.restoreAllMocks());

test('the online flag decides, and only a change of the kind of connection is reported', async () => {
  mudar(true, 'wifi');
  const tipos: TipoDeRede[] = [await rede.tipo()];
  const parar = rede.ouvir((tipo) => tipos.push(tipo));
  // Still wifi, so this event must add nothing to `tipos`.
  conexao.dispatchEvent(new Event('change'));
  mudar(true, 'cellular');
  conexao.dispatchEvent(new Event('change'));
  mudar(false, 'cellular');
  window.dispatchEvent(new Event('offline'));
  // Online with an unknown kind counts as a cable, hence 'ethernet' below.
  mudar(true, 'unknown');
  window.dispatchEvent(new Event('online'));
  expect(tipos).toEqual(['wifi', 'movel', 'nenhuma', 'ethernet']);
  parar();
  mudar(false, 'none');
  window.dispatchEvent(new Event('offline'));
  expect(tipos).toHaveLength(4);
});
