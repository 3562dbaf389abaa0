import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { ConteudoComImagem } from './ConteudoComImagem';

interface ModalInformativoProps {
  readonly titulo: string;
  readonly imagem: NomeDaImagem;
  readonly children: ReactNode;
  readonly acoes: ReactNode;
  /** Content above the title, such as a close button. */
  readonly cabecalho?: ReactNode;
}

/**
 * A dialog that explains something with a picture, and offers what to do about it. On a small screen only the
 * explanation scrolls: people always see the buttons.
 */
export function ModalInformativo({ titulo, imagem, children, acoes, cabecalho }: ModalInformativoProps) {
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[estilos.modal, { maxHeight: height - top - bottom - MOLDURA }]}>
      {cabecalho}
      <TituloDoModal texto={titulo} />
      <ScrollView nestedScrollEnabled style={estilos.explicacao}>
        <ConteudoComImagem
          imagem={imagem}
          titulo={
            typeof children === 'string' ? (
              <Text style={estilos.texto}>{children}</Text>
            ) : (
              <View>{children}</View>
            )
          }
        />
      </ScrollView>
      <View style={estilos.acoes}>{acoes}</View>
    </View>
  );
}

export const TituloDoModal = ({ texto }: { readonly texto: string }) => (
  <Text role="heading" style={estilos.titulo}>
    {texto}
  </Text>
);

/** What a dialog's margins and its padding take of the screen's height. */
const MOLDURA = 96;

const estilos = StyleSheet.create({
  modal: { gap: 16 },
  explicacao: { flexGrow: 0 },
  titulo: { ...estilosDeTexto.titleLarge, lineHeight: 24, color: AppPalette.preto87, textAlign: 'center' },
  acoes: { alignItems: 'center' },
  texto: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 21,
    paddingTop: 16,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
});
