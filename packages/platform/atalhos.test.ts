/*
 * Plays the phone's shortcut events by hand, through the listener that the module registers as it
 * loads, and checks that none is lost or repeated.
 */
import { expect, test, vi } from 'vitest';
import type { Atalhos } from './atalhos.tipos';

const telefone = vi.hoisted(() => ({ escolher: (_: { readonly id: string }) => {} }));
vi.mock('expo-quick-actions', () => ({
  initial: { id: 'chats' },
  setItems: async () => {},
  addListener(ouvinte: typeof telefone.escolher) {
    telefone.escolher = ouvinte;
  },
}));

const doTelefone = './atalhos.ts';
const { atalhos } = (await import(/* @vite-ignore */ doTelefone)) as { atalhos: Atalhos };

test('each shortcut is opened once, also one that people choose before there are screens', () => {
  const abertos: string[] = [];
  const ouvir = () => atalhos.ouvir((tipo) => abertos.push(tipo));
  const parar = ouvir();
  telefone.escolher({ id: 'pesquisa' });
  parar();
  telefone.escolher({ id: 'add_despesa_comprovante' });
  expect(abertos).toEqual(['chats', 'pesquisa']);
  // This listener gets the waiting shortcut at once, before it is removed again; the next one must
  // not hear of it a second time.
  ouvir()();
  ouvir();
  expect(abertos).toEqual(['chats', 'pesquisa', 'add_despesa_comprovante']);
});
