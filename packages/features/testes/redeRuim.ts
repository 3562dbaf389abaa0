import fc from 'fast-check';
import { onTestFinished } from 'vitest';
import { SILENCIO } from '#/core/http/silencio';
import { Interruptores } from '../../../backend/nucleo/interruptores';
import type { Backend } from '../../../backend/servidor';

export const esperar = (ms: number) => new Promise((passou) => setTimeout(passou, ms));

/** Something that happens to the next request of one of these routes: an entry of a random history. */
export const incidente = (...rotas: readonly string[]) =>
  fc.record({
    caso: fc.constant('rede' as const),
    rota: fc.constantFrom(...rotas),
    como: fc.constantFrom(
      ...['tarde', 'tarde', 'tarde', 'perdida', 'nunca', 'feita', 'recusada', 'semMotivo', 'fora'],
    ),
  });

export function causar(backend: Backend, { rota, como }: { readonly rota: string; readonly como: string }) {
  if (como === 'tarde') backend.delay(rota, 60);
  if (como === 'perdida') backend.dropAfterStoring(rota);
  if (como === 'nunca') backend.hold(rota);
  if (como === 'feita') backend.holdAfterStoring(rota);
  if (como === 'recusada') backend.fail(rota, { status: 422, body: { message: 'Não' } });
  if (como === 'semMotivo') backend.fail(rota, { status: 422 });
  if (como === 'fora') backend.fail(rota, { status: 503 });
}

/** Lets silences end within the test. The returned function makes the network good again. */
export function comRedeRuim(backend: Backend): () => void {
  const antes = { ...SILENCIO };
  const voltar = () => void Object.assign(SILENCIO, antes);
  onTestFinished(voltar);
  Object.assign(SILENCIO, { consulta: 500, insistencia: 150, envio: 300, conferencia: 250 });
  return () => {
    voltar();
    const { falhas, atrasos, quedas, silencios } = new Interruptores();
    Object.assign(backend, { falhas, atrasos, quedas, silencios });
  };
}
