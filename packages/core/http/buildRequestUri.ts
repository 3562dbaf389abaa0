type Valor = string | number | boolean;

/**
 * What stands behind the "?". Lists are joined with ","; `undefined` is left out; `null` writes the key
 * alone, as the switch "$basic" wants it.
 */
export type Query = Readonly<Record<string, Valor | readonly Valor[] | null | undefined>>;

/** Keys keep their "$" and lists their ","; all else is escaped, so that nothing typed changes the request. */
export function buildRequestUri(base: string, path: string | number | undefined, query: Query = {}): string {
  const pares = Object.entries(query)
    .filter(([, valor]) => valor !== undefined)
    .map(([chave, valor]) => (valor === null ? chave : `${chave}=${escapar(String(valor))}`));
  return `${base}${path === undefined ? '' : `/${path}`}${pares.length > 0 ? `?${pares.join('&')}` : ''}`;
}

const escapar = (texto: string): string => encodeURIComponent(texto).replaceAll('%2C', ',');
