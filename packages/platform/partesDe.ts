/** Gives the parts of a content, which may be a single one. */
export const partesDe = (conteudo: Uint8Array | Iterable<Uint8Array>): Iterable<Uint8Array> =>
  conteudo instanceof Uint8Array ? [conteudo] : conteudo;
