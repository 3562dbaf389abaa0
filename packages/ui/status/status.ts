import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { AppPalette } from '#/ui/paleta';

/** By the back-end's word, exactly as it writes it; grey for one that the app doesn't know. */
export const corDoStatus = (status: string): string =>
  new Map(Object.entries(AppPalette.status)).get(status) ?? AppPalette.status.padrao;

/** Whether a word of the back-end, taken as a key, has no text in the current language. */
export const traducaoAusente = (palavra: string): boolean => {
  const texto: unknown = translate(palavra as ChaveDeTraducao);
  return typeof texto !== 'string' || texto === '';
};

export function textoDoStatus(status: string): string {
  const chave = status.toLowerCase();
  return traducaoAusente(chave)
    ? `${translate('desconhecido')}: ${status}`
    : translate(chave as ChaveDeTraducao);
}
