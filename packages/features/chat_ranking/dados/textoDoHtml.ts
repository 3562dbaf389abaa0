import { decodeHTMLStrict } from 'entities/lib/decode.js';

const MARCACAO = /<!--[\s\S]*?-->|<[/!]?[a-z][^>]*>/gi;

/** A message's text as people read it. What others wrote is a text and nothing else, whatever it holds. */
export const textoDoHtml = (html: string): string => decodeHTMLStrict(html.replace(MARCACAO, ''));
