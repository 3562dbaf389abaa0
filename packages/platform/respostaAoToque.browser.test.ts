import { afterEach, expect, test } from 'vitest';
import './respostaAoToque';

afterEach(() => document.body.replaceChildren());

test('what can be tapped answers a finger, and no longer once it scrolls', () => {
  document.body.innerHTML = '<div tabindex="0"><b>Plano</b></div><input tabindex="0"><p>Texto</p>';
  const tocar = (seletor: string) =>
    document.querySelector(seletor)?.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  tocar('input');
  tocar('p');
  expect(document.getAnimations()).toEqual([]);
  tocar('b');
  expect(document.getAnimations()).toHaveLength(1);
  document.dispatchEvent(new Event('pointercancel'));
  expect(document.getAnimations()).toEqual([]);
});
