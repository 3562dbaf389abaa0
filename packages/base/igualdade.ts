/** A value that knows by itself when it equals another: records, date-times. */
export interface Comparavel {
  igualA(outro: unknown): boolean;
}

const ehComparavel = (valor: object): valor is Comparavel =>
  typeof (valor as Partial<Comparavel>).igualA === 'function';

const ehObjetoSimples = (valor: object): valor is Record<string, unknown> => {
  const prototipo = Object.getPrototypeOf(valor);
  return prototipo === Object.prototype || prototipo === null;
};

/**
 * Equality by value, as records, states and events mean it: lists in order, maps by their entries,
 * records by their own rule. A key that holds undefined equals a key that is not there.
 */
export function iguais(a: unknown, b: unknown): boolean {
  if (Object.is(a, b) || a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  if (ehComparavel(a)) return a.igualA(b);
  if (Array.isArray(a)) return Array.isArray(b) && mesmosItens(a, b);
  if (a instanceof Uint8Array) return b instanceof Uint8Array && mesmosBytes(a, b);
  if (a instanceof Map) {
    if (!(b instanceof Map) || a.size !== b.size) return false;
    for (const [chave, valor] of a) if (!b.has(chave) || !iguais(valor, b.get(chave))) return false;
    return true;
  }
  return ehObjetoSimples(a) && ehObjetoSimples(b) && mesmasEntradas(a, b);
}

/** The former list, if the new one holds the very same objects: then nothing is drawn anew. */
export const comoAntes = <T>(nova: readonly T[], anterior: readonly T[]): readonly T[] =>
  nova.length === anterior.length && nova.every((item, i) => item === anterior[i]) ? anterior : nova;

function mesmosItens(a: ArrayLike<unknown>, b: ArrayLike<unknown>): boolean {
  if (a.length !== b.length) return false;
  for (let i = 0; i < a.length; i++) if (!iguais(a[i], b[i])) return false;
  return true;
}

/** Photos have millions, and a phone's engine takes as long over one as over a word of four. */
function mesmosBytes(a: Uint8Array, b: Uint8Array): boolean {
  if (a.length !== b.length) return false;
  const umas = palavrasDe(a);
  const outras = palavrasDe(b);
  const quantas = umas.length;
  for (let i = 0; i < quantas; i++) if (umas[i] !== outras[i]) return false;
  for (let i = 4 * quantas; i < a.length; i++) if (a[i] !== b[i]) return false;
  return true;
}

const palavrasDe = (bytes: Uint8Array): Int32Array =>
  new Int32Array(bytes.slice(0, bytes.length & ~3).buffer);

function mesmasEntradas(a: Record<string, unknown>, b: Record<string, unknown>): boolean {
  for (const chave in a) if (!iguais(a[chave], b[chave])) return false;
  for (const chave in b) if (b[chave] !== undefined && a[chave] === undefined) return false;
  return true;
}
