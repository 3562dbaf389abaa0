import type { Metodo } from './ClienteHttp';

/** A reply of any status. */
export class Resposta {
  constructor(
    readonly status: number,
    /** Their names are found in any letter case. */
    readonly headers: Headers,
    readonly bytes: Uint8Array,
    /** The request that it answers. */
    readonly pedido: { readonly metodo: Metodo; readonly endereco: string },
  ) {}

  /** The body as text: UTF-8 where the reply names nothing else, as JSON always is. */
  get corpo(): string {
    const tipo = this.headers.get('content-type') ?? '';
    const charset = /charset="?([\w-]+)/i.exec(tipo)?.[1] ?? 'utf-8';
    return /^utf-?8$/i.test(charset) ? new TextDecoder().decode(this.bytes) : deLatin1(this.bytes);
  }

  /** 200 to 204: the back-end did what it was asked. */
  get ok(): boolean {
    return this.status >= 200 && this.status <= 204;
  }

  /** What the back-end says to a refusal; nothing when the body is an error page or anything else. */
  get message(): string | undefined {
    try {
      const { message } = Object(JSON.parse(this.corpo)) as { readonly message?: unknown };
      return typeof message === 'string' ? message : undefined;
    } catch {
      return undefined;
    }
  }
}

/** Old services still write it, and phones only decode UTF-8 by themselves. */
function deLatin1(bytes: Uint8Array): string {
  let texto = '';
  for (const byte of bytes) texto += String.fromCharCode(byte);
  return texto;
}
