/*
 * Checks both directions between HTML and text: reading drops known elements and comments and
 * decodes entities, and a typed text must survive escaping and reading unchanged.
 */
import { expect, test } from 'vitest';
import { htmlDoTexto, textoDoHtml } from './textoDoHtml';

test.each([
  ['<p>Seu voo</p><p>&eacute; &agrave;s 7h &amp; meia</p>', 'Seu vooé às 7h & meia'],
  ['Assento <b class="x">14C</b><br/>', 'Assento 14C'],
  ['&lt;b&gt; não é <!-- nem isto --> marcação', '<b> não é  marcação'],
  [
    '2 < 3 e 3 > 2 <3 AT&T https://a.com?x=1&copy=2\nok',
    '2 < 3 e 3 > 2 <3 AT&T https://a.com?x=1&copy=2\nok',
  ],
  ['<img src=x onerror="alert(1)">oi', 'oi'],
  ['Assine como <nome> <sobrenome>', 'Assine como <nome> <sobrenome>'],
])('%j reads %j', (html, texto) => {
  expect(textoDoHtml(html)).toBe(texto);
});

test('texts with many beginnings of elements don’t take long to read', () => {
  // None of these beginnings is ever closed, so nothing is removed. The escaped one is decoded
  // only after markup is gone, so it stays as text, and just its entity gets shorter.
  for (const inicio of ['<a ', '<!doctype ', '&lt;!-- ']) {
    const muitos = inicio.repeat(60_000);
    expect(textoDoHtml(muitos).length).toBe(muitos.replaceAll('&lt;', '<').length);
  }
  // An unclosed comment runs to the end of the text, so only the first word is left.
  expect(textoDoHtml('oi<!-- '.repeat(60_000))).toBe('oi');
});

test.each([
  ['<texto> e <b>negrito</b>', '&lt;texto> e &lt;b>negrito&lt;/b>'],
  ['<svg onload=alert(1)><!--', '&lt;svg onload=alert(1)>&lt;!--'],
  ['&lt; e &amp;amp; e &#60;', '&amp;lt; e &amp;amp;amp; e &amp;#60;'],
  ['2 < 3, <3, AT&T?x=1&y=2', '2 < 3, <3, AT&T?x=1&y=2'],
])('%j is sent as %j, and read as it was typed', (digitado, html) => {
  expect(htmlDoTexto(digitado)).toBe(html);
  expect(textoDoHtml(html)).toBe(digitado);
});
