import { StyleSheet, Text } from 'react-native';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';

/** Why a form that was sent came back, beside its button. */
export function FalhaDoFormulario({ texto }: { readonly texto: string }) {
  useAnuncio(texto);
  return (
    <Text role="alert" style={estilos.texto}>
      {texto}
    </Text>
  );
}

const estilos = StyleSheet.create({
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.erro, textAlign: 'center' },
});
