/*
 * Acts on the tests' rules around the route: it can hold or cut a request beforehand, then runs
 * the route, then replaces, holds, delays or cuts the answer. A request that no rule fits just
 * passes through to the route.
 */
import { setTimeout as esperar } from 'node:timers/promises';
import type { MiddlewareHandler } from 'hono';
import type { Interruptores, RespostaForcada } from './interruptores';
import type { Ambiente } from './Requisicao';

function tipoDe(texto: string): string {
  if (!texto.startsWith('<')) return 'application/json; charset=utf-8';
  return /^<\?xml|^<[\w-]+:/.test(texto) ? 'text/xml; charset=utf-8' : 'text/html; charset=utf-8';
}

function forcar({ status, body }: RespostaForcada): Response {
  if (body === undefined) return new Response(null, { status });
  const texto = typeof body === 'string' ? body : JSON.stringify(body);
  return new Response(texto, { status, headers: { 'content-type': tipoDe(texto) } });
}

const paraSempre = () => new Promise<never>(() => undefined);

/** Lets requests fail, wait or get lost, as the tests have set it. */
export const aplicarInterruptores =
  (modo: Interruptores): MiddlewareHandler<Ambiente> =>
  async (c, next) => {
    const { method, path } = c.req;
    // Uses are counted here, before anything happens, so even a request that is then held forever
    // uses up its rules.
    const [falha, atraso, queda] = [modo.falhas, modo.atrasos, modo.quedas].map((regras) =>
      regras.usar(method, path),
    ) as [RespostaForcada?, number?, number?];

    const silencio = modo.silencios.usar(method, path);
    if (silencio === 'antes') await paraSempre();

    // A queda of 0 skips this block and cuts only after the work; 300 cuts now and works 300 ms
    // later.
    if (queda) {
      c.env.outgoing.destroy();
      await esperar(queda, undefined, { ref: false });
    }
    // Without `feito` the route never runs, so nothing is stored.
    if (!falha || falha.feito) await next();
    if (falha) c.res = forcar(falha);

    if (silencio === 'depois') await paraSempre();
    if (atraso) await esperar(atraso, undefined, { ref: false });
    if (queda !== undefined) {
      c.env.outgoing.destroy();
      // This header keeps Hono's Node server from writing to the destroyed connection.
      c.res = new Response(null, { headers: { 'x-hono-already-sent': 'true' } });
    }
    const tipo = c.res.headers.get('content-type');
    if (modo.noCharset && tipo) c.res.headers.set('content-type', tipo.replace(/;.*/, ''));
  };
