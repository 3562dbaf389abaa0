/*
 * Checks in a real browser when a sheet with a form closes at once and when it asks first. Each
 * test opens a sheet around the same small component, tries to leave, answers the question and
 * looks at the sheet and at what its promise gives. Pauses before the gestures let moving content
 * settle.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { EscritaLivre } from '#/base/Escrita';
import { useTexto } from '#/base/react';
import { Formulario } from '#/core/formularios/Formulario';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { fecharSobreposicoes, puxar, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { CampoDoFormulario } from './CampoDoFormulario';
import { usePerguntarAoFechar } from './usePerguntarAoSair';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

interface Nota {
  readonly nome: string;
}
/** Holds a text while the form is being sent. */
const aCaminho = new EscritaLivre();
/**
 * Any text in aCaminho counts as sending, so a test can start and end that state from outside the
 * component.
 */
function Anotar({ formulario }: { readonly formulario: Formulario<Nota> }) {
  usePerguntarAoFechar(formulario, useTexto(aCaminho) !== '');
  return <CampoDoFormulario formulario={formulario} nome="nome" />;
}

/** Waits until new content takes taps. */
const assentar = () => new Promise((pronto) => setTimeout(pronto, 400));
const tocar = async (nome: string) => {
  await assentar();
  await userEvent.click(await screen.findByRole('button', { name: nome }));
};

const puxarParaBaixo = async () => {
  await assentar();
  await puxar(screen.getByRole('heading', { name: 'Nota' }), { y: 250 });
};
/**
 * The point near the window's corner lies outside the sheet, so the click goes to whatever is
 * drawn there.
 */
const tocarAoLado = async () => {
  await assentar();
  await userEvent.click(document.elementFromPoint(5, 5) as Element, { position: { x: 5, y: 5 } });
};

test.each([
  ['its close button', () => tocar('Fechar')],
  ['the back button', () => userEvent.keyboard('{Escape}')],
  ['a tap beside it', tocarAoLado],
  ['a pull', puxarParaBaixo],
])('%s closes a sheet at once if nothing would be lost, and asks otherwise', async (_, sair) => {
  renderComSobreposicoes();
  // One form serves all three openings below, so what is typed in the second is still there in the
  // third.
  const formulario = new Formulario<Nota>({ nome: { rotulo: 'nome' } }, { nome: 'Táxi' });
  const abrir = async () => {
    const folha = exibirBottomSheetGlobal(<Anotar formulario={formulario} />, { titulo: 'Nota' });
    return { folha, campo: await screen.findByRole<HTMLInputElement>('textbox', { name: 'Nome' }) };
  };
  // Dialogs hidden from screen readers count too, so this waits until the sheet is really gone.
  const fechou = () => waitFor(() => expect(screen.queryByRole('dialog', { hidden: true })).toBeNull());
  await abrir();
  await sair();
  await fechou();

  const { folha, campo } = await abrir();
  const altura = () => Math.round(campo.getBoundingClientRect().top);
  await assentar();
  // A pull moves the sheet before the question comes. Whoever stays must find the field at its old
  // height again.
  const antes = altura();
  await userEvent.fill(campo, 'Táxi para o aeroporto');
  await sair();
  await tocar('Continuar editando');
  await assentar();
  expect(campo.value).toBe('Táxi para o aeroporto');
  await expect.poll(altura).toBe(antes);
  await sair();
  await tocar('Sair sem salvar');
  expect(await folha).toBeUndefined();
  await fechou();

  const salva = await abrir();
  // The changed text is still in the form; only this call makes it count as saved, so leaving asks
  // nothing.
  formulario.guardado();
  await sair();
  expect(await salva.folha).toBeUndefined();
});

test('people can leave a form that takes long to send, and still see its result', async () => {
  renderComSobreposicoes();
  const formulario = new Formulario<Nota>({ nome: { rotulo: 'nome' } }, { nome: '' });
  formulario.alterar('nome', 'Táxi');
  // Written before the sheet opens, so the component starts out as sending and the wait of 3000
  // milliseconds begins when it appears.
  aCaminho.escrever('servidor');
  const folha = exibirBottomSheetGlobal(<Anotar formulario={formulario} />, { titulo: 'Nota' });
  const pergunta = () => screen.queryByText('A resposta está demorando. Pode já ter sido salvo.');
  await tocar('Fechar');
  // A second tap during the wait must not bring a second question. Nor may the one about unsaved
  // changes appear, although the name was changed.
  await tocar('Fechar');
  expect(screen.queryByText('Sair sem salvar')).toBeNull();
  await waitFor(() => expect(pergunta()).not.toBeNull());
  await tocar('Continuar esperando');
  await waitFor(() => expect(pergunta()).toBeNull());

  // The wait is over by now, so this time the question needs no further delay.
  await tocar('Fechar');
  await waitFor(() => expect(pergunta()).not.toBeNull());
  // The sending ends while the question is open. That closes the question but must not count as
  // leaving: the sheet stays.
  aCaminho.escrever('');
  await waitFor(() => expect(pergunta()).toBeNull());
  expect(screen.queryByRole('heading', { name: 'Nota' })).not.toBeNull();

  // A new sending starts its own wait.
  aCaminho.escrever('servidor');
  await tocar('Fechar');
  await waitFor(() => expect(pergunta()).not.toBeNull());
  await tocar('Sair sem esperar');
  expect(await folha).toBeUndefined();
});
