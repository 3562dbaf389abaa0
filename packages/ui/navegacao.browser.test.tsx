/*
 * Runs the navigation functions against a real native stack in a browser and checks which screens
 * are on it and how the promises of `abrirRota` end. Each test mounts its own container, but all
 * of them share the one `navegador`, so the old container is unmounted after each test. Calls that
 * change the stack stand in `act`, so that React has applied them before the next check.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, cleanup, render } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  abrirRota,
  abrirRotaSeNaoAtual,
  navegador,
  type Rotas,
  substituirRota,
  trocarPilha,
  voltar,
} from './navegacao';

const Pilha = createNativeStackNavigator<Rotas>();
/**
 * The navigator starts with the first name, so each test begins with `/home` alone on the stack.
 */
const nomes = ['/home', '/planos', '/plano', '/alterar_senha'] as const;
const Tela = () => <Text>Tela</Text>;

function abrirApp() {
  render(
    <NavigationContainer ref={navegador}>
      <Pilha.Navigator>
        {nomes.map((nome) => (
          <Pilha.Screen key={nome} name={nome} component={Tela} />
        ))}
      </Pilha.Navigator>
    </NavigationContainer>,
  );
}
beforeEach(abrirApp);
afterEach(cleanup);

const pilha = () => navegador.getRootState()?.routes.map(({ name }) => name);
/** The result of a promise, or "aberta" if it has none yet. */
const situacao = (promessa: Promise<unknown>) => Promise.race([promessa, Promise.resolve('aberta')]);

test('whoever opens a screen gets the value that it is closed with', async () => {
  // The 0 is none of the expected results: a promise that was never replaced would fail the checks
  // below.
  let planos = Promise.resolve<unknown>(0);
  let plano = Promise.resolve<unknown>(0);
  act(() => {
    planos = abrirRota('/planos');
    plano = abrirRota('/plano', { idPlano: 7 });
  });
  expect(pilha()).toEqual(['/home', '/planos', '/plano']);
  act(() => voltar('excluído'));
  expect(await plano).toBe('excluído');
  expect(await situacao(planos)).toBe('aberta');
  // Going back without `voltar` stores no result, so the opener gets undefined. The `voltar` after
  // it finds only `/home` and does nothing.
  act(() => navegador.goBack());
  expect(await planos).toBeUndefined();
  act(() => voltar());
  expect(pilha()).toEqual(['/home']);
});

test('if a screen replaces another one, closing it answers whoever opened the first', async () => {
  let plano = Promise.resolve<unknown>(0);
  act(() => {
    plano = abrirRota('/plano', { idPlano: 7 });
  });
  // The answer has to pass through two replacements: from `/plano` to `/planos`, and from there to
  // `/alterar_senha`.
  act(() => substituirRota('/planos'));
  act(() => substituirRota('/alterar_senha', { ehSenhaExpirada: false }));
  expect(pilha()).toEqual(['/home', '/alterar_senha']);
  expect(await situacao(plano)).toBe('aberta');
  act(() => voltar('pronto'));
  expect(await plano).toBe('pronto');
});

test('a new stack closes all screens that were open', async () => {
  let plano = Promise.resolve<unknown>(0);
  act(() => {
    plano = abrirRota('/plano', { idPlano: 7 });
  });
  act(() => trocarPilha('/planos'));
  expect(await plano).toBeUndefined();
  expect(pilha()).toEqual(['/planos']);
  expect(navegador.canGoBack()).toBe(false);
});

test('a screen isn’t opened on top of the same one', () => {
  act(() => abrirRotaSeNaoAtual('/alterar_senha', { ehSenhaExpirada: true }));
  act(() => abrirRotaSeNaoAtual('/alterar_senha', { ehSenhaExpirada: true }));
  expect(pilha()).toEqual(['/home', '/alterar_senha']);
});

test('a double tap opens a screen once, but a plan can be opened over another plan', () => {
  // The second 7 equals the screen in front and adds nothing; 8 has other arguments and is pushed.
  // `void` hides the promise from `act`, which would otherwise need an await.
  for (const idPlano of [7, 7, 8]) act(() => void abrirRota('/plano', { idPlano }));
  expect(pilha()).toEqual(['/home', '/plano', '/plano']);
});
