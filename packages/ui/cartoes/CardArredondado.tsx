import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';

interface CardArredondadoProps {
  /** An icon or a picture in front of the texts. */
  readonly inicio?: ReactNode;
  /** Texts are drawn as such; anything else as it is. */
  readonly titulo?: ReactNode;
  readonly subtitulo?: ReactNode;
  /** Usually an amount. */
  readonly fim?: ReactNode;
  /** The back-end's word for how far it has come, under the end. */
  readonly status?: string | undefined;
  /** Above and below everything, from edge to edge. */
  readonly cabecalho?: ReactNode;
  readonly rodape?: ReactNode;
  readonly cor?: string | undefined;
  /** Changes the room around the row, such as its padding. */
  readonly estilo?: StyleProp<ViewStyle>;
  readonly aoTocar?: (() => void) | undefined;
}

/** An entry of a list. */
export const CardArredondado = ({
  inicio,
  titulo,
  subtitulo,
  fim,
  status,
  cabecalho,
  rodape,
  cor = AppPalette.branco,
  estilo,
  aoTocar,
}: CardArredondadoProps) => (
  <Cartao style={[estilos.cartao, { backgroundColor: cor }]}>
    {cabecalho}
    <Pressable
      role={aoTocar ? 'button' : undefined}
      disabled={!aoTocar}
      onPress={aoTocar}
      style={({ pressed }) => [
        estilos.linha,
        cabecalho ? estilos.sobCabecalho : undefined,
        pressed && estilos.tocado,
        estilo,
      ]}
    >
      {inicio && <View style={estilos.inicio}>{inicio}</View>}
      <View style={estilos.textos}>
        <Parte estilo={estilos.titulo}>{titulo}</Parte>
        <Parte estilo={estilos.subtitulo}>{subtitulo}</Parte>
      </View>
      <View style={estilos.fim}>
        <Parte estilo={estilos.textoDoFim}>{fim}</Parte>
        {status !== undefined && <StatusChip status={status} estilo={estilos.status} />}
      </View>
    </Pressable>
    {rodape}
  </Cartao>
);

interface ParteProps {
  readonly children: ReactNode;
  readonly estilo: object;
}
const Parte = ({ children, estilo }: ParteProps) =>
  typeof children === 'string' ? (
    <Text numberOfLines={2} style={estilo}>
      {children}
    </Text>
  ) : (
    children
  );

const { preto12, preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  cartao: { borderColor: preto12, overflow: 'hidden' },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 72, padding: 14 },
  sobCabecalho: { paddingTop: 8 },
  tocado: { backgroundColor: preto12 },
  inicio: { width: 40, alignItems: 'center' },
  textos: { flex: 1, gap: 3 },
  fim: { maxWidth: '40%', alignItems: 'flex-end', gap: 6 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  subtitulo: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: textoCinza },
  textoDoFim: {
    ...estilosDeTexto.titleMedium,
    ...fonte(700),
    letterSpacing: 0,
    color: preto87,
    textAlign: 'right',
  },
  status: { alignSelf: 'flex-end', paddingHorizontal: 8, paddingVertical: 4, borderRadius: 6 },
});
