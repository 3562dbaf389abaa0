import { aosPoucos } from '#/base/aosPoucos';

const prontas = new WeakMap<Uint8Array, string>();
/** Every platform finds out by itself which kind of picture it is. */
const INICIO = 'data:image/jpeg;base64,';
/** Three bytes become four letters: all parts but the last are whole. */
const PEDACO = 3 * 0x2000;

function pedacoDe(bytes: Uint8Array, inicio: number): string {
  const parte = bytes.subarray(inicio, inicio + PEDACO) as ArrayLike<number>;
  // Phones spread bytes one by one, which takes twelve times as long.
  return btoa(String.fromCharCode.apply(null, parte as number[]));
}

/**
 * An address to show a small picture's bytes from, such as a logo. Equal pictures have equal addresses, so one that
 * comes again doesn't flicker.
 */
export function uriDaImagem(bytes: Uint8Array): string {
  let uri = prontas.get(bytes);
  if (uri) return uri;
  uri = INICIO;
  for (let i = 0; i < bytes.length; i += PEDACO) uri += pedacoDe(bytes, i);
  prontas.set(bytes, uri);
  return uri;
}

/** The same for photos: on phones it takes a while, and the screen answers meanwhile. */
export async function lerUriDaFoto(bytes: Uint8Array): Promise<string> {
  const pronta = prontas.get(bytes);
  if (pronta) return pronta;
  const respirar = aosPoucos();
  let uri = INICIO;
  for (let i = 0; i < bytes.length; i += PEDACO) {
    uri += pedacoDe(bytes, i);
    await respirar();
  }
  prontas.set(bytes, uri);
  return uri;
}
