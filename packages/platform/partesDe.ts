/** Of what may come in parts. */
export const partesDe = (conteudo: Uint8Array | Iterable<Uint8Array>): Iterable<Uint8Array> =>
  conteudo instanceof Uint8Array ? [conteudo] : conteudo;
