import type { Hono } from 'hono';
import type { Dados } from './dados';
import type { Forma, Valor } from './formas';
import type { Interruptores } from './interruptores';
import { type Ambiente, Requisicao } from './Requisicao';

type Acao<T> = (requisicao: Requisicao) => T | Response | Promise<T | Response>;

interface Metodo {
  /** Answers with JSON in this notation. */
  <const F extends Forma>(caminho: string, forma: F, acao: Acao<Valor<F>>): void;
  /** Answers with an empty 200, unless the action gives a response of its own. */
  (caminho: string, acao: Acao<void>): void;
}

export interface Rotas {
  readonly get: Metodo;
  readonly post: Metodo;
  readonly patch: Metodo;
  readonly delete: Metodo;
}

/** What the file of a resource gets to define its routes. */
interface Base {
  /** For routes that need a valid token. */
  readonly rotas: Rotas;
  /** For routes that need no token. */
  readonly abertas: Rotas;
  readonly dados: Dados;
}
export type Recurso = (base: Base) => void;

export function criarRotas(
  app: Hono<Ambiente>,
  dados: Dados,
  modo: Interruptores,
  { abertas }: { readonly abertas: boolean },
): Rotas {
  const metodo =
    (nome: string): Metodo =>
    (caminho: string, ...resto: [Acao<unknown>] | [Forma, Acao<unknown>]) => {
      const [forma, acao] = resto.length === 1 ? [undefined, resto[0]] : resto;
      app.on(nome, caminho, async (c) => {
        const requisicao = new Requisicao(c, dados, modo);
        if (!abertas) requisicao.exigirSessao();
        const resposta = await acao(requisicao);
        if (resposta instanceof Response) return resposta;
        return forma === undefined ? c.body(null) : requisicao.json(forma, resposta as never);
      });
    };
  return { get: metodo('GET'), post: metodo('POST'), patch: metodo('PATCH'), delete: metodo('DELETE') };
}
