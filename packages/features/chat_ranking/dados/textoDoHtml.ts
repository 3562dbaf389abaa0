import { decodeHTMLStrict } from 'entities/lib/decode.js';

/** Of elements that texts are made of. Anything else in such brackets, like "<nome>", somebody has typed. */
const ELEMENTO =
  'a|abbr|address|article|aside|b|big|blockquote|body|br|button|center|cite|code|col|colgroup|dd|del|div|dl|dt|em|' +
  'figure|font|footer|form|h[1-6]|head|header|hr|html|i|iframe|img|input|ins|label|li|link|main|mark|meta|o:p|ol|p|' +
  'pre|q|s|script|section|small|span|strike|strong|style|sub|sup|svg|table|tbody|td|tfoot|th|thead|title|tr|tt|u|ul';
/** No part of it looks further than the next bracket: it must not take longer the more of them a message has. */
const MARCACAO = new RegExp(
  `<!--[\\s\\S]*?(?:-->|$)|<!doctype[^<>]*>|</?(?:${ELEMENTO})(?:[\\s/][^<>]*)?>`,
  'gi',
);

/** A message's text as people read it. What others wrote is a text and nothing else, whatever it holds. */
export const textoDoHtml = (html: string): string => decodeHTMLStrict(html.replace(MARCACAO, ''));

/**
 * What people type is text for every reader of the message, also where it looks like HTML. All else stays as it is:
 * some read messages as plain text.
 */
export const htmlDoTexto = (texto: string): string =>
  texto.replace(/&(?=#?\w+;)|<(?=[a-z/!?])/gi, (sinal) => (sinal === '&' ? '&amp;' : '&lt;'));
