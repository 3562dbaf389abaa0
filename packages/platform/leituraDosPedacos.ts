import type { Leitura } from './arquivos.tipos';
import { lugarPara } from './lugarPara';

/** A piece of a file. Long ones are blobs, which the browser leaves on its disk until somebody reads them. */
export type Bytes = Uint8Array<ArrayBuffer> | Blob;

export const tamanhoDe = (bytes: Bytes): number => (bytes instanceof Blob ? bytes.size : bytes.length);

/** Reads a file that consists of these pieces. */
export function leituraDosPedacos(pedacos: readonly Bytes[]): Leitura {
  let tamanho = 0;
  const lugares = pedacos.map((bytes) => {
    const inicio = tamanho;
    tamanho += tamanhoDe(bytes);
    return { bytes, inicio, fim: tamanho };
  });
  return {
    tamanho,
    ler(inicio, fim, usados) {
      const lidos = lugarPara(Math.min(fim, tamanho) - inicio, usados);
      for (const lugar of lugares) {
        if (lugar.fim <= inicio || lugar.inicio >= fim) continue;
        const de = Math.max(inicio, lugar.inicio);
        const parte = [de - lugar.inicio, Math.min(fim, lugar.fim) - lugar.inicio] as const;
        const { bytes } = lugar;
        lidos.set(
          bytes instanceof Blob ? lerSemEspera(bytes.slice(...parte)) : bytes.subarray(...parte),
          de - inicio,
        );
      }
      return lidos;
    },
  };
}

/** Reads a blob at once. Browsers can only do that with such a request, which gives a letter for each byte. */
function lerSemEspera(blob: Blob): Uint8Array {
  const endereco = URL.createObjectURL(blob);
  try {
    const pedido = new XMLHttpRequest();
    pedido.open('GET', endereco, false);
    pedido.overrideMimeType('text/plain; charset=x-user-defined');
    pedido.send();
    const letras = pedido.responseText;
    const bytes = new Uint8Array(letras.length);
    for (let i = 0; i < letras.length; i++) bytes[i] = letras.charCodeAt(i);
    return bytes;
  } finally {
    URL.revokeObjectURL(endereco);
  }
}
