/*
 * Takes a screen through everything that has to hold the invitation back, one after another: an
 * open sheet, another that follows at once, a busy screen and a focused field. After each step it
 * waits longer than the hook's pause and expects no invitation. It appears when the last obstacle
 * is gone.
 */
import { cleanup, screen } from '@testing-library/react';
import { Text, TextInput } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Escopo } from '#/base/Escopo';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { AtualizacaoAppBloc } from './AtualizacaoAppBloc';
import { useAvisoDeAtualizacao } from './useAvisoDeAtualizacao';

vi.mock('@react-navigation/native', async (original) => ({
  ...(await original<object>()),
  // The screen is rendered without a navigator, in which the real hook would fail. Here it counts
  // as the one in front.
  useIsFocused: () => true,
}));
afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

function Tela({ ocupada = false }) {
  useAvisoDeAtualizacao(ocupada);
  return <TextInput aria-label="Nome" />;
}
const aviso = () => screen.queryByRole('button', { name: 'Atualizar' });
const semAviso = async () => {
  // Longer than the hook's pause of 1000 ms, so an invitation that was wrongly scheduled would
  // have appeared by then.
  await new Promise((passou) => setTimeout(passou, 1300));
  expect(aviso()).toBeNull();
};

test('the invitation to update waits until people have done what they do', async () => {
  const versoes = { consultarUltimaVersao: async () => '99.0.0' };
  const instalado = { versao: '1.0.0', numeroDaBuild: '1' };
  const bloc = new AtualizacaoAppBloc(versoes, { isConnected: async () => true }, instalado);
  const escopo = new Escopo().prover(AtualizacaoAppBloc, () => bloc);
  const folha = mostrar(<Text>Folha</Text>, { tipo: 'folha' });
  const { atualizar } = renderComSobreposicoes(<Tela />, escopo);
  await semAviso();
  // The newer version is already known here, so it is the open sheet that keeps the invitation
  // away, not a missing answer.
  expect(bloc.state.caso).toBe('AppDesatualizado');

  // Something else follows at once, as a form does after a menu.
  folha.fechar();
  const seguinte = mostrar(<Text>Seguinte</Text>, { tipo: 'folha' });
  await semAviso();
  // Set before the sheet closes, so that there is no moment in which the screen is free.
  atualizar(<Tela ocupada />);
  seguinte.fechar();
  await semAviso();

  await userEvent.click(screen.getByLabelText('Nome'));
  // No longer busy, but the focus in the field now holds the invitation back, even before a key is
  // pressed.
  atualizar(<Tela />);
  await semAviso();
  await userEvent.keyboard('Ana');
  screen.getByLabelText('Nome').blur();
  await expect.poll(aviso).not.toBeNull();
});
