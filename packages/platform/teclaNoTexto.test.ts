import { expect, test } from 'vitest';
import { valorMonetarioInputFormatter } from '#/ui/valorMonetario';
import { teclaNoTexto } from './teclaNoTexto';

/**
 * Types into a phone's field. The app's answer to a key comes `atraso` keys later, and the phone drops it if there was
 * another key meanwhile. "<" deletes the last character.
 */
function digitar(
  teclas: string,
  atraso: (tecla: number) => number,
  mascara: (a: string, n: string) => string,
) {
  let naTela = '';
  let valor = '';
  let digitado = '';
  [...teclas].forEach((tecla, indice) => {
    naTela = tecla === '<' ? naTela.slice(0, -1) : naTela + tecla;
    const texto = teclaNoTexto(valor, digitado, naTela);
    digitado = naTela;
    valor = mascara(valor, texto);
    if (atraso(indice) === 0) naTela = valor;
  });
  return valor;
}

const ATRASOS: readonly [string, (tecla: number) => number][] = [
  ['each by one key', () => 1],
  ['the second one by one key', (tecla) => (tecla === 1 ? 1 : 0)],
  ['the third one by one key', (tecla) => (tecla === 2 ? 1 : 0)],
  ['every other one', (tecla) => tecla % 2],
  ['every third one by two keys', (tecla) => (tecla % 3 === 0 ? 0 : 2)],
];

test.each(ATRASOS)('an amount is what people typed, if the app answers late: %s', (_, atraso) => {
  const typed = ['4500', '5', '105', '20000', '123456789', '4500<', '45<<900', '1<2', '45000<<<<<', '1005<0'];
  const valores = (quando: (tecla: number) => number) =>
    typed.map((teclas) => digitar(teclas, quando, valorMonetarioInputFormatter));
  expect(valores(() => 0).slice(0, 4)).toEqual(['45,00', '0,05', '1,05', '200,00']);
  expect(valores(atraso)).toEqual(valores(() => 0));
});

test('a key in the middle changes the same place, and a pasted text counts as it is', () => {
  expect(teclaNoTexto('1.234,56', '1234,56', '12934,56')).toBe('1.2934,56');
  expect(teclaNoTexto('12,34', '1234', 'R$ 9,00')).toBe('R$ 9,00');
  // The last message has just been sent, and its field is still being emptied.
  expect(teclaNoTexto('', 'Bom dia', 'Bom dia!')).toBe('!');
});
