import { aosPoucos } from '#/base/aosPoucos';

const prontas = new WeakMap<Uint8Array, string>();
/** Pictures of other kinds work, too: every platform looks at the bytes. */
const INICIO = 'data:image/jpeg;base64,';
/** How many bytes are converted at a time. Three bytes become four letters, so a multiple of three needs no padding. */
const PEDACO = 3 * 0x2000;

function pedacoDe(bytes: Uint8Array, inicio: number): string {
  const parte = bytes.subarray(inicio, inicio + PEDACO) as ArrayLike<number>;
  // Not `fromCharCode(...parte)`, which takes phones twelve times as long.
  return btoa(String.fromCharCode.apply(null, parte as number[]));
}

/**
 * An address from which a small picture, such as a logo, can be shown. Equal pictures have equal addresses, so one that
 * is loaded again doesn't flicker.
 */
export function uriDaImagem(bytes: Uint8Array): string {
  let uri = prontas.get(bytes);
  if (uri) return uri;
  uri = INICIO;
  for (let i = 0; i < bytes.length; i += PEDACO) uri += pedacoDe(bytes, i);
  prontas.set(bytes, uri);
  return uri;
}

/** Like `uriDaImagem`, for photos. Converting them takes phones a while, and this lets the screen react meanwhile. */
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
