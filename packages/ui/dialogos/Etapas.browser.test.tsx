/*
 * Drives sheets of steps in a real browser through small sample flows. `Compra` has a way back and
 * prepares nothing in advance; `Fotos` has no way back but keeps a second step mounted out of
 * sight. Taps go through `tocar`, which first waits until the content accepts them. After each
 * test the overlays are closed before the tree is unmounted, so that the next one starts with none
 * open.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { AccessibilityInfo, Text, TextInput } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { exibirSnackBarAviso } from '#/ui/mensagens/mensagens';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { Etapa, Etapas, exibirEtapas } from './Etapas';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

/**
 * The parent owns the current step. `aoVoltar` is undefined at the first one, which is what lets
 * the back button close the sheet there.
 */
function Compra() {
  const [etapa, ir] = useState<'produto' | 'endereco'>('produto');
  return (
    <Etapas
      atual={etapa}
      etapas={{
        produto: (
          <Etapa titulo="O quê?" acao={{ rotulo: 'Continuar', aoTocar: () => ir('endereco') }}>
            <Text>Livro</Text>
          </Etapa>
        ),
        endereco: (
          <Etapa titulo="Para onde?">
            <Text>Rua das Acácias</Text>
          </Etapa>
        ),
      }}
      aoVoltar={etapa === 'endereco' ? () => ir('produto') : undefined}
    />
  );
}

/** Waits until new content takes taps. */
const assentar = () => new Promise((pronto) => setTimeout(pronto, 400));

test('the back button goes back step by step and closes the sheet at the first one; a tap beside the sheet loses nothing', async () => {
  renderComSobreposicoes();
  const compra = exibirEtapas(<Compra />, 'Comprar');
  // Tries the Escape key and then the button on screen. Each round ends at the first step again,
  // where the next one needs to start.
  for (const voltar of [() => userEvent.keyboard('{Escape}'), () => tocar('Voltar')]) {
    await tocar('Continuar');
    await screen.findByText('Rua das Acácias');
    expect(screen.queryByText('Livro')).toBeNull();
    // Screen readers go on with the new step.
    expect(document.activeElement).toBe(screen.getByRole('heading', { name: 'Para onde?' }));
    await voltar();
    await screen.findByText('Livro');
  }
  // Without this wait, the tap could be swallowed while the step is still new, and the check would
  // pass without testing anything.
  await assentar();
  await userEvent.click(document.elementFromPoint(5, 5) as Element, { position: { x: 5, y: 5 } });
  // Gives the sheet time to disappear, in case the tap did close it.
  await assentar();
  expect(screen.queryByText('Livro')).not.toBeNull();
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByText('Livro')).toBeNull());
  // Closing without a result still settles the promise, so callers that await it go on.
  expect(await compra).toBeUndefined();
});

test('a message gets room of its own below the main action', async () => {
  renderComSobreposicoes();
  void exibirEtapas(<Compra />, 'Comprar');
  const acao = await screen.findByRole('button', { name: 'Continuar' });
  exibirSnackBarAviso('Sem internet');
  const mensagem = await screen.findByTestId('mensagem');
  await waitFor(() =>
    expect(acao.getBoundingClientRect().bottom).toBeLessThan(mensagem.getBoundingClientRect().top),
  );
});

function Fotos() {
  const [atual, ir] = useState<'a' | 'b' | 'c'>('a');
  const foto = (nome: string, proxima: typeof atual) => (
    <Etapa titulo={nome} acao={{ rotulo: `Depois de ${nome}`, aoTocar: () => ir(proxima) }}>
      <TextInput aria-label={nome} />
    </Etapa>
  );
  // `Etapas` mounts just the current and the prepared step, so C waits behind B but isn't in the
  // page while A is shown.
  const etapas = { a: foto('A', 'b'), b: foto('B', 'a'), c: foto('C', 'a') };
  return <Etapas atual={atual} seguinte={atual === 'a' ? 'b' : 'c'} etapas={etapas} />;
}

test('the next step is drawn before people come to it, out of sight and out of reach', async () => {
  renderComSobreposicoes();
  void exibirEtapas(<Fotos />, 'Fotos');
  const pronta = await screen.findByLabelText('B');
  // A waiting step lies inside an `inert` element, and that one carries the opacity.
  const opacidade = () => Number(getComputedStyle(pronta.closest('[inert]') ?? pronta).opacity);
  // Set up after the sheet has opened, so that announcements made on opening don't count.
  const anunciar = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
  // The search by role skips what is hidden from screen readers, whereas the search by label above
  // finds it.
  expect(screen.queryByRole('textbox', { name: 'B' })).toBeNull();
  expect(opacidade()).toBe(0);
  await tocar('Depois de A');
  // The same DOM node, not a new one with the same label: the step was kept when it came to the
  // front, along with what it had loaded.
  expect(await screen.findByRole('textbox', { name: 'B' })).toBe(pronta);
  // Phones say which step has come, and none that still waits.
  expect(anunciar.mock.calls).toEqual([['B']]);
  await tocar('Depois de B');
  // B is prepared again behind A, so it stays mounted and merely goes out of reach.
  await waitFor(() => expect(screen.queryByRole('textbox', { name: 'B' })).toBeNull());
  expect(opacidade()).toBe(0);
});

async function tocar(nome: string): Promise<void> {
  await assentar();
  await userEvent.click(await screen.findByRole('button', { name: nome }));
}
