/*
 * Makes the network between a test's app and its local back-end misbehave. `incidente` generates
 * random incidents for a property test, and `causar` translates the name of one into a switch of
 * the back-end. `comRedeRuim` shortens the time limits in the shared `SILENCIO` object, so that
 * requests without an answer end while the test still runs. In `incidente`, `tarde` takes three of
 * the 14 places and so comes up more often than the others.
 */
import fc from 'fast-check';
import { onTestFinished } from 'vitest';
import { SILENCIO } from '#/core/http/silencio';
import { Interruptores } from '../../../backend/nucleo/interruptores';
import type { Backend } from '../../../backend/servidor';

/**
 * With faked timers this waits on the fake clock, since `setTimeout` is looked up at each call.
 */
export const esperar = (ms: number) => new Promise((passou) => setTimeout(passou, ms));

/** Something that happens to the next request of one of these routes: an entry of a random history. */
export const incidente = (...rotas: readonly string[]) =>
  fc.record({
    caso: fc.constant('rede' as const),
    rota: fc.constantFrom(...rotas),
    como: fc.constantFrom(
      ...['tarde', 'tarde', 'tarde', 'perdida', 'demorada', 'nunca', 'feita', 'recusada', 'semMotivo'],
      ...['fora', 'pagina', 'paginaDepois', 'ilegivel', 'cansada'],
    ),
  });

/**
 * Call it before the request is made. A name that no branch knows changes nothing and raises no
 * error.
 */
export function causar(backend: Backend, { rota, como }: { readonly rota: string; readonly como: string }) {
  if (como === 'tarde') backend.delay(rota, 60);
  if (como === 'perdida') backend.dropAfterStoring(rota);
  if (como === 'demorada') backend.dropBeforeStoring(rota, 30);
  if (como === 'nunca') backend.hold(rota);
  if (como === 'feita') backend.holdAfterStoring(rota);
  if (como === 'recusada') backend.fail(rota, { status: 422, body: { message: 'Não' } });
  if (como === 'semMotivo') backend.fail(rota, { status: 422 });
  if (como === 'fora') backend.fail(rota, { status: 503 });
  // As firewalls answer.
  if (como === 'pagina') backend.fail(rota, { status: 200, body: '<html></html>' });
  if (como === 'paginaDepois') backend.fail(rota, { status: 200, body: '<html></html>', feito: true });
  if (como === 'ilegivel') backend.fail(rota, { status: 200, body: {}, feito: true });
  // As gateways answer that have waited too long.
  if (como === 'cansada') backend.fail(rota, { status: 408, body: { message: 'Demorou' }, feito: true });
}

/** Lets silences end within the test. The returned function makes the network good again. */
export function comRedeRuim(backend: Backend): () => void {
  // A copy is needed, as the object itself is changed in place below.
  const antes = { ...SILENCIO };
  // Writes into the same object again, so that modules which have imported it see the old limits.
  const voltar = () => void Object.assign(SILENCIO, antes);
  onTestFinished(voltar);
  Object.assign(SILENCIO, {
    consulta: 500,
    insistencia: 150,
    envio: 300,
    conferencia: 250,
    repeticao: 40,
    rescaldo: 100,
  });
  // Takes the four switches from a new `Interruptores`, which discards incidents that were set but
  // haven't happened yet. The limits are restored once more when the test finishes, with the same
  // values.
  return () => {
    voltar();
    const { falhas, atrasos, quedas, silencios } = new Interruptores();
    Object.assign(backend, { falhas, atrasos, quedas, silencios });
  };
}
