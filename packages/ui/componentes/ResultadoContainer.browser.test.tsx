/*
 * Runs the result panel in a browser, together with the overlays that show its messages and
 * dialogs. The tests cover how often a failure raises the notice about an outdated app, what
 * becomes of older messages, which buttons close the panel, and how long texts fit. Overlays and
 * page are cleared after each test, so none sees what an earlier one left open.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { Button, View } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { ResultadoContainer, type SnackBarType } from './ResultadoContainer';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

/**
 * Painel fills this in on each draw, so it can be called only after Painel has been rendered. It
 * lets a test change the kind of result without mounting the panel again.
 */
let mudar: (tipo: SnackBarType, titulo: string) => void;
function Painel() {
  const [[tipo, titulo], definir] = useState<readonly [SnackBarType, string]>(['Progresso', 'Salvando']);
  mudar = (...novo) => definir(novo);
  return <ResultadoContainer tipo={tipo} titulo={titulo} avisoDeAtualizacao />;
}

test('each failure says once that the app may be out of date, however often it is drawn', async () => {
  renderComSobreposicoes(<Painel />);
  // With `hidden`, dialogs that are kept from screen readers count too, so a second notice
  // couldn't slip by.
  const avisos = () => screen.queryAllByRole('dialog', { hidden: true });
  await screen.findByText('Salvando');
  expect(avisos()).toEqual([]);

  mudar('Falha', 'Não salvou');
  await screen.findByText('Não salvou');
  await waitFor(() => expect(avisos()).toHaveLength(1));
  // Only the title changes here. The panel's effect depends on whether it has failed, which stays
  // true, so it doesn't run again.
  mudar('Falha', 'Não salvou mesmo');
  await screen.findByText('Não salvou mesmo');
  expect(avisos()).toHaveLength(1);

  // The first notice must be gone, or the count of one below would prove nothing about the second
  // failure.
  await fecharSobreposicoes();
  // Leaving the failed state resets the panel's memory of having given notice, so the next failure
  // counts as new.
  mudar('Progresso', 'Salvando de novo');
  await screen.findByText('Salvando de novo');
  mudar('Falha', 'Outra falha');
  await waitFor(() => expect(avisos()).toHaveLength(1));
});

test('a result replaces the message of an earlier attempt', async () => {
  const { atualizar } = renderComSobreposicoes(<Button title="Salvar" />);
  exibirSnackBarFalha('Tente novamente');
  await screen.findByText('Tente novamente');
  // Mounting the panel is what hides the message, through an effect that runs once.
  atualizar(<ResultadoContainer tipo="Sucesso" titulo="Salva" />);
  // Well before the message would disappear by itself.
  await waitFor(() => expect(screen.queryByText('Tente novamente')).toBeNull(), { timeout: 2000 });
});

test('a failure after which there is nothing else to do has one button, which closes it', async () => {
  renderComSobreposicoes(<ResultadoContainer tipo="Falha" titulo="Não salvou" />);
  await screen.findByText('Não salvou');
  // Without actions a failure leaves out the cross, so its name isn't there twice.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['Fechar']);
});

test.each([
  ['its button', () => userEvent.click(screen.getByRole('button', { name: 'Fechar' }))],
  ['the button below the text', () => userEvent.click(screen.getByRole('button', { name: 'Continuar' }))],
  ['the back button', () => userEvent.keyboard('{Escape}')],
])('%s runs the closing action once and closes the panel', async (_, fechar) => {
  renderComSobreposicoes(<Button title="Tela" />);
  const aoFechar = vi.fn();
  // The promise settles once the panel has closed, so awaiting it below also proves the closing.
  const painel = mostrar(<ResultadoContainer tipo="Sucesso" titulo="Salva" aoFechar={aoFechar} />, {
    tipo: 'tela',
  });
  await screen.findByText('Salva');
  await fechar();
  await painel;
  expect(aoFechar).toHaveBeenCalledOnce();
});

test('on a small phone long texts take the empty room above them', async () => {
  renderComSobreposicoes(
    <View style={{ width: 320, height: 568 }}>
      <ResultadoContainer
        tipo="Falha"
        titulo="Não conseguimos enviar a despesa"
        subtitulo={'Ela fica guardada no aparelho e vai sozinha quando a conexão voltar. '.repeat(2)}
        outras={[{ rotulo: 'Fechar', aoTocar: () => undefined }]}
        principal={{ rotulo: 'Tentar novamente', aoTocar: () => undefined }}
      />
    </View>,
  );
  // The heading lies in the scroll view's content, and that in the scroll view itself, hence two
  // steps up.
  const rolagem = (await screen.findByRole('heading')).parentElement?.parentElement;
  expect(rolagem?.clientHeight).toBeGreaterThan(200);
  // Equal heights mean that nothing has to be scrolled.
  expect(rolagem?.scrollHeight).toBe(rolagem?.clientHeight);
});
