/*
 * Tries the searchable selection in a real browser: what it offers, the ways to choose, the
 * keyboard, leaving with a wrong text, and options that come late. The tests type into the
 * combobox and then compare the listed options, the field's text and the value in one shared form,
 * which has to start anew before each test.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { Button } from 'react-native';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Formulario } from '#/core/formularios/Formulario';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { fecharTodas, mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { SelecaoPesquisavel } from './SelecaoPesquisavel';

interface Valores {
  readonly empresa: { readonly id: number; readonly nome: string } | undefined;
}
/**
 * The rule reports a missing company, so leaving the field without a choice yields a message.
 */
const formulario = new Formulario<Valores>(
  { empresa: { rotulo: 'empresa', regra: (empresa) => (empresa ? undefined : 'campo_invalido') } },
  { empresa: undefined },
);
beforeEach(() => formulario.recomecar());
afterEach(() => {
  fecharTodas();
  cleanup();
});

/**
 * The index becomes the id, and the order matters: the tests expect "ABC Viagens" at index 1.
 */
const EMPRESAS = ['Cabo Verde', 'ABC Viagens', 'Delta'].map((nome, id) => ({ id, nome }));
/**
 * The button gives the Tab key somewhere to go after the field.
 */
const selecao = (opcoes: typeof EMPRESAS) => (
  <>
    <SelecaoPesquisavel formulario={formulario} nome="empresa" opcoes={opcoes} textoDe={({ nome }) => nome} />
    <Button title="Entrar" />
  </>
);
const campo = () => screen.getByRole('combobox');
const oferecidas = () => screen.queryAllByRole('option').map(({ textContent }) => textContent);
const digitar = (texto: string) => page.getByRole('combobox').fill(texto);

// "Ab" is found inside "Cabo Verde" and at the start of "ABC Viagens", whatever the case. One
// letter is too short, so the list empties.
test('offers the options that contain the typed letters, from two letters on', async () => {
  renderComSobreposicoes(selecao(EMPRESAS));
  await digitar('Ab');
  await waitFor(() => expect(oferecidas()).toEqual(['Cabo Verde', 'ABC Viagens']));
  await digitar('a');
  await waitFor(() => expect(oferecidas()).toEqual([]));
});

// After "ab" the first suggestion, index 0, is marked. One ArrowDown therefore moves to "ABC
// Viagens", and Enter takes it.
test.each([
  ['a tap', () => userEvent.click(screen.getByText('ABC Viagens'))],
  ['the keyboard', () => userEvent.keyboard('{ArrowDown}{Enter}')],
  ['writing its whole name', () => digitar('ABC Viagens')],
])('%s chooses', async (_, escolher) => {
  renderComSobreposicoes(selecao(EMPRESAS));
  await digitar('ab');
  await screen.findByText('ABC Viagens');
  await escolher();
  // Compares identity: the form must hold the very object from the options, not a copy.
  expect(formulario.valores.empresa).toBe(EMPRESAS[1]);
  await userEvent.tab();
  expect(campo()).toHaveProperty('value', 'ABC Viagens');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('the arrow keys mark an option for screen readers and keep it in sight; Escape closes only the list', async () => {
  // All 300 names contain "em", so a suggestion's index equals its id, and twelve presses from
  // index 0 end at "Empresa 12".
  const muitas = Array.from({ length: 300 }, (_, id) => ({ id, nome: `Empresa ${id}` }));
  renderComSobreposicoes();
  void mostrar(selecao(muitas), { tipo: 'dialogo' });
  await userEvent.click(await screen.findByRole('combobox', { name: 'Empresa' }));
  await userEvent.keyboard('em{ArrowDown>12/}');
  const ativa = () => document.getElementById(campo().getAttribute('aria-activedescendant') ?? '');
  await waitFor(() => {
    expect(ativa()?.textContent).toBe('Empresa 12');
    const lista = screen.getByRole('listbox').getBoundingClientRect();
    const { top, bottom } = (ativa() as HTMLElement).getBoundingClientRect();
    expect([top >= lista.top, bottom <= lista.bottom]).toEqual([true, true]);
  });
  // The first Escape must stay within the field; only the second may reach the dialog.
  await userEvent.keyboard('{Escape}');
  expect(screen.queryByRole('listbox')).toBeNull();
  expect(campo()).toBe(document.activeElement);
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

test.each([
  ['', 'Preencha este campo'],
  ['Gama', 'Confira o campo Empresa'],
])('leaving the field with "%s" removes the choice and says what is wrong', async (texto, falha) => {
  renderComSobreposicoes(selecao(EMPRESAS));
  // Typing the whole name chooses Delta, so the next text has a choice to remove.
  await digitar('Delta');
  await digitar(texto);
  await userEvent.tab();
  // Tab skips the options and lands on the button.
  expect(document.activeElement?.textContent).toBe('Entrar');
  expect(formulario.valores.empresa).toBeUndefined();
  expect((await screen.findByRole('alert')).textContent).toBe(falha);
});

test('options that arrive while somebody types are searched, too', async () => {
  const tela = renderComSobreposicoes(selecao([]));
  await digitar('del');
  expect(oferecidas()).toEqual([]);
  // Nothing is typed again: the new options alone must bring up the suggestion.
  tela.atualizar(selecao(EMPRESAS));
  await waitFor(() => expect(oferecidas()).toEqual(['Delta']));
});
