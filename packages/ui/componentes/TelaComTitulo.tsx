import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePaleta } from '#/ui/paleta';
import { AcaoVoltar } from './AcaoDaBarra';
import { BarraDoApp, TituloDaBarra } from './BarraDoApp';

interface TelaComTituloProps {
  readonly titulo: string;
  /** Closes the screen in another way than by going back. */
  readonly aoVoltar?: () => void;
  /**
   * Keeps the content above the phone's own bar at the bottom. Lists that scroll to the edge
   * leave that space themselves.
   */
  readonly comMargem?: boolean;
  /** A white ground, for forms: their fields can hardly be seen on the usual grey. */
  readonly branca?: boolean;
  readonly children: ReactNode;
}

/** A screen whose bar has only a title and a back button. */
export function TelaComTitulo({
  titulo,
  aoVoltar,
  comMargem = false,
  branca = false,
  children,
}: TelaComTituloProps) {
  const { fundo, branco } = usePaleta();
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        estilos.tela,
        { backgroundColor: branca ? branco : fundo, paddingBottom: comMargem ? bottom : 0 },
      ]}
    >
      <BarraDoApp>
        <AcaoVoltar aoTocar={aoVoltar} />
        <TituloDaBarra texto={titulo} />
      </BarraDoApp>
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
