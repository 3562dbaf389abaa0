import { tabelas } from './tabelas';

export type CodigoDoIdioma = keyof typeof tabelas;
/** Has a name so that the compiler tells it, instead of hundreds of keys, where it refuses one. */
interface Textos extends Readonly<(typeof tabelas)['pt-br']> {}
export type ChaveDeTraducao = keyof Textos;

let idioma: CodigoDoIdioma = 'pt-br';

export const idiomaEmUso = (): CodigoDoIdioma => idioma;

export const usarIdioma = (novo: CodigoDoIdioma): void => {
  idioma = novo;
};

/** The app's language for a device's or a user's language code, such as "pt-br". */
export function idiomaDoSistema(codigo: string): CodigoDoIdioma {
  const lingua = codigo.split('-')[0];
  return lingua === 'pt' ? 'pt-br' : lingua === 'es' ? 'es-es' : 'en-gb';
}

/** The text of a key in the current language. Call it while drawing: a text that is kept stays in its language. */
export const translate = (chave: ChaveDeTraducao): string => tabelas[idioma][chave];

/**
 * The text of a key that is made from a word of the back-end, which may be new to this app:
 *
 *   traducaoSeHouver(status.toLowerCase()) ?? status
 */
export const traducaoSeHouver = (chave: string): string | undefined =>
  Object.hasOwn(tabelas[idioma], chave) ? translate(chave as ChaveDeTraducao) : undefined;

/** Fills "{0}", "{1}" … with the values, in their order. */
export const preencherParametros = (texto: string, valores: readonly string[]): string =>
  valores.reduce((cheio, valor, indice) => cheio.replaceAll(`{${indice}}`, () => valor), texto);
