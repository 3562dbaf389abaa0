import { idiomaEmUso } from '#/core/i18n/traducoes';

/** The app's language in the form that the back-end's tips need: "pt-br" → "pt_BR". */
export function idiomaDaConsulta(): string {
  const [lingua = '', pais = ''] = idiomaEmUso().split('-');
  return `${lingua}_${pais.toUpperCase()}`;
}
