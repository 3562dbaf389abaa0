import enGb from '#/core/assets/i18n/en-gb.json';
import esEs from '#/core/assets/i18n/es-es.json';
import ptBr from '#/core/assets/i18n/pt-br.json';

/** Every key in use. The compiler refuses a key that is not there, and a language that lacks one. */
export type ChaveDeTraducao = keyof typeof ptBr;
export type CodigoDoIdioma = 'pt-br' | 'en-gb' | 'es-es';

const tabelas: Readonly<Record<CodigoDoIdioma, Readonly<Record<ChaveDeTraducao, string>>>> = {
  'pt-br': ptBr,
  'en-gb': enGb,
  'es-es': esEs,
};

let tabela = tabelas['pt-br'];

/** The app's language for a device's or a user's language code, such as "pt-BR". */
export function idiomaDoSistema(codigo: string): CodigoDoIdioma {
  const lingua = codigo.split('-')[0];
  return lingua === 'pt' ? 'pt-br' : lingua === 'es' ? 'es-es' : 'en-gb';
}

export const usarIdioma = (codigo: CodigoDoIdioma): void => {
  tabela = tabelas[codigo];
};

/** The text of a key in the current language. */
export const translate = (chave: ChaveDeTraducao): string => tabela[chave];

/** Fills "{0}", "{1}" … with the values, in their order. */
export const preencherParametros = (texto: string, valores: readonly string[]): string =>
  valores.reduce((cheio, valor, indice) => cheio.replaceAll(`{${indice}}`, () => valor), texto);
