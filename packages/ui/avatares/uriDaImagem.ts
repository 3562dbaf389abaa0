const prontas = new WeakMap<Uint8Array, string>();
const PEDACO = 0x8000;

/**
 * An address to show a picture's bytes from. Equal pictures have equal addresses, so one that comes again
 * doesn't flicker. Every platform finds out by itself which kind of picture it is.
 */
export function uriDaImagem(bytes: Uint8Array): string {
  const pronta = prontas.get(bytes);
  if (pronta) return pronta;
  let texto = '';
  for (let inicio = 0; inicio < bytes.length; inicio += PEDACO) {
    const parte = bytes.subarray(inicio, inicio + PEDACO) as ArrayLike<number>;
    // Phones spread bytes one by one, which takes twelve times as long; the app stands still meanwhile.
    texto += String.fromCharCode.apply(null, parte as number[]);
  }
  const uri = `data:image/jpeg;base64,${btoa(texto)}`;
  prontas.set(bytes, uri);
  return uri;
}
