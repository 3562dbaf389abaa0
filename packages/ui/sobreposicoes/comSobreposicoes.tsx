import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { type ReactNode, StrictMode } from 'react';
import { View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { expect } from 'vitest';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { ocultarSnackBarAtual } from '#/ui/mensagens/mensagens';
import { HospedeiroDeSobreposicoes } from './HospedeiroDeSobreposicoes';
import { fecharTodas } from './sobreposicoes';

const TELA = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
};

/** For tests: draws a component as the app does, so that it can open dialogs and show messages. */
export function renderComSobreposicoes(conteudo: ReactNode = null, escopo = new Escopo()) {
  const app = (novo: ReactNode) => (
    <StrictMode>
      <ProvedorDeEscopo escopo={escopo}>
        <SafeAreaProvider initialMetrics={TELA}>
          <View style={{ height: 844 }}>
            <HospedeiroDeSobreposicoes>{novo}</HospedeiroDeSobreposicoes>
          </View>
        </SafeAreaProvider>
      </ProvedorDeEscopo>
    </StrictMode>
  );
  const tela = render(app(conteudo));
  return { ...tela, atualizar: (novo: ReactNode) => tela.rerender(app(novo)) };
}

/** For tests: closes all dialogs and messages before the next test. */
export async function fecharSobreposicoes(): Promise<void> {
  fecharTodas();
  ocultarSnackBarAtual();
  await waitFor(() => expect(screen.queryByRole('dialog', { hidden: true })).toBeNull());
}

/**
 * For tests: pulls something by so many points. Each move takes a frame of its own, as with a real finger: moves of
 * the same moment count as one.
 */
export async function puxar(alvo: HTMLElement, { x = 0, y = 0 }): Promise<void> {
  const quadro = () => new Promise(requestAnimationFrame);
  // How far it must be pulled may depend on its size, which is measured after drawing.
  for (const _ of [1, 2]) await quadro();
  const mover = async (evento: 'mouseDown' | 'mouseMove' | 'mouseUp', parte: number) => {
    await quadro();
    fireEvent[evento](alvo, { clientX: 300 + parte * x, clientY: 300 + parte * y, button: 0, buttons: 1 });
  };
  await mover('mouseDown', 0);
  for (const parte of [0.1, 0.5, 1]) await mover('mouseMove', parte);
  await mover('mouseUp', 1);
}
