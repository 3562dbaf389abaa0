import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { AppPalette } from '#/ui/paleta';

/** By the back-end's word, exactly as it writes it; grey for one that the app doesn't know. */
export const corDoStatus = (status: string): string =>
  new Map(Object.entries(AppPalette.status)).get(status) ?? AppPalette.status.padrao;

export const textoDoStatus = (status: string): string =>
  traducaoSeHouver(status.toLowerCase()) ?? `${translate('desconhecido')}: ${status}`;
