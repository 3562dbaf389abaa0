import { StyleSheet, Text } from 'react-native';
import { useAnuncio } from '#/ui/useAnuncio';

/** Has a new text read out that people see elsewhere on the screen. Shows nothing itself. */
export function Anuncio({ texto }: { readonly texto: string }) {
  useAnuncio(texto);
  return (
    // Phones have heard it; only browsers look for it here.
    <Text
      role="status"
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
      style={estilos.escondido}
    >
      {texto}
    </Text>
  );
}

const estilos = StyleSheet.create({
  escondido: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', opacity: 0 },
});
