import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

interface CardArredondadoProps {
  /** An icon or a picture in front of the texts. */
  readonly inicio?: ReactNode;
  /** Texts are drawn as such; anything else as it is. */
  readonly titulo?: ReactNode;
  readonly subtitulo?: ReactNode;
  readonly fim?: ReactNode;
  /** Above and below everything, from edge to edge. */
  readonly cabecalho?: ReactNode;
  readonly rodape?: ReactNode;
  readonly cor?: string | undefined;
  /** Changes the room around the row, such as its padding. */
  readonly estilo?: StyleProp<ViewStyle>;
}

/** An entry of a list. */
export const CardArredondado = ({
  inicio,
  titulo,
  subtitulo,
  fim,
  cabecalho,
  rodape,
  cor = AppPalette.branco,
  estilo,
}: CardArredondadoProps) => (
  <Cartao style={[estilos.cartao, { backgroundColor: cor }]}>
    {cabecalho}
    <View style={[estilos.linha, cabecalho ? estilos.sobCabecalho : undefined, estilo]}>
      {inicio && <View style={estilos.inicio}>{inicio}</View>}
      <View style={estilos.textos}>
        <Parte estilo={estilos.titulo} linhas={1}>
          {titulo}
        </Parte>
        <Parte estilo={estilos.subtitulo}>{subtitulo}</Parte>
      </View>
      <View style={estilos.fim}>
        <Parte estilo={estilos.textoDoFim}>{fim}</Parte>
      </View>
    </View>
    {rodape}
  </Cartao>
);

interface ParteProps {
  readonly children: ReactNode;
  readonly estilo: object;
  readonly linhas?: number;
}
const Parte = ({ children, estilo, linhas = 2 }: ParteProps) =>
  typeof children === 'string' ? (
    <Text numberOfLines={linhas} style={estilo}>
      {children}
    </Text>
  ) : (
    children
  );

const { preto12, preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  cartao: { borderColor: preto12, overflow: 'hidden' },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  sobCabecalho: { paddingTop: 8 },
  inicio: { width: 40, alignItems: 'center' },
  textos: { flex: 1, gap: 4 },
  fim: { maxWidth: '40%', alignItems: 'flex-end' },
  titulo: { ...estilosDeTexto.titleMedium, color: preto87 },
  subtitulo: { ...estilosDeTexto.bodySmall, color: textoCinza },
  textoDoFim: { ...estilosDeTexto.labelSmall, color: textoCinza, textAlign: 'right' },
});
