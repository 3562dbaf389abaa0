/** Helpers that read values out of JSON and stored maps, for the records. */

export type Objeto = Readonly<Record<string, unknown>>;

export const ehObjeto = (valor: unknown): valor is Objeto =>
  typeof valor === 'object' && valor !== null && !Array.isArray(valor);

export const temValor = (objeto: Objeto, chave: string): boolean =>
  objeto[chave] !== undefined && objeto[chave] !== null;

export function temEntradas(objeto: Objeto): boolean {
  for (const _ in objeto) return true;
  return false;
}

/** Back-ends write 0 for 0.0; a text is no number. */
export const paraDouble = (valor: unknown): number | undefined =>
  typeof valor === 'number' ? valor : undefined;

/** The number that a text holds. Anything else stays as it is, for its field to refuse. */
export function numeroDoTexto(valor: unknown): unknown {
  const numero = typeof valor === 'string' && valor.trim() ? Number(valor) : Number.NaN;
  return Number.isFinite(numero) ? numero : valor;
}

/** The value of the first of these keys that has one. */
export const primeiroValor =
  (...chaves: readonly string[]) =>
  (objeto: Objeto): unknown =>
    chaves.map((chave) => objeto[chave]).find((valor) => valor !== undefined && valor !== null);

/** Adds to an object, or to each object of a list, entries that only the surrounding object has. */
export function comHeranca(valor: unknown, heranca: Objeto): unknown {
  if (Array.isArray(valor)) return valor.map((item) => comHeranca(item, heranca));
  return ehObjeto(valor) && temEntradas(valor) ? { ...valor, ...heranca } : valor;
}
