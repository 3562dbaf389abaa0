/*
 * Renders three kinds of icon buttons in the app's theme and checks the computed colour of the
 * disc behind each one.
 */
import { render } from '@testing-library/react';
import { Appbar, PaperProvider, TextInput } from 'react-native-paper';
import { expect, test } from 'vitest';
import { EscritaLivre } from '#/base/Escrita';
import { AppPalette } from '#/ui/paleta';
import { criarTema } from '#/ui/tema';
import { BarraDoApp } from './BarraDoApp';
import { BotaoDeIcone } from './BotaoDeIcone';
import { CampoDeTexto } from './CampoDeTexto';

test('icon buttons let the colour behind them through', () => {
  const tela = render(
    <PaperProvider theme={criarTema(AppPalette)}>
      <BarraDoApp>
        <Appbar.Action icon="magnify" testID="pesquisar" />
      </BarraDoApp>
      <CampoDeTexto escrita={new EscritaLivre()} right={<TextInput.Icon icon="eye" testID="mostrar" />} />
      <BotaoDeIcone icon="bell" testID="avisos" />
    </PaperProvider>,
  );
  for (const id of ['pesquisar', 'mostrar', 'avisos']) {
    // The test ID sits on the inner element; the disc with the background is its parent.
    const disco = tela.getByTestId(id).parentElement as Element;
    // Browsers report `transparent` as this rgba value. The ID is compared along with it so that a
    // failure names the button.
    expect([id, getComputedStyle(disco).backgroundColor]).toEqual([id, 'rgba(0, 0, 0, 0)']);
  }
});
