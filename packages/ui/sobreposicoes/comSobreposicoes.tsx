import { render, screen, waitFor } from '@testing-library/react';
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
