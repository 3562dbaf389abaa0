/** All these bytes, one after the other. */
export function juntar(partes: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const juntas = new Uint8Array(partes.reduce((total, { length }) => total + length, 0));
  let inicio = 0;
  for (const parte of partes) {
    juntas.set(parte, inicio);
    inicio += parte.length;
  }
  return juntas;
}
