import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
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

export const TituloDaBarra = ({ texto }: { readonly texto: string }) => (
  <Text role="heading" numberOfLines={2} maxFontSizeMultiplier={1.2} style={estilos.titulo}>
    {texto}
  </Text>
);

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
    // A long word breaks on a narrow screen, instead of pushing a button out of it.
    minWidth: 0,
    paddingRight: 12,
    paddingVertical: 4,
    fontSize: 20,
    lineHeight: 24,
    color: AppPalette.sobrePrimaria,
  },
});
