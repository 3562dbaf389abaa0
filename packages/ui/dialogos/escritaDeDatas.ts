import type { DataHora } from '#/base/DataHora';
import { idiomaEmUso } from '#/core/i18n/traducoes';

const UM_DOMINGO = Date.UTC(2024, 0, 7);
const DIA = 24 * 60 * 60 * 1000;

/** Writes months and days for the calendar, in the app's language. */
export function escritaDeDatas() {
  const formatar = (opcoes: Intl.DateTimeFormatOptions) => {
    const formato = new Intl.DateTimeFormat(idiomaEmUso(), { ...opcoes, timeZone: 'UTC' });
    return ({ relogio }: Pick<DataHora, 'relogio'>) => formato.format(relogio);
  };
  const diaDaSemana = formatar({ weekday: 'short' });
  return {
    /** "março de 2024" */
    mes: formatar({ month: 'long', year: 'numeric' }),
    /** "5 de março de 2024" */
    dia: formatar({ day: 'numeric', month: 'long', year: 'numeric' }),
    /** Sunday first. */
    diasDaSemana: Array.from({ length: 7 }, (_, dia) =>
      diaDaSemana({ relogio: UM_DOMINGO + dia * DIA }).slice(0, 3),
    ),
  };
}
