/*
 * Lays out a picture, a message in the error colour and the caller's buttons, centred on the
 * screen. The same text is drawn and handed to `useAnuncio`, while the picture is hidden from
 * screen readers because it adds nothing to the message.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';
import { estilosDeTexto } from '#/ui/fontes';
import { imagens } from '#/ui/imagens';
import { usePaleta } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';

interface PaginaDeErroProps {
  readonly texto: string;
  /** The buttons. */
  readonly children: ReactNode;
}

/** A screen that says why the app can't start, with buttons for what people can do. */
export function PaginaDeErro({ texto, children }: PaginaDeErroProps) {
  const { erro, fundo } = usePaleta();
  useAnuncio(texto);
  return (
    <View style={[estilos.pagina, { backgroundColor: fundo }]} role="alert">
      <Image source={imagens.warning_quelvar} style={estilos.imagem} resizeMode="contain" aria-hidden />
      <Text style={[estilos.texto, { color: erro }]}>{texto}</Text>
      <View style={estilos.acoes}>{children}</View>
    </View>
  );
}

/**
 * In `texto` the spread has to come first: the `lineHeight` after it replaces whatever
 * `titleLarge` brings along.
 */
const estilos = StyleSheet.create({
  pagina: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  imagem: { width: 160, height: 140, marginBottom: 24, opacity: 0.8 },
  texto: { ...estilosDeTexto.titleLarge, lineHeight: 24, maxWidth: 320, textAlign: 'center' },
  acoes: { gap: 16, marginTop: 64 },
});
