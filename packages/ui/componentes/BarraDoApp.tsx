import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useState } from 'react';
import {
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';

interface BarraDoAppProps {
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/**
 * The coloured bar at the top of a screen. From left to right it holds an `AcaoVoltar`, a `TituloDaBarra` and buttons.
 */
export function BarraDoApp({ style, children }: BarraDoAppProps) {
  const { primaria } = usePaleta();
  const { top } = useSafeAreaInsets();
  return (
    <>
      <StatusBar style="light" />
      <View
        style={[estilos.barra, { minHeight: 56 + top, paddingTop: top, backgroundColor: primaria }, style]}
      >
        {children}
      </View>
    </>
  );
}

/** The title of a screen. If one of its words is wider than the title, the letters get smaller: it would break anywhere. */
export const TituloDaBarra = ({ texto }: { readonly texto: string }) => <Titulo key={texto} texto={texto} />;

function Titulo({ texto }: { readonly texto: string }) {
  const { fontScale } = useWindowDimensions();
  const [fontSize, definirTamanho] = useState(estilos.titulo.fontSize);
  const caber = ({ nativeEvent }: LayoutChangeEvent) => {
    const largura = nativeEvent.layout.width - estilos.titulo.paddingRight;
    const letras = Math.max(...texto.split(/\s/).map(({ length }) => length));
    const maior = largura / (letras * LARGURA_DA_LETRA * Math.min(fontScale, MAIOR_LETRA));
    // Mostly it stays, and nothing is drawn again.
    definirTamanho(Math.max(12, Math.min(estilos.titulo.fontSize, maior)));
  };
  return (
    <Text
      role="heading"
      numberOfLines={2}
      maxFontSizeMultiplier={MAIOR_LETRA}
      onLayout={caber}
      style={[estilos.titulo, { fontSize }]}
    >
      {texto}
    </Text>
  );
}

const MAIOR_LETRA = 1.2;
/** How wide the letters of a word like "Pagamentos" are on average, compared with their size. */
const LARGURA_DA_LETRA = 0.65;

const estilos = StyleSheet.create({
  barra: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    paddingRight: 4,
    // Tabs below the bar cover this shadow, and so look like a part of the bar.
    boxShadow: sombra(3, 4, 0.24),
  },
  titulo: {
    ...fonte(500),
    flex: 1,
    // Otherwise a long word would push a button out of a narrow screen.
    minWidth: 0,
    paddingRight: 12,
    paddingVertical: 4,
    fontSize: 20,
    lineHeight: 24,
    color: AppPalette.sobrePrimaria,
  },
});
