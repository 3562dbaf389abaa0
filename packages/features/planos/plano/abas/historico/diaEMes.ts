import type { DataHora } from '#/base/DataHora';
import { idiomaEmUso } from '#/core/i18n/traducoes';

/** Writes a day as "5 de mar.", in the app's language. */
export const diaEMes = ({ relogio }: DataHora): string =>
  new Intl.DateTimeFormat(idiomaEmUso(), { day: 'numeric', month: 'short', timeZone: 'UTC' }).format(relogio);
