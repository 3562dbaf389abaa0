import { traducaoSeHouver } from '#/core/i18n/traducoes';
import { AppPalette } from '#/ui/paleta';

const CORES = new Map<string, string>(Object.entries(AppPalette.status));

/** By the back-end's word, exactly as it writes it; grey for one that the app doesn't know. */
export const corDoStatus = (status: string): string => CORES.get(status) ?? AppPalette.status.padrao;

/** A word that the app doesn't know is still the back-end's answer, and says more than none. */
export const textoDoStatus = (status: string): string => traducaoSeHouver(status.toLowerCase()) ?? status;
