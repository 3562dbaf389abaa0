/*
 * Tries the browser's share sheet first, and downloads the file through a link if that gives
 * false.
 */
import { naBorda } from './borda';
import type { ArquivoParaCompartilhar, Compartilhamento } from './compartilhamento.tipos';

export const compartilhamento: Compartilhamento = {
  compartilhar: (arquivo) =>
    naBorda(async () => {
      if (!(await entregar(arquivo))) baixar(arquivo);
    }),
};

/** Gives false if the browser can't share this file, or if the tap was too long ago. */
async function entregar({ uri, nome, tipo }: ArquivoParaCompartilhar): Promise<boolean> {
  const conteudo = await (await fetch(uri)).blob();
  const dados = { files: [new File([conteudo], nome, { type: tipo })] };
  // Where the browser has no `canShare`, the optional call gives undefined, which counts as no.
  if (!navigator.canShare?.(dados)) return false;
  try {
    await navigator.share(dados);
    return true;
  } catch (erro) {
    // The user closed the sheet: true, so no download follows. Other refusals give false and lead
    // to one.
    return erro instanceof DOMException && erro.name === 'AbortError';
  }
}

function baixar({ uri, nome }: ArquivoParaCompartilhar): void {
  const link = document.createElement('a');
  link.href = uri;
  link.download = nome;
  link.click();
}
