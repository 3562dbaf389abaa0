/*
 * Checks in a real browser how layers open, answer and close: the focus, Escape, taps beside them,
 * pulls, double taps and screens that cover a sheet. The tests call `mostrar`, whose promise gives
 * the answer, or undefined when the layer is closed without one. The open layers live outside the
 * component tree, so `afterEach` must close them before the next test. Where events are sent to a
 * fixed point, `assentar` must come first, because the shield takes the tap otherwise.
 */
import { NavigationContainer, useNavigation } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationProp } from '@react-navigation/native-stack';
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { StrictMode, useState } from 'react';
import { Pressable, Text, TextInput, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { puxar } from './comSobreposicoes';
import { useAoVoltar, useFechar } from './contexto';
import { HospedeiroDeSobreposicoes } from './HospedeiroDeSobreposicoes';
import { fecharTodas, mostrar } from './sobreposicoes';

const SEM_RECORTES = { top: 0, bottom: 0, left: 0, right: 0 };
const app = (conteudo = <Botao texto="Da tela" aoTocar={() => undefined} />) => (
  <StrictMode>
    <SafeAreaProvider
      initialMetrics={{ frame: { x: 0, y: 0, width: 390, height: 844 }, insets: SEM_RECORTES }}
    >
      <View style={{ height: 600 }}>
        <HospedeiroDeSobreposicoes>{conteudo}</HospedeiroDeSobreposicoes>
      </View>
    </SafeAreaProvider>
  </StrictMode>
);

const Botao = ({ texto, aoTocar }: { texto: string; aoTocar: () => void }) => (
  <Pressable role="button" onPress={aoTocar}>
    <Text>{texto}</Text>
  </Pressable>
);
function BotaoDeFechar() {
  const fechar = useFechar();
  return <Botao texto="Fechar" aoTocar={() => fechar()} />;
}
function Formulario({ aoVoltar }: { aoVoltar: () => boolean }) {
  useAoVoltar(aoVoltar);
  return <Text>Formulário</Text>;
}

/**
 * Gives the label of a focused button; a text field has no text content, so tests compare the
 * element itself.
 */
const foco = () => document.activeElement?.textContent;
const sumiu = (texto: string) => waitFor(() => expect(screen.queryByText(texto)).toBeNull());

/** Waits until new content takes taps. */
const assentar = () => new Promise((pronto) => setTimeout(pronto, 400));

afterEach(async () => {
  fecharTodas();
  // Layers that are closing are hidden from the accessibility tree but still mounted, so the query
  // must include hidden ones.
  await waitFor(() => expect(screen.queryByRole('dialog', { hidden: true })).toBeNull());
  cleanup();
});

test('a dialog that is opened before the app is on the screen appears with it, and gives its answer', async () => {
  // Nothing is drawn yet: the entry waits in the store until the host appears.
  const resposta = mostrar<boolean>((fechar) => <Botao texto="Sim" aoTocar={() => fechar(true)} />, {
    tipo: 'dialogo',
    rotulo: 'Excluir?',
  });
  render(app());
  expect(screen.getByRole('dialog', { name: 'Excluir?' })).toBeTruthy();
  await userEvent.click(screen.getByText('Sim'));
  expect(await resposta).toBe(true);
  await sumiu('Sim');
});

test('Escape closes the front one of several dialogs, unless its content keeps it open', async () => {
  render(app());
  const etapas = ['Valor', 'Data'];
  const respostas: string[] = [];
  // Each Escape on the sheet pops one step: `Data` gives true and keeps it open, `Valor` gives
  // false and lets it close.
  void mostrar(<Formulario aoVoltar={() => etapas.pop() === 'Data'} />, { tipo: 'folha' }).then(() =>
    respostas.push('folha'),
  );
  void mostrar(<Text>Pergunta</Text>, { tipo: 'dialogo' }).then(() => respostas.push('dialogo'));
  await screen.findByText('Pergunta');

  await userEvent.keyboard('{Escape}');
  await sumiu('Pergunta');
  expect(respostas).toEqual(['dialogo']);
  await userEvent.keyboard('{Escape}');
  expect(etapas).toEqual(['Valor']);
  expect(respostas).toEqual(['dialogo']);
  await userEvent.keyboard('{Escape}');
  await sumiu('Formulário');
  expect(respostas).toEqual(['dialogo', 'folha']);
});

test('the focus goes into a dialog, stays there, and returns afterwards', async () => {
  render(app());
  await userEvent.tab();
  expect(foco()).toBe('Da tela');

  const primeiro = mostrar(<TextInput aria-label="Motivo" autoFocus />, { tipo: 'dialogo' });
  await waitFor(() => expect(document.activeElement).toBe(screen.getByLabelText('Motivo')));
  await userEvent.tab();
  expect(foco()).not.toBe('Da tela');
  // Queries by role skip content under `aria-hidden`, so this proves that the page behind is
  // hidden.
  expect(screen.queryByRole('button', { name: 'Da tela' })).toBeNull();

  // A dialog that opens right after another one returns the focus to where it was before the first.
  screen.getByLabelText('Motivo').focus();
  await userEvent.keyboard('{Escape}');
  await primeiro;
  const segundo = mostrar(<BotaoDeFechar />, { tipo: 'dialogo' });
  await userEvent.click(await screen.findByText('Fechar'));
  await segundo;
  await waitFor(() => expect(foco()).toBe('Da tela'));
});

function Motivo() {
  const [escrevendo, escrever] = useState(false);
  // A sheet closed without an answer gives undefined, which counts as false and opens no field.
  const perguntar = async () =>
    escrever(
      (await mostrar<true>((fechar) => <Botao texto="Outro" aoTocar={() => fechar(true)} />, {
        tipo: 'folha',
      })) ?? false,
    );
  return (
    <>
      <Botao texto="Escolher" aoTocar={() => void perguntar()} />
      {escrevendo && <TextInput aria-label="Motivo" autoFocus />}
    </>
  );
}

test('a field that an answer opens gets the focus and keeps it', async () => {
  render(app(<Motivo />));
  await userEvent.click(screen.getByText('Escolher'));
  await userEvent.click(await screen.findByText('Outro'));
  // The focus is checked only after the sheet is gone, since its layer could otherwise still move
  // it later.
  await sumiu('Outro');
  expect(document.activeElement).toBe(screen.getByLabelText('Motivo'));
});

test('a tap beside a dialog closes it, but not one that must be answered', async () => {
  render(app());
  const tocarAoLado = async () => {
    await assentar();
    // The point (5, 5) lies within the 24 points of padding around a dialog, so the backdrop is
    // hit.
    await userEvent.click(document.elementFromPoint(5, 5) as Element, { position: { x: 5, y: 5 } });
  };
  const obrigatoria = mostrar(<Text>Obrigatória</Text>, { tipo: 'dialogo', dispensavel: false });
  const comum = mostrar<number>(<Text>Comum</Text>, { tipo: 'dialogo' });
  await screen.findByText('Comum');
  await tocarAoLado();
  expect(await comum).toBeUndefined();
  await sumiu('Comum');
  await tocarAoLado();
  // An open dialog's promise is still pending, so the second one wins; had it been closed, its
  // undefined would win, as it comes first.
  expect(await Promise.race([obrigatoria, Promise.resolve('aberta')])).toBe('aberta');
});

test('a sheet can be pulled away', async () => {
  render(app());
  const resposta = mostrar(<Text>Puxe</Text>, { tipo: 'folha' });
  // The sheet holds one line of text, so 200 points are far more than the third of its height that
  // closes it.
  await puxar(await screen.findByText('Puxe'), { y: 200 });
  expect(await resposta).toBeUndefined();
  await sumiu('Puxe');
});

test('the second tap of a double tap reaches neither a dialog that has just opened nor what a closed one uncovers', async () => {
  const toques: string[] = [];
  // Looks up the topmost element anew for each tap, as a finger would, so a shield in the way gets
  // the events.
  const tocar = (x: number, y: number) => {
    const alvo = document.elementFromPoint(x, y) as HTMLElement;
    const onde = { clientX: x, clientY: y };
    fireEvent.mouseDown(alvo, { ...onde, buttons: 1 });
    fireEvent.mouseUp(alvo, onde);
    fireEvent.click(alvo, onde);
  };
  const emCima = (texto: string, aoTocar: () => void, top = 0) => (
    <View style={{ position: 'absolute', top, left: 0 }}>
      <Botao texto={texto} aoTocar={aoTocar} />
    </View>
  );
  const abrir = () => {
    toques.push('abrir');
    void mostrar((fechar) => emCima('Confirmar', () => [toques.push('confirmar'), fechar()]), {
      tipo: 'tela',
    });
  };
  render(
    app(
      <>
        {emCima('Abrir', abrir)}
        {emCima('Outro', () => toques.push('outro'), 100)}
      </>,
    ),
  );
  // Lets the first shield go, and lets this scene count as seen; only then does coming back block
  // just the place of the last tap.
  await assentar();
  tocar(10, 5);
  await screen.findByText('Confirmar');
  tocar(10, 5);
  expect(toques).toEqual(['abrir']);
  await assentar();
  tocar(10, 5);
  // One frame is enough to draw the closed state, but far less than the 300 ms of the shield.
  await new Promise(requestAnimationFrame);
  tocar(10, 5);
  expect(toques).toEqual(['abrir', 'confirmar']);
  // A quick tap on another button does count.
  tocar(10, 105);
  // The shield reaches 40 points around (10, 5), so down to 45; the tap at 105 lies outside it.
  expect(toques).toEqual(['abrir', 'confirmar', 'outro']);
  await assentar();
  tocar(10, 5);
  expect(toques).toEqual(['abrir', 'confirmar', 'outro', 'abrir']);
});

type Rotas = { readonly Planos: undefined; readonly Mapa: undefined };
const Pilha = createNativeStackNavigator<Rotas>();
const Planos = () => <Text>Planos</Text>;
function Mapa() {
  const { goBack } = useNavigation<NativeStackNavigationProp<Rotas>>();
  return <Botao texto="Voltar" aoTocar={goBack} />;
}
/**
 * Is drawn beside the navigator, not inside it, so `useNavigation` relies on the
 * `NavigationContainer` around the whole app.
 */
function Detalhes() {
  const { navigate } = useNavigation<NativeStackNavigationProp<Rotas>>();
  return (
    <>
      <TextInput aria-label="Nota" />
      <Botao texto="Ver mapa" aoTocar={() => navigate('Mapa')} />
    </>
  );
}

test('a screen that a sheet opens covers the sheet, which is unchanged afterwards', async () => {
  render(
    <NavigationContainer>
      {app(
        <Pilha.Navigator>
          <Pilha.Screen name="Planos" component={Planos} />
          <Pilha.Screen name="Mapa" component={Mapa} />
        </Pilha.Navigator>,
      )}
    </NavigationContainer>,
  );
  void mostrar(<Detalhes />, { tipo: 'folha' });
  await userEvent.fill(await screen.findByLabelText('Nota'), 'janela');
  await userEvent.click(screen.getByText('Ver mapa'));
  // The covered sheet has `display: none` but stays mounted, so the query still finds the field.
  await waitFor(() => expect(screen.getByLabelText('Nota').checkVisibility()).toBe(false));
  await userEvent.click(screen.getByText('Voltar'));
  await waitFor(() => expect(screen.getByLabelText('Nota').checkVisibility()).toBe(true));
  // The field holds its own text, so the value would be lost if the sheet had been mounted anew.
  expect(screen.getByLabelText<HTMLInputElement>('Nota').value).toBe('janela');
});
