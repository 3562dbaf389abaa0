import type { Params, Result, Router } from 'hono/router';

/** Finds the route for a path. Upper and lower case don't matter, but the values in the path stay as they were sent. */
export class RoteadorSemCaixa<T> implements Router<T> {
  readonly name = 'RoteadorSemCaixa';
  readonly #rotas: { readonly metodo: string; readonly padrao: RegExp; readonly acao: T }[] = [];

  /** In a path, ":id" stands for a segment or a part of one, and "*" at the end for everything that follows. */
  add(metodo: string, caminho: string, acao: T): void {
    const padrao = caminho
      .replace(/[.+?^${}()|[\]\\]/g, '\\$&')
      .replace(/:(\w+)/g, '(?<$1>[^/]+)')
      .replace(/\/?\*$/, '(?:/.*)?');
    this.#rotas.push({ metodo, padrao: new RegExp(`^${padrao}/?$`, 'i'), acao });
  }

  match(metodo: string, caminho: string): Result<T> {
    const achadas: [T, Params][] = [];
    for (const rota of this.#rotas) {
      if (rota.metodo !== metodo && rota.metodo !== 'ALL') continue;
      const partes = rota.padrao.exec(caminho);
      if (partes) achadas.push([rota.acao, partes.groups ?? {}]);
    }
    return [achadas];
  }
}
