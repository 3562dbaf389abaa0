import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { cleanup, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { exibirSnackBar, exibirSnackBarFalha, exibirSnackBarSucesso, useBanners } from './mensagens';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

test('a new message takes the place of the one before, and can be closed', async () => {
  renderComSobreposicoes();
  exibirSnackBar('Primeira');
  await screen.findByText('Primeira');
  exibirSnackBarFalha('Segunda', { cor: '#112233' });
  await screen.findByText('Segunda');
  await waitFor(() => expect(screen.queryByText('Primeira')).toBeNull());
  expect(getComputedStyle(screen.getByRole('alert')).backgroundColor).toBe('rgb(17, 34, 51)');
  await userEvent.click(screen.getByRole('button', { name: 'Fechar' }));
  await waitFor(() => expect(screen.queryByText('Segunda')).toBeNull());
});

const Pilha = createNativeStackNavigator();
function TelaComBarraEmbaixo() {
  useBanners();
  return null;
}

test('where a screen has a bar at its bottom, messages come at the top', async () => {
  const topo = () => screen.getByText('Salva').getBoundingClientRect().top;
  const tela = renderComSobreposicoes(
    <NavigationContainer>
      <Pilha.Navigator screenOptions={{ headerShown: false }}>
        <Pilha.Screen name="Home" component={TelaComBarraEmbaixo} />
      </Pilha.Navigator>
    </NavigationContainer>,
  );
  await waitFor(() => expect(tela.container.querySelector('[inert]')).toBeNull());
  exibirSnackBarSucesso('Salva');
  await screen.findByText('Salva');
  expect(topo()).toBeLessThan(200);
  await fecharSobreposicoes();
  tela.unmount();

  renderComSobreposicoes();
  exibirSnackBarSucesso('Salva');
  await screen.findByText('Salva');
  expect(topo()).toBeGreaterThan(600);
});
