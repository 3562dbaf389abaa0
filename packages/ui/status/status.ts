import { type ChaveDeTraducao, traducaoSeHouver } from '#/core/i18n/traducoes';
import { AppPalette } from '#/ui/paleta';

const CORES = new Map<string, string>(Object.entries(AppPalette.status));

/** By the back-end's word, exactly as it writes it; grey for one that the app doesn't know. */
export const corDoStatus = (status: string): string => CORES.get(status) ?? AppPalette.status.padrao;

/** Said of something that is under way, this word needs another text than as a title. */
const TEXTOS: Readonly<Record<string, ChaveDeTraducao>> = { autorizacao: 'em_autorizacao' };

/** A word that the app doesn't know is still the back-end's answer, and says more than none. */
export function textoDoStatus(status: string): string {
  const chave = status.toLowerCase();
  return traducaoSeHouver(TEXTOS[chave] ?? chave) ?? status;
}
