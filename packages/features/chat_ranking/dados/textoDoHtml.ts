import { decodeHTMLStrict } from 'entities/lib/decode.js';

/** The elements that count as markup. Anything else in such brackets, like "<nome>", was typed by somebody. */
const ELEMENTO =
  'a|abbr|address|article|aside|b|big|blockquote|body|br|button|center|cite|code|col|colgroup|dd|del|div|dl|dt|em|' +
  'figure|font|footer|form|h[1-6]|head|header|hr|html|i|iframe|img|input|ins|label|li|link|main|mark|meta|o:p|ol|p|' +
  'pre|q|s|script|section|small|span|strike|strong|style|sub|sup|svg|table|tbody|td|tfoot|th|thead|title|tr|tt|u|ul';
/**
 * Matches markup. No part of it searches beyond the next bracket: otherwise a message with many
 * brackets would take very long.
 */
const MARCACAO = new RegExp(
  `<!--[\\s\\S]*?(?:-->|$)|<!doctype[^<>]*>|</?(?:${ELEMENTO})(?:[\\s/][^<>]*)?>`,
  'gi',
);

/** A message's text without markup. */
export const textoDoHtml = (html: string): string => decodeHTMLStrict(html.replace(MARCACAO, ''));

/**
 * Escapes what would be read as HTML in a typed text. The other characters stay, since some readers
 * show messages as plain text.
 */
export const htmlDoTexto = (texto: string): string =>
  texto.replace(/&(?=#?\w+;)|<(?=[a-z/!?])/gi, (sinal) => (sinal === '&' ? '&amp;' : '&lt;'));
