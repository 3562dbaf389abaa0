import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Context, Hono } from 'hono';
import { compress } from 'hono/compress';
import { html } from 'hono/html';
import type { Ambiente } from '../nucleo/Requisicao';
import { pagina } from './pagina';

/** Matches files whose names contain a hash of their content. Browsers can keep them for ever. */
const COM_RESUMO_NO_NOME = /[.-][0-9a-f]{32}\.\w+$/;

const onFound = (arquivo: string, c: Context) => {
  const guardar = COM_RESUMO_NO_NOME.test(arquivo) ? 'public, max-age=31536000, immutable' : 'no-cache';
  c.header('cache-control', guardar);
};

/** Serves the browser build of the app under all addresses that have no other route. */
export function servirAplicativo(app: Hono<Ambiente>, pasta: string): void {
  if (!existsSync(join(pasta, 'index.html'))) {
    const aviso = html`<p>O app ainda não foi compilado. <strong>npm start</strong> compila e abre.</p>`;
    app.get('/', (c) => c.html(pagina('Quelvar', aviso), 503));
    return;
  }
  app.get('*', compress(), serveStatic({ root: pasta, onFound }));

  // Every address inside the app gets the same first page.
  const inicio = serveStatic({ root: pasta, path: 'index.html', onFound });
  app.get('*', (c, next) => {
    const ehPagina = c.req.header('accept')?.includes('text/html') && !c.req.path.startsWith('/api');
    return ehPagina ? inicio(c, next) : next();
  });
}
