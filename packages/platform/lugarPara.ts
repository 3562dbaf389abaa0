/** An array for so many bytes, in place of `usados` if they fit there. */
export const lugarPara = (tamanho: number, usados?: Uint8Array): Uint8Array =>
  usados && usados.buffer.byteLength >= tamanho
    ? new Uint8Array(usados.buffer, 0, tamanho)
    : new Uint8Array(tamanho);
