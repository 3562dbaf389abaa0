/*
 * Checks how long messages stay, where they show and what removes them, first with plain calls and
 * then through `useMensagens` on a stack of two screens. `exibir` and `retirarSnackBar` do their
 * work in a microtask, so the tests wait for a text to come or go. Where nothing should change
 * there is nothing to wait for, and they pause for 50 ms before they look. The current message and
 * `planos` live in modules, so they carry over from one step to the next.
 */
import { createNavigationContainerRef, NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { Pressable, Text, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Bloc } from '#/base/Bloc';
import { translate } from '#/core/i18n/traducoes';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { FaixaDaTela } from './FaixaDaTela';
import {
  exibirSnackBar,
  exibirSnackBarFalha,
  exibirSnackBarSucesso,
  retirarSnackBar,
  useMensagens,
} from './mensagens';

// Overlays are closed first, while their host is still mounted.
afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

const sumiu = (texto: string) => waitFor(() => expect(screen.queryByText(texto)).toBeNull());
const Botao = ({ texto }: { readonly texto: string }) => (
  <Pressable role="button">
    <Text>{texto}</Text>
  </Pressable>
);
/** Whether a tap on the middle of this button would reach it. */
function alcancavel(texto: string): boolean {
  const botao = screen.getByRole('button', { name: texto });
  const { x, y, width, height } = botao.getBoundingClientRect();
  // `elementFromPoint` gives the topmost element that takes taps. It may be the text inside the
  // button, hence `contains`. A button at x = 20 that is 100 wide is probed at x = 70.
  return botao.contains(document.elementFromPoint(x + width / 2, y + height / 2));
}

test('a new message replaces the one before, and can be closed', async () => {
  renderComSobreposicoes();
  exibirSnackBar('Primeira');
  await screen.findByText('Primeira');
  exibirSnackBarFalha('Segunda');
  await sumiu('Primeira');
  // The current text is “Segunda” by now, so this late removal must not touch it.
  retirarSnackBar('Primeira');
  await new Promise((pronto) => setTimeout(pronto, 50));
  expect(screen.getByRole('alert').textContent).toContain('Segunda');
  await userEvent.click(screen.getByRole('button', { name: 'Fechar' }));
  await sumiu('Segunda');
  exibirSnackBar('Terceira');
  await screen.findByText('Terceira');
  retirarSnackBar('Terceira');
  await sumiu('Terceira');
});

test('a message that comes while people are in another app waits for them', async () => {
  renderComSobreposicoes();
  const escondida = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  // Registered before the first step, so the clock and the mock are restored even if the test
  // fails halfway.
  onTestFinished(() => void vi.useRealTimers().restoreAllMocks());
  // Lets 10 seconds pass, more than the 8 that a failure stays. Just the timeouts are faked, so
  // microtasks still run: the `await` lets `exibir` publish its message before the clock moves.
  // Real timers return at the end because the waiting functions need them.
  const passar = async (acao: () => void) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    acao();
    await Promise.resolve();
    vi.advanceTimersByTime(10_000);
    vi.useRealTimers();
  };
  await passar(() => exibirSnackBarFalha('Não foi excluída'));
  await screen.findByText('Não foi excluída');
  escondida.mockReturnValue(false);
  // The event makes `contar` start the full 8 seconds now that the page is visible, and they run
  // out within this step.
  await passar(() => document.dispatchEvent(new Event('visibilitychange')));
  await sumiu('Não foi excluída');
});

const navegador = createNavigationContainerRef();
const Pilha = createNativeStackNavigator();
type Fim = 'Parado' | 'Falhou' | 'Sincronizado' | 'FalhouMais' | 'Fechando' | 'Fechado';
/**
 * Goes straight to the state that the event names, so a test can put the list into any case.
 */
class Planos extends Bloc<{ caso: 'Tentar'; fim: Fim }, { caso: Fim }> {
  constructor() {
    super({ caso: 'Parado' });
    this.tratar({ Tentar: ({ fim: caso }, { emitir }) => emitir({ caso }) });
  }
}
const planos = new Planos();
function Lista() {
  // Each table remembers the last text it showed. `Sincronizado` therefore takes back the text of
  // `Falhou`, but not that of `FalhouMais`, which stands in another table.
  useMensagens(
    planos,
    { Falhou: ['falha', 'falha_sincronizar_planos'], Sincronizado: null },
    { FalhouMais: ['falha', 'falha_carregar_mais_planos'] },
    { Fechando: ['progresso', 'fechar_plano_progresso'], Fechado: ['sucesso', 'fechar_plano_sucesso'] },
  );
  return (
    <View style={{ flex: 1 }}>
      <Botao texto="Sumário" />
      <View style={{ flex: 1, justifyContent: 'flex-end' }}>
        <Botao texto="Criar plano" />
      </View>
      <FaixaDaTela />
      <Botao texto="Início" />
    </View>
  );
}
/**
 * Has no `FaixaDaTela`, so messages that come over it appear at the lower edge.
 */
const Formulario = () => <Botao texto="Salvar" />;

test('messages cover nothing that people tap, and show only on their own screen', async () => {
  render(
    <SafeAreaProvider>
      <View style={{ height: 600 }}>
        <NavigationContainer ref={navegador}>
          <HospedeiroDeSobreposicoes>
            <Pilha.Navigator screenOptions={{ headerShown: false }}>
              <Pilha.Screen name="Lista" component={Lista} />
              <Pilha.Screen name="Formulario" component={Formulario} />
            </Pilha.Navigator>
          </HospedeiroDeSobreposicoes>
        </NavigationContainer>
      </View>
    </SafeAreaProvider>,
  );
  await screen.findByText('Criar plano');
  exibirSnackBarSucesso('Salvo');
  await screen.findByText('Salvo');
  // Collects the buttons that can't be reached, so a failure names them. It retries, since the
  // layout may still be moving.
  await waitFor(() =>
    expect(['Sumário', 'Criar plano', 'Início'].filter((texto) => !alcancavel(texto))).toEqual([]),
  );

  planos.enviar({ caso: 'Tentar', fim: 'Falhou' });
  await screen.findByRole('alert');
  planos.enviar({ caso: 'Tentar', fim: 'Fechando' });
  await screen.findByText('Fechando o plano');
  // The list stays mounted under the form. Its `useMensagens` goes on listening, but without the
  // focus.
  navegador.dispatch(StackActions.push('Formulario'));
  await screen.findByText('Salvar');
  await sumiu('Salvo');
  // The list is behind another screen, so it shows no message.
  planos.enviar({ caso: 'Tentar', fim: 'Falhou' });
  await new Promise((pronto) => setTimeout(pronto, 50));
  expect(screen.queryByRole('alert')).toBeNull();
  // What fails behind the screen takes nothing away that was said over it.
  exibirSnackBarFalha(translate('falha_sincronizar_planos'));
  await screen.findByRole('alert');
  // `Parado` is in no table and changes no message. It separates this failure from the one before,
  // which had the same state.
  planos.enviar({ caso: 'Tentar', fim: 'Parado' });
  // The list asks to remove its own earlier text, which equals the one on the form. It stays
  // because its `lugar` is the screen in front.
  planos.enviar({ caso: 'Tentar', fim: 'Falhou' });
  await new Promise((pronto) => setTimeout(pronto, 50));
  expect(screen.queryByRole('alert')).not.toBeNull();
  // What ends there meanwhile isn't said to be under way when people come back.
  planos.enviar({ caso: 'Tentar', fim: 'Fechado' });
  navegador.goBack();
  await sumiu('Salvar');
  await sumiu('Fechando o plano');

  navegador.dispatch(StackActions.push('Formulario'));
  await screen.findByText('Salvar');
  // Called before the screen closes, shown after that.
  exibirSnackBarSucesso('Despesa criada');
  // Runs before the microtask of `exibir`, so the message is assigned to the list and not to the
  // form.
  navegador.goBack();
  expect(await screen.findByText('Despesa criada')).toBeTruthy();

  // A success removes the failure of its own action, and no other.
  for (const [falha, fica] of [
    ['FalhouMais', 1],
    ['Falhou', 0],
  ] as const) {
    // The number is how many alerts are left after `Sincronizado`. It asks to remove the text of
    // `Falhou`: the alert of `FalhouMais` has another text and stays, giving 1, and the alert of
    // `Falhou` goes, giving 0.
    planos.enviar({ caso: 'Tentar', fim: falha });
    await screen.findByRole('alert');
    planos.enviar({ caso: 'Tentar', fim: 'Sincronizado' });
    await new Promise((pronto) => setTimeout(pronto, 50));
    expect(screen.queryAllByRole('alert')).toHaveLength(fica);
  }
});

test('over a sheet a message lets taps through', async () => {
  renderComSobreposicoes();
  // Not awaited, because the sheet stays open during the test and is closed in `afterEach`.
  void mostrar(<Botao texto="Ver plano" />, { tipo: 'folha' });
  await screen.findByText('Ver plano');
  exibirSnackBar('Copiado');
  await screen.findByText('Copiado');
  // Retries until the sheet and the message have settled, then wants the middle of the button
  // free.
  await waitFor(() => expect(alcancavel('Ver plano')).toBe(true));
});
