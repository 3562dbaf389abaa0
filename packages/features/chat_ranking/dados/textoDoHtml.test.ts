import { expect, test } from 'vitest';
import { textoDoHtml } from './textoDoHtml';

test.each([
  ['<p>Seu voo</p><p>&eacute; &agrave;s 7h &amp; meia</p>', 'Seu vooé às 7h & meia'],
  ['Assento <b class="x">14C</b><br/>', 'Assento 14C'],
  ['&lt;b&gt; não é <!-- nem isto --> marcação', '<b> não é  marcação'],
  [
    '2 < 3 e 3 > 2 <3 AT&T https://a.com?x=1&copy=2\nok',
    '2 < 3 e 3 > 2 <3 AT&T https://a.com?x=1&copy=2\nok',
  ],
  ['<img src=x onerror="alert(1)">oi', 'oi'],
])('%j reads %j', (html, texto) => {
  expect(textoDoHtml(html)).toBe(texto);
});
