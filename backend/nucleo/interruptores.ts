/** A request that the back-end has received. */
export interface RequisicaoRecebida {
  readonly method: string;
  readonly path: string;
  readonly query: Readonly<Record<string, string>>;
  readonly headers: Readonly<Record<string, string>>;
  /**
   * The parsed JSON of the body, or the fields of a form, in which a file is given by its name, type and size.
   * Any other body is a text.
   */
  readonly body: unknown;
  /** The body as it was sent; empty for a form with files. */
  readonly text: string;
}

export interface RespostaForcada {
  readonly status: number;
  /** An object is sent as JSON, a text unchanged. */
  readonly body?: unknown;
  /** Whether the request is carried out all the same. */
  readonly feito?: boolean;
}

/** Rules for the next requests of certain routes. */
class Regras<T> {
  readonly #regras: { readonly rota: RegExp; readonly valor: T; vezes: number }[] = [];

  /** Adds a rule. A route is a method and a path: "GET /api/core.1/usuarios/*", where "*" stands for one segment. */
  adicionar(rota: string, valor: T, vezes: number): void {
    const padrao = rota.replace(/[.+?^${}()|[\]\\]/g, '\\$&').replaceAll('*', '[^/]+');
    this.#regras.push({ rota: new RegExp(`^${padrao}/?$`, 'i'), valor, vezes });
  }

  /** Gives the first rule for this request, and counts its use. */
  usar(metodo: string, caminho: string): T | undefined {
    const regra = this.#regras.find(({ rota, vezes }) => vezes > 0 && rota.test(`${metodo} ${caminho}`));
    if (regra) regra.vezes--;
    return regra?.valor;
  }
}

/** Switches with which tests make the back-end fail, wait or answer differently. */
export class Interruptores {
  /** Writes 1500 instead of 1500.0. */
  wholeDoubles = false;
  /** Sends null for keys that it would otherwise leave out. */
  nullForAbsent = false;
  /** Answers a posted record unchanged, apart from the id of a new one. */
  echo = false;
  /** Omits the charset in "content-type". The text is still UTF-8. */
  noCharset = false;
  /** All requests that were received, the oldest first. */
  readonly requests: RequisicaoRecebida[] = [];

  readonly falhas = new Regras<RespostaForcada>();
  readonly atrasos = new Regras<number>();
  /** The milliseconds between the cut and the work. */
  readonly quedas = new Regras<number>();
  readonly silencios = new Regras<'antes' | 'depois'>();

  /** Gives the next requests of a route this answer, and doesn't carry them out unless it says so. */
  fail(rota: string, resposta: RespostaForcada, vezes = 1): void {
    this.falhas.adicionar(rota, resposta, vezes);
  }

  /** Carries out the next requests of a route at once, but answers later. */
  delay(rota: string, ms: number, vezes = 1): void {
    this.atrasos.adicionar(rota, ms, vezes);
  }

  /** Carries the next requests of a route out, then cuts the connection without an answer. */
  dropAfterStoring(rota: string, vezes = 1): void {
    this.quedas.adicionar(rota, 0, vezes);
  }

  /** Cuts the connection of the next requests of a route, and carries them out so many milliseconds later. */
  dropBeforeStoring(rota: string, ms: number, vezes = 1): void {
    this.quedas.adicionar(rota, ms, vezes);
  }

  /** Never answers the next requests of a route, and doesn't carry them out. */
  hold(rota: string, vezes = 1): void {
    this.silencios.adicionar(rota, 'antes', vezes);
  }

  /** Carries out the next requests of a route, but never answers. */
  holdAfterStoring(rota: string, vezes = 1): void {
    this.silencios.adicionar(rota, 'depois', vezes);
  }
}
