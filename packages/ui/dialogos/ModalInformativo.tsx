import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { ConteudoComImagem } from './ConteudoComImagem';

interface ModalInformativoProps {
  readonly titulo: string;
  readonly imagem: NomeDaImagem;
  readonly children: ReactNode;
  readonly acoes: ReactNode;
  /** Content that replaces the title. */
  readonly cabecalho?: ReactNode;
}

/** A dialog that explains something with a picture, and offers what to do about it. */
export function ModalInformativo({ titulo, imagem, children, acoes, cabecalho }: ModalInformativoProps) {
  return (
    <View style={estilos.modal}>
      {cabecalho ?? <TituloDoModal texto={titulo} />}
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
      <View style={estilos.acoes}>{acoes}</View>
    </View>
  );
}

export const TituloDoModal = ({ texto }: { readonly texto: string }) => (
  <Text role="heading" style={estilos.titulo}>
    {texto}
  </Text>
);

const estilos = StyleSheet.create({
  modal: { gap: 16 },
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
