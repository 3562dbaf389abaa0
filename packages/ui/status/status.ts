import { type ChaveDeTraducao, traducaoSeHouver } from '#/core/i18n/traducoes';
import { AppPalette } from '#/ui/paleta';

const CORES = new Map<string, string>(Object.entries(AppPalette.status));

/** The colour of a status, given the back-end's word for it. Unknown ones are grey. */
export const corDoStatus = (status: string): string => CORES.get(status) ?? AppPalette.status.padrao;

/** Statuses whose text isn't under their own word, since that key is already the title of a screen. */
const TEXTOS: Readonly<Record<string, ChaveDeTraducao>> = { autorizacao: 'em_autorizacao' };

/** The text of a status. For an unknown one it is the back-end's own word, which says more than nothing. */
export function textoDoStatus(status: string): string {
  const chave = status.toLowerCase();
  return traducaoSeHouver(TEXTOS[chave] ?? chave) ?? status;
}
