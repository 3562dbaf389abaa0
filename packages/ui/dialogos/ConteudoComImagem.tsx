import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { ImagemAsset, type NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

/** The picture's size in points. On a phone, that is about the whole width, a third of it, or a fifth. */
const TAMANHOS = { grande: 270, medio: 120, pequeno: 72 };
type TamanhoDoElemento = keyof typeof TAMANHOS;

interface ConteudoComImagemProps {
  readonly imagem: NomeDaImagem;
  /** The picture's size. When not given, it is as large as the texts allow. */
  readonly tamanho?: TamanhoDoElemento;
  /** A text gets the style of a title; anything else is drawn as it is. */
  readonly titulo?: ReactNode;
  readonly subtitulo?: ReactNode;
  /** Usually a button with the next step. */
  readonly rodape?: ReactNode;
}

/** A picture above some texts, as empty screens, failures and explanations have it. */
export function ConteudoComImagem({ imagem, tamanho, titulo, subtitulo, rodape }: ConteudoComImagemProps) {
  const { width, height } = useWindowDimensions();
  if (subtitulo && !titulo) {
    throw new Error('subHeader ou subHeaderText não podem ser usados quando header e headerText são nulos');
  }
  return (
    <View style={estilos.conteudo}>
      <View style={estilos.imagem}>
        <ImagemAsset nome={imagem} largura={TAMANHOS[tamanho ?? (width > height ? 'pequeno' : 'medio')]} />
      </View>
      {typeof titulo === 'string' ? (
        <Text role="heading" style={estilos.titulo}>
          {titulo}
        </Text>
      ) : (
        titulo
      )}
      {typeof subtitulo === 'string' ? <Text style={estilos.subtitulo}>{subtitulo}</Text> : subtitulo}
      {rodape && <View style={estilos.rodape}>{rodape}</View>}
    </View>
  );
}

const estilos = StyleSheet.create({
  conteudo: { alignItems: 'center', width: '100%', maxWidth: 480, alignSelf: 'center' },
  imagem: { opacity: 0.7 },
  titulo: {
    ...estilosDeTexto.headlineSmall,
    fontSize: 18,
    lineHeight: 25,
    padding: 16,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
  subtitulo: {
    ...estilosDeTexto.bodyMedium,
    lineHeight: 18,
    paddingHorizontal: 16,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
  rodape: { alignItems: 'center', paddingVertical: 16 },
});
