/*
 * Builds the back-end's Hono app. The order of registration is the order in which a request
 * passes: it is read and recorded, then gets its CORS headers, then meets the tests' switches, and
 * only then reaches a route. Errors thrown on the way become a JSON message.
 */
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { recursos } from '../recursos';
import { servirAplicativo } from '../web/aplicativo';
import { aplicarInterruptores } from './aplicarInterruptores';
import type { Dados } from './dados';
import type { Interruptores } from './interruptores';
import type { Ambiente } from './Requisicao';
import { RoteadorSemCaixa } from './RoteadorSemCaixa';
import { receber } from './receber';
import { naoEncontrado, Recusa } from './recusas';
import { criarRotas } from './rotas';

/**
 * How many requests are kept for tests: enough for each of them, but not too much for a back-end that runs for days.
 */
const MAXIMO_DE_REQUESTS = 10_000;

export function criarApp(dados: Dados, modo: Interruptores, pastaDoApp: string | undefined): Hono<Ambiente> {
  const app = new Hono<Ambiente>({ router: new RoteadorSemCaixa() });

  // Comes first, so that requests which a switch makes fail or hang are recorded too, and routes
  // find `recebida` already set.
  app.use(async (c, next) => {
    const recebida = await receber(c.req);
    c.set('recebida', recebida);
    modo.requests.push(recebida);
    if (modo.requests.length > MAXIMO_DE_REQUESTS) modo.requests.shift();
    await next();
  });
  app.use(
    cors({
      // Browsers refuse "*" together with credentials, so the caller's own origin is sent back.
      origin: (origem) => origem,
      credentials: true,
      allowMethods: ['GET', 'POST', 'PATCH', 'DELETE'],
      allowHeaders: ['securitytoken', 'content-type'],
      exposeHeaders: ['securitytoken', 'idusuario'],
    }),
  );
  app.use(aplicarInterruptores(modo));

  const rotas = criarRotas(app, dados, modo, { abertas: false });
  const abertas = criarRotas(app, dados, modo, { abertas: true });
  for (const recurso of recursos) recurso({ rotas, abertas, dados });
  // Comes after the resources, so that their routes match before the app's files.
  if (pastaDoApp !== undefined) servirAplicativo(app, pastaDoApp);

  app.notFound(() => {
    throw naoEncontrado();
  });
  app.onError((erro, c) => {
    // A `Recusa` is an expected answer; anything else is logged, and the client sees only a
    // general 500.
    if (!(erro instanceof Recusa)) console.error(erro);
    const { status, message } =
      erro instanceof Recusa ? erro : { status: 500 as const, message: 'Erro interno do servidor.' };
    return c.body(JSON.stringify({ message }), status, { 'content-type': 'application/json; charset=utf-8' });
  });
  return app;
}
