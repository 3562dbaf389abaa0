/*
 * Tests the field in a real browser, with keys, clipboard and composition sent as a user's would
 * be. `abrir` joins one form to the field and to an echo drawn by React, and the tests compare the
 * three: text in the field, text in the form, text in the echo. Snapshots taken during the `input`
 * event show what is settled before anything is drawn again.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { useSyncExternalStore } from 'react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { type Campo, Formulario } from '#/core/formularios/Formulario';
import { valorMonetarioInputFormatter } from '#/ui/valorMonetario';
import { Entrada } from './Entrada';

const navegador = cdp() as unknown as { send(comando: string, dados: object): Promise<unknown> };
afterEach(cleanup);

interface Nota {
  readonly texto: string;
}

function Eco({ formulario }: { readonly formulario: Formulario<Nota> }) {
  // Listens through `ouvirNaTela`, while the field itself uses `ouvir`. The echo may therefore
  // still show the old text when field and form already agree.
  const texto = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.valores.texto);
  return <Text>{`eco: ${texto}`}</Text>;
}

/** Draws a field, and beside it something that depends on its text. */
function abrir(texto = '', mascara?: Campo<Nota, 'texto'>['mascara']) {
  const formulario = new Formulario<Nota>({ texto: { rotulo: 'descricao' } }, { texto });
  const ler = () => formulario.valores.texto;
  // A mask gets the form's text from before the key as well as the new one, so it must run before
  // `alterar` stores anything.
  const escrever = (novo: string) => formulario.alterar('texto', mascara ? mascara(ler(), novo) : novo);
  const { ouvir, ouvirNaTela } = formulario;
  render(
    <>
      <Entrada aria-label="Nota" escrita={{ ler, escrever, ouvir, ouvirNaTela }} />
      <Eco formulario={formulario} />
    </>,
  );
  const campo = screen.getByRole<HTMLInputElement>('textbox');
  campo.focus();
  return { formulario, campo, ler, ir: (lugar: number) => campo.setSelectionRange(lugar, lugar) };
}
const eco = () => screen.getByText(/^eco: /).textContent;

test('a letter reaches the form at once, and what depends on it is drawn afterwards', async () => {
  const { campo, ler } = abrir('Feir');
  const noInstante = vi.fn(() => [campo.value, ler(), eco()]);
  // React listens at its root container, which the event reaches before the window. The snapshot
  // is thus taken after the field's own handler has run.
  addEventListener('input', noInstante, { once: true });
  await userEvent.keyboard('a');
  expect(noInstante).toHaveReturnedWith(['Feira', 'Feira', 'eco: Feir']);
  await expect.poll(eco).toBe('eco: Feira');
});

test('a text that the form sets replaces what was typed, and people go on typing after it', async () => {
  const { formulario, campo, ler } = abrir('Feira');
  await userEvent.keyboard(' de');
  act(() => formulario.alterar('texto', 'Visita'));
  expect([campo.value, eco()]).toEqual(['Visita', 'eco: Visita']);
  await userEvent.keyboard('s');
  expect([campo.value, ler()]).toEqual(['Visitas', 'Visitas']);
  act(() => formulario.recomecar());
  expect([campo.value, eco()]).toEqual(['Feira', 'eco: Feira']);
  // For the form this is the same text as before, but the field shows another one by now.
  await userEvent.keyboard('!');
  act(() => formulario.recomecar());
  expect(campo.value).toBe('Feira');
});

// Each row holds the text before, the cursor, the key, the text after and the new cursor. The
// cursor is counted from the end: typing 9 at 3 in "1.234,56" gives "1.2934,56" with five
// characters behind the cursor. The formatted "12.934,56" has nine, so the cursor goes to 9 - 5 =
// 4.
test.each([
  ['a digit at the end', '12,34', 5, '5', '123,45', 6],
  ['a digit in the middle', '1.234,56', 3, '9', '12.934,56', 4],
  ['a letter', '1.234,56', 3, 'x', '1.234,56', 3],
  ['a deleted digit', '1.234,56', 5, '{Backspace}', '123,56', 3],
])('a key formats the whole amount at once, and the cursor stays in its place: %s', async (...caso) => {
  const [, antes, lugar, tecla, depois, lugarDepois] = caso;
  const { campo, ler, ir } = abrir(antes, valorMonetarioInputFormatter);
  ir(lugar);
  const noInstante = vi.fn(() => campo.value);
  addEventListener('input', noInstante, { once: true });
  await userEvent.keyboard(tecla);
  expect(noInstante).toHaveReturnedWith(depois);
  expect([campo.value, ler(), campo.selectionStart]).toEqual([depois, depois, lugarDepois]);
});

test('an accent waits for its letter, even if the field refuses texts meanwhile', async () => {
  // This mask keeps letters only. It strips the lone "~", so the form stays at "Jo" while the
  // field has to go on showing "Jo~".
  const { campo, ler } = abrir('Jo', (_, novo) => novo.replace(/[^\p{L}]/gu, ''));
  const compor = (text: string) =>
    navegador.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  await compor('~');
  expect([campo.value, ler()]).toEqual(['Jo~', 'Jo']);
  await compor('ã');
  await navegador.send('Input.insertText', { text: 'ã' });
  // The "o" is kept and the "1" refused, which shows that the field is corrected again once the
  // composition is over.
  await userEvent.keyboard('o1');
  expect([campo.value, ler()]).toEqual(['João', 'João']);
  // An accent that is committed without a letter has nothing left to wait for, so the field falls
  // back to the form's text.
  await compor('~');
  await navegador.send('Input.insertText', { text: '~' });
  expect([campo.value, ler()]).toEqual(['João', 'João']);
});

test('people can undo, cut and paste', async () => {
  const { campo, ler } = abrir('Visita a clientes');
  campo.setSelectionRange(0, 7);
  await userEvent.cut();
  expect([campo.value, ler()]).toEqual(['a clientes', 'a clientes']);
  await userEvent.keyboard('{End} ');
  await userEvent.paste();
  expect([campo.value, ler()]).toEqual(['a clientes Visita ', 'a clientes Visita ']);
  // One step back each for the paste, the space and the cut. The form must follow, although no key
  // was pressed.
  document.execCommand('undo');
  document.execCommand('undo');
  document.execCommand('undo');
  expect([campo.value, ler()]).toEqual(['Visita a clientes', 'Visita a clientes']);
});
