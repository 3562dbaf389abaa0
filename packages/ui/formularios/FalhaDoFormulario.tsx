/*
 * Shows the failure of a whole form as centred text in the error colour, and hands the same text
 * to useAnuncio so that it is also announced.
 */
import { StyleSheet, Text } from 'react-native';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';

/** Says beside the button why the form couldn't be sent. */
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
