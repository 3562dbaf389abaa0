import type { Metodo } from './ClienteHttp';

/** The back-end's answer, whatever its status. */
export class Resposta {
  constructor(
    readonly status: number,
    /** Upper and lower case in the names don't matter. */
    readonly headers: Headers,
    readonly bytes: Uint8Array,
    /** The request that was answered. */
    readonly pedido: { readonly metodo: Metodo; readonly endereco: string },
  ) {}

  /** The body as text. It is UTF-8, unless the header names something else. */
  get corpo(): string {
    const tipo = this.headers.get('content-type') ?? '';
    const charset = /charset="?([\w-]+)/i.exec(tipo)?.[1] ?? 'utf-8';
    return /^utf-?8$/i.test(charset) ? new TextDecoder().decode(this.bytes) : deLatin1(this.bytes);
  }

  /** Whether the status is 200 to 204, so the request was carried out. */
  get ok(): boolean {
    return this.status >= 200 && this.status <= 204;
  }

  /**
   * Whether this is a web page. The back-end sends none to the app: firewalls do, and gateways under maintenance, some
   * of them with status 200. Then nobody knows what became of the request.
   */
  get ehPagina(): boolean {
    const inicio = deLatin1(this.bytes.subarray(0, 1_000));
    return /^[^\w"<]*</.test(inicio) && /<(!doctype )?html/i.test(inicio);
  }

  /** The back-end's message on a refusal; nothing if the body is an error page or the like. */
  get message(): string | undefined {
    try {
      const { message } = Object(JSON.parse(this.corpo)) as { readonly message?: unknown };
      return typeof message === 'string' ? message : undefined;
    } catch {
      return undefined;
    }
  }
}

/** Decodes Latin-1, which old services still send. The phones' own decoder only knows UTF-8. */
function deLatin1(bytes: Uint8Array): string {
  let texto = '';
  for (const byte of bytes) texto += String.fromCharCode(byte);
  return texto;
}
