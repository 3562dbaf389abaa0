/** A request as it came in. */
export interface RequisicaoRecebida {
  readonly method: string;
  readonly path: string;
  readonly query: Readonly<Record<string, string>>;
  readonly headers: Readonly<Record<string, string>>;
  /** The value of a JSON body; the fields of a form, a file as its name, type and size; else the text. */
  readonly body: unknown;
  /** The body letter by letter; empty for a form with files. */
  readonly text: string;
}

export interface RespostaForcada {
  readonly status: number;
  /** An object is sent as JSON, a text as it is. */
  readonly body?: unknown;
}

/** Routes with what shall happen to their next requests. */
class Regras<T> {
  private readonly regras: { readonly rota: RegExp; readonly valor: T; vezes: number }[] = [];

  /** A route is method and path: "GET /api/core.1/usuarios/*", where "*" stands for one segment. */
  adicionar(rota: string, valor: T, vezes: number): void {
    const padrao = rota.replace(/[.+?^${}()|[\]\\]/g, '\\$&').replaceAll('*', '[^/]+');
    this.regras.push({ rota: new RegExp(`^${padrao}/?$`, 'i'), valor, vezes });
  }

  get pendentes(): boolean {
    return this.regras.some(({ vezes }) => vezes > 0);
  }

  /** The first rule that fits, used up by one. */
  usar(metodo: string, caminho: string): T | undefined {
    const regra = this.regras.find(({ rota, vezes }) => vezes > 0 && rota.test(`${metodo} ${caminho}`));
    if (regra) regra.vezes--;
    return regra?.valor;
  }
}

/** What tests set to make the back-end behave as badly as real ones do now and then. */
export class Interruptores {
  /** Writes 1500 for 1500.0. */
  wholeDoubles = false;
  /** Sends null for every key that is otherwise left out. */
  nullForAbsent = false;
  /** Answers a posted record exactly as it came; only a new one gets its id. */
  echo = false;
  /** Leaves the charset out of "content-type"; the bytes stay UTF-8. */
  noCharset = false;
  /** Every request received, the oldest first. */
  readonly requests: RequisicaoRecebida[] = [];

  readonly falhas = new Regras<RespostaForcada>();
  readonly atrasos = new Regras<number>();
  readonly quedas = new Regras<true>();
  readonly silencios = new Regras<'antes' | 'depois'>();

  /** Answers the next requests of a route with this, and carries nothing out. */
  fail(rota: string, resposta: RespostaForcada, vezes = 1): void {
    this.falhas.adicionar(rota, resposta, vezes);
  }

  /** Carries the next requests of a route out at once, and answers later. */
  delay(rota: string, ms: number, vezes = 1): void {
    this.atrasos.adicionar(rota, ms, vezes);
  }

  /** Carries the next requests of a route out, then cuts the connection without an answer. */
  dropAfterStoring(rota: string, vezes = 1): void {
    this.quedas.adicionar(rota, true, vezes);
  }

  /** Takes the next requests of a route and keeps them open for ever: nothing is carried out, no answer comes. */
  hold(rota: string, vezes = 1): void {
    this.silencios.adicionar(rota, 'antes', vezes);
  }

  /** Carries the next requests of a route out, and keeps them open for ever: no answer comes. */
  holdAfterStoring(rota: string, vezes = 1): void {
    this.silencios.adicionar(rota, 'depois', vezes);
  }
}
