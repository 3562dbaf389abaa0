import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePaleta } from '#/ui/paleta';
import { AcaoVoltar } from './AcaoDaBarra';
import { BarraDoApp, TituloDaBarra } from './BarraDoApp';

interface TelaComTituloProps {
  readonly titulo: string;
  /** Where something else closes it than the way back. */
  readonly aoVoltar?: () => void;
  /** Ends above the phone's own bar. What scrolls to the edge keeps clear of it itself. */
  readonly comMargem?: boolean;
  /** For a form: on the usual grey its fields can hardly be seen. */
  readonly branca?: boolean;
  readonly children: ReactNode;
}

/** A screen that has only its title and the way back in its bar. */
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
