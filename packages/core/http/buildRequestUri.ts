type Valor = string | number | boolean;

/**
 * The parameters behind the "?". The items of a list are joined with ",". `undefined` is left out. `null` writes only
 * the key, as for the switch "$basic".
 */
export type Query = Readonly<Record<string, Valor | readonly Valor[] | null | undefined>>;

/**
 * Builds the address of a request. All values are escaped, so that typed texts can't change the request. Only the "$"
 * of keys and the "," of lists stay.
 */
export function buildRequestUri(base: string, path: string | number | undefined, query: Query = {}): string {
  const pares = Object.entries(query)
    .filter(([, valor]) => valor !== undefined)
    .map(([chave, valor]) => (valor === null ? chave : `${chave}=${escapar(String(valor))}`));
  return `${base}${path === undefined ? '' : `/${path}`}${pares.length > 0 ? `?${pares.join('&')}` : ''}`;
}

const escapar = (texto: string): string => encodeURIComponent(texto).replaceAll('%2C', ',');
