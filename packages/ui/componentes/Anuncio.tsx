import { StyleSheet, Text } from 'react-native';
import { useAnuncio } from '#/ui/useAnuncio';

/** Makes screen readers speak a text when it changes. It shows nothing itself. */
export function Anuncio({ texto }: { readonly texto: string }) {
  useAnuncio(texto);
  return (
    // Browsers need an element to read. Phones are told by `useAnuncio`.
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
