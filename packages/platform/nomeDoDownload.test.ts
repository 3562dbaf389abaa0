/*
 * Checks which name a download gets from its header or, failing that, from its address.
 */
import { expect, test } from 'vitest';
import { nomeDoDownload } from './nomeDoDownload';

const ENDERECO = 'https://web.exemplo/travel/Relat%C3%B3rio%20de%20mar%C3%A7o.zip?id=3';

// Names are cut from the front, so the ending survives: of 300 "é" and ".zip", the last 60 letters
// are 56 "é" and ".zip". A name of dots alone leaves nothing, and "arquivo" takes its place.
test.each([
  ['attachment; filename="plain.csv"; filename*=UTF-8\'\'Relat%C3%B3rio.zip', 'Relatório.zip'],
  ['attachment; filename="50% do relatório; final.zip"', '50% do relatório; final.zip'],
  ['attachment; filename="Relat\u00c3\u00b3rio.zip"', 'Relatório.zip'],
  ['attachment; filename=Relatório.zip; size=3', 'Relatório.zip'],
  ['attachment; filename="..\\..\\Documents\\a.zip"', 'a.zip'],
  ["attachment; filename*=UTF-8''..%2F..%2F.hidden%00.zip", 'hidden.zip'],
  [`attachment; filename="${'é'.repeat(300)}.zip"`, `${'é'.repeat(56)}.zip`],
  ['attachment; filename=".."', 'arquivo'],
  ['attachment', 'Relatório de março.zip'],
  [null, 'Relatório de março.zip'],
])('%s', (disposicao, nome) => {
  expect(nomeDoDownload(disposicao, ENDERECO)).toBe(nome);
});
