/*
 * Follows a scan from the call of `lerQrCode` to the value its promise gives, through a real
 * navigator with a login and a scanner screen. Two buttons stand in for the camera, so a test
 * decides whether a code is read or permission is refused.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { cleanup, screen } from '@testing-library/react';
import { Button } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { LeitorDeQrProps } from '#/platform/LeitorDeQr.tipos';
import { navegador, type Rotas } from '#/ui/navegacao';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { lerQrCode, QrCodeScannerPage } from './lerQrCode';

vi.mock('#/platform/LeitorDeQr', () => ({
  LeitorDeQr: ({ aoLer, aoFalhar }: LeitorDeQrProps) => (
    <>
      <Button title="Ver código" onPress={() => aoLer('https://tamarindo/?abc')} />
      <Button title="Negar câmera" onPress={() => aoFalhar('semPermissao')} />
    </>
  ),
}));

const Pilha = createNativeStackNavigator<Rotas>();
beforeEach(() => {
  renderComSobreposicoes(
    <NavigationContainer ref={navegador}>
      <Pilha.Navigator screenOptions={{ headerShown: false }}>
        <Pilha.Screen name="/login">{() => null}</Pilha.Screen>
        <Pilha.Screen name="/qr_code_scan" component={QrCodeScannerPage} />
      </Pilha.Navigator>
    </NavigationContainer>,
  );
});
afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

test('gives the text of the code, or nothing when people close the camera', async () => {
  // Not awaited yet: the promise settles only after the press below, so waiting here would never
  // end.
  const texto = lerQrCode();
  await userEvent.click(await screen.findByText('Ver código'));
  expect(await texto).toBe('https://tamarindo/?abc');

  const nenhum = lerQrCode();
  await userEvent.click(await screen.findByRole('button', { name: 'Voltar' }));
  expect(await nenhum).toBeUndefined();
  // The scanner must have left the screen too, not just given its answer.
  expect(navegador.getCurrentRoute()?.name).toBe('/login');
});

test('without a camera it gives nothing and says what is missing', async () => {
  const texto = lerQrCode('Aponte para o código');
  await userEvent.click(await screen.findByRole('button', { name: 'Aponte para o código' }));
  expect(screen.getByText('Aponte para o código')).toBeTruthy();
  await userEvent.click(screen.getByText('Negar câmera'));
  // A refusal gives the same undefined as closing does; only the message tells people the
  // difference.
  expect(await texto).toBeUndefined();
  await screen.findByText(/Permita o acesso a sua câmera/);
});
