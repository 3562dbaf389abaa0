import { cleanup, screen } from '@testing-library/react';
import { Button } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { LeitorDeQrProps } from '#/platform/LeitorDeQr.tipos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { lerQrCode } from './lerQrCode';

vi.mock('#/platform/LeitorDeQr', () => ({
  LeitorDeQr: ({ aoLer, aoFalhar }: LeitorDeQrProps) => (
    <>
      <Button
        title="Ver dois códigos"
        onPress={() => {
          aoLer('primeiro');
          aoLer('segundo');
        }}
      />
      <Button title="Negar câmera" onPress={() => aoFalhar('semPermissao')} />
    </>
  ),
}));

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

test('gives the first code alone', async () => {
  renderComSobreposicoes();
  const texto = lerQrCode();
  await userEvent.click(await screen.findByText('Ver dois códigos'));
  expect(await texto).toBe('primeiro');
});

test('without a camera it gives nothing and says what is missing', async () => {
  renderComSobreposicoes();
  const texto = lerQrCode('Aponte para o código');
  await userEvent.click(await screen.findByRole('button', { name: 'Aponte para o código' }));
  expect(screen.getByText('Aponte para o código')).toBeTruthy();
  await userEvent.click(screen.getByText('Negar câmera'));
  expect(await texto).toBeUndefined();
  await screen.findByText(/Permita o acesso a sua câmera/);
});
