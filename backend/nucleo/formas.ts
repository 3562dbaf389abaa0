import type { DataHora } from '#/base/DataHora';
import type { registros } from '../registros/registros';

/**
 * The notation for JSON, from which follow its types here, its writer and its reader:
 *
 *   't'   text                               'qualquer'   any value
 *   'i'   whole number                       '{}'         an object kept as it is
 *   'd'   number, sent with a fraction: 5.0  'Plano'      a record, by name
 *   'b'   true or false                      ['Plano']    a list
 *   'dt'  date and time without a zone       { id: 'i' }  an object; 'nome?' may be missing, '*' is any key
 *   'url' address; a path of this back-end is sent as a whole address
 */
export type Forma = string | readonly [Forma] | FormaDeObjeto;
export interface FormaDeObjeto {
  readonly [chave: string]: Forma;
}
export type Registros = Readonly<Record<string, FormaDeObjeto>>;

interface Simples {
  t: string;
  i: number;
  d: number;
  b: boolean;
  url: string;
  dt: DataHora;
  '{}': Record<string, unknown>;
  qualquer: unknown;
}

type Objeto<F> = {
  -readonly [C in keyof F as C extends `${string}?` ? never : C extends '*' ? string : C]: Valor<F[C]>;
} & {
  -readonly [C in keyof F as C extends `${infer Chave}?` ? Chave : never]?: Valor<F[C]> | undefined;
};

/** The TypeScript type for a notation. */
export type Valor<F> = F extends keyof Simples
  ? Simples[F]
  : F extends keyof typeof registros
    ? Objeto<(typeof registros)[F]>
    : F extends readonly [infer Item]
      ? Valor<Item>[]
      : F extends FormaDeObjeto
        ? Objeto<F>
        : never;

/** The type of a record, by its name: `Registro<'Plano'>`. */
export type Registro<Nome extends keyof typeof registros> = Valor<Nome>;
