/*
 * Tests the listeners that the imported module puts on the document: the dimming under a finger,
 * the tap given back to what was touched first, and the space key. The listeners stay for all the
 * tests, while the body is emptied after each.
 */
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import './respostaAoToque';

afterEach(() => document.body.replaceChildren());

const elemento = (seletor: string) => document.querySelector(seletor) as HTMLElement;

test('what can be tapped dims under a finger, but no longer once it scrolls', () => {
  document.body.innerHTML = '<div tabindex="0"><b>Plano</b></div><input tabindex="0"><p>Texto</p>';
  const tocar = (seletor: string) =>
    elemento(seletor).dispatchEvent(new Event('pointerdown', { bubbles: true }));
  // Neither dims: fields are excluded in spite of their `tabindex`, and the paragraph has nothing
  // around it that can be tapped.
  tocar('input');
  tocar('p');
  expect(document.getAnimations()).toEqual([]);
  // The finger lands on the text inside; `closest` finds the row around it.
  tocar('b');
  expect(document.getAnimations()).toHaveLength(1);
  document.dispatchEvent(new Event('pointercancel'));
  expect(document.getAnimations()).toEqual([]);
});

/**
 * Pushes the button 90 pixels down, so that the pointer is released outside it and the browser's
 * own click misses it.
 */
const mover = (voo: HTMLElement) => voo.setAttribute('style', 'margin-top: 90px');
test.each([
  ['a button that moves away under the finger is tapped', mover, ['voo']],
  ['a button that disappears isn’t', (voo: HTMLElement) => voo.setAttribute('style', 'display: none'), []],
  [
    'a button that shows something else by then isn’t',
    (voo: HTMLElement) => {
      // The move makes the click miss. Then `devolver` finds another text than at the touch and
      // drops the tap.
      mover(voo);
      voo.textContent = 'Outro voo';
    },
    [],
  ],
])('%s', async (_, mudar, esperados) => {
  document.body.innerHTML = '<div id="voo" tabindex="0">Voo</div><div id="taxi" tabindex="0">Táxi</div>';
  const tocados: string[] = [];
  document.body.onclick = ({ target }) => {
    if (target instanceof Element && target.id) tocados.push(target.id);
  };
  const voo = elemento('#voo');
  // Runs after the module's listener, which captures at the document. So the place and the text
  // are noted before the change.
  voo.addEventListener('pointerdown', () => mudar(voo));
  await userEvent.click(voo);
  expect(tocados).toEqual(esperados);
  tocados.length = 0;
  // Whatever became of the last tap, the next one must reach its own target, once.
  await userEvent.click(elemento('#taxi'));
  expect(tocados).toEqual(['taxi']);
});

test('the space key chooses what can be chosen, and otherwise writes or scrolls', async () => {
  document.body.innerHTML = ['radio', 'checkbox', 'tab', 'link']
    .map((papel) => `<div role="${papel}" tabindex="0">x</div>`)
    .join('<input type="text">');
  const escolhidos: (string | null)[] = [];
  document.body.onclick = ({ target }) => {
    if (target instanceof HTMLElement) escolhidos.push(target.role);
  };
  for (const alvo of document.querySelectorAll<HTMLElement>('[tabindex], input')) {
    alvo.focus();
    await userEvent.keyboard(' ');
  }
  // The link isn't among the roles that the space key chooses, and in the field the key writes a
  // space.
  expect(escolhidos).toEqual(['radio', 'checkbox', 'tab']);
  expect(document.querySelector('input')?.value).toBe(' ');
});
