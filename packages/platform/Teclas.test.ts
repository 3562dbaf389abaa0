/*
 * Checks that `Teclas` recovers what people typed when the app's answers reach a phone's field too
 * late. `digitar` plays both sides: the phone's text and the app's value drift apart whenever an
 * answer is late, and each key is sent with the text the phone shows. The tests mostly run the
 * same keys with late answers and expect the result that punctual answers give. Time is simulated,
 * so nothing waits.
 */
import { expect, test } from 'vitest';
import { EscritaLivre } from '#/base/Escrita';
import { valorMonetarioInputFormatter } from '#/ui/valorMonetario';
import { Teclas } from './Teclas';

type Mascara = (antes: string, novo: string) => string;
const semMascara: Mascara = (_, novo) => novo;

/**
 * Types into a phone's field, and gives the text that it holds in the end. The app's answer to a key comes in time, or
 * after the next key: then the phone drops it. "<" deletes the last character. After a while, "[" selects the whole
 * text for the next key, and "~" writes "ok" in one go. "↑" sends the text, and the app empties the field. From "…" on,
 * the app is busy, and hears of the keys two seconds late.
 */
function digitar(
  teclas: string,
  emTempo: (tecla: number) => boolean,
  mascara: Mascara,
  inicial = '',
): string {
  const campo = new Teclas();
  let valor = inicial;
  // What the phone shows, which may lag behind `valor`, what the app holds. Keys build on this
  // one.
  let naTela = inicial;
  let agora = 0;
  const escrita = {
    ler: () => valor,
    escrever: (novo: string) => {
      valor = mascara(valor, novo);
    },
  };
  let selecionado = false;
  let atraso = 0;
  [...teclas].forEach((tecla, indice) => {
    const espera = { '[': 1_200, '~': 400, '↑': 400 }[tecla] ?? 100;
    agora += espera;
    // After a longer pause the phone has caught up with the app, even if the last answers were
    // late.
    if (espera > 100) naTela = valor;
    if (tecla === '[') selecionado = true;
    else if (tecla === '↑') valor = '';
    else if (tecla === '…') atraso = 2_000;
    else {
      // A key typed over a selection starts from an empty text, so "<" then deletes all of it.
      const antes = selecionado ? '' : naTela;
      selecionado = false;
      naTela = tecla === '<' ? antes.slice(0, -1) : antes + (tecla === '~' ? 'ok' : tecla);
      // The first time is when the key was pressed, the second when the app hears of it. They
      // differ only after "…".
      campo.receber(naTela, escrita, agora, agora + atraso);
    }
    if (emTempo(indice)) naTela = valor;
  });
  return valor;
}

/**
 * Keys are counted from 0, so the second one has the index 1. Each function tells whether the
 * answer to that key comes in time.
 */
const ATRASOS: readonly [string, (tecla: number) => boolean][] = [
  ['each', () => false],
  ['the second one', (tecla) => tecla !== 1],
  ['the third one', (tecla) => tecla !== 2],
  ['every other one', (tecla) => tecla % 2 === 0],
  ['two of three', (tecla) => tecla % 3 === 0],
];

test.each(ATRASOS)('an amount is what people typed, if the app answers late: %s', (_, emTempo) => {
  const typed = ['4500', '5', '105', '20000', '123456789', '4500<', '45<<900', '1<2', '45000<<<<<', '1005<0'];
  const valores = (quando: (tecla: number) => boolean) =>
    typed.map((teclas) => digitar(teclas, quando, valorMonetarioInputFormatter));
  // These fixed amounts anchor the comparison below, which would also hold if both runs were wrong
  // in the same way.
  expect(valores(() => true).slice(0, 4)).toEqual(['45,00', '0,05', '1,05', '200,00']);
  expect(valores(emTempo)).toEqual(valores(() => true));
});

// Only the first key is answered in time. In "45…90<" the digits 4590 lose their last one, and 459
// reads as 4,59.
test.each([
  ['18…6', '1,86'],
  ['45…90', '45,90'],
  ['45…90<', '4,59'],
])('an amount is what people typed, if the app is busy for seconds after a key: %s', (teclas, esperado) => {
  expect(digitar(teclas, (tecla) => tecla === 0, valorMonetarioInputFormatter)).toBe(esperado);
});

test.each([
  ['an amount', '63,20', '[4500', '45,00', valorMonetarioInputFormatter],
  ['an amount that was typed before', '', '4500[45', '0,45', valorMonetarioInputFormatter],
  ['a name', 'Táxi', '[Café', 'Café', semMascara],
  ['a message like the one just sent', '', 'ok ↑~', 'ok', semMascara],
  ['a letter right after a message was sent', '', 'ola↑b', 'b', semMascara],
])('what is typed over a text replaces it: %s', (_, inicial, teclas, esperado, mascara) => {
  for (const [, emTempo] of ATRASOS) expect(digitar(teclas, emTempo, mascara, inicial)).toBe(esperado);
});

test('whatever people type and send, a late answer changes nothing', () => {
  // A fixed start gives the same "random" keys in each run, so a failure can be repeated.
  let semente = 1;
  const acaso = (ate: number) => {
    semente = (semente * 48_271) % 2_147_483_647;
    return semente % ate;
  };
  const algumas = (teclas: string) =>
    Array.from({ length: 1 + acaso(5) }, () => teclas[acaso(teclas.length)]).join('');
  for (let vez = 0; vez < 1_000; vez++) {
    // One bit for each key, and a set bit makes its answer late: 5 is 101 in binary, so keys 0 and
    // 2 are late. Eleven bits suffice, as the longest text has 5 + 1 + 5 keys.
    const atrasadas = acaso(2_048);
    const emTempo = (tecla: number) => !(atrasadas & (1 << tecla));
    const valor = algumas('0123456789<<<[') + algumas('0123456789<<<[');
    // Nobody deletes in a field that is just being emptied.
    const mensagem = `${algumas('ok <~[')}↑${algumas('ok [')}`;
    for (const [teclas, mascara, inicial] of [
      [valor, valorMonetarioInputFormatter, '63,20'],
      [mensagem, semMascara, ''],
    ] as const) {
      const esperado = digitar(teclas, () => true, mascara, inicial);
      const motivo = `${teclas}, late: ${atrasadas.toString(2)}`;
      expect(digitar(teclas, emTempo, mascara, inicial), motivo).toBe(esperado);
    }
  }
});

test('a key in the middle changes the same place, and a pasted text counts as it is', () => {
  // The pair holds the text as typed and as the app shows it. The second text arrives as if the
  // phone had never shown the app's version.
  const depoisDe = ([digitado, mostrado]: readonly [string, string], novo: string) => {
    const escrita = new EscritaLivre('', (texto) => (texto === digitado ? mostrado : texto));
    const campo = new Teclas();
    campo.receber(digitado, escrita);
    campo.receber(novo, escrita);
    return escrita.ler();
  };
  // The 9 was typed after the 2 in the unformatted text, and lands after the 2 in the formatted
  // one. This mask changes only the first text, so the result isn't grouped anew.
  expect(depoisDe(['1234,56', '1.234,56'], '12934,56')).toBe('1.2934,56');
  expect(depoisDe(['1234', '12,34'], 'R$ 9,00')).toBe('R$ 9,00');
});
