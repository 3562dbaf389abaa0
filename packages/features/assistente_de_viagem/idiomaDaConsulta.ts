import { idiomaEmUso } from '#/core/i18n/traducoes';

/** The app's language as the back-end's tips name it: "pt-br" → "pt_BR" */
export function idiomaDaConsulta(): string {
  const [lingua = '', pais = ''] = idiomaEmUso().split('-');
  return `${lingua}_${pais.toUpperCase()}`;
}
