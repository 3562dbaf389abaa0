/** Letters of a name. Systems take 255 bytes, and a letter has up to four. */
const MAXIMO = 60;

/**
 * The name for a downloaded file: the one that the server gives in "content-disposition", or else the end of its address.
 * It leads to no other folder.
 */
export function nomeDoDownload(disposicao: string | null, endereco: string): string {
  const [, dado] =
    /;\s*filename\*\s*=\s*[\w-]*'[^']*'([^;]+)/i.exec(disposicao ?? '') ??
    /;\s*filename\s*=\s*"((?:[^"\\]|\\.)+)"/i.exec(disposicao ?? '') ??
    /;\s*filename\s*=\s*([^";]+)/i.exec(disposicao ?? '') ??
    [];
  const nome = decifrar(dado ?? new URL(endereco).pathname)
    .split(/[/\\]/)
    .at(-1)
    ?.replace(/\p{Cc}|^[.\s]+/gu, '')
    .trim();
  return [...(nome || 'arquivo')].slice(-MAXIMO).join('');
}

/** Headers have room only for single bytes: servers write "ó" as "%C3%B3", or as its two bytes. */
function decifrar(texto: string): string {
  try {
    return decodeURIComponent(texto.replace(/[\x80-\xff]/g, (byte) => `%${byte.charCodeAt(0).toString(16)}`));
  } catch {
    return texto;
  }
}
