import type { ReactNode } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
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
export function CardArredondado({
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
}: CardArredondadoProps) {
  const { fontScale } = useWindowDimensions();
  const estiloDaLinha = [estilos.linha, cabecalho ? estilos.sobCabecalho : undefined, estilo];
  const partes = (
    <>
      {inicio && <View style={estilos.inicio}>{inicio}</View>}
      <View style={[estilos.textos, { flexBasis: MENOR_LARGURA_DOS_TEXTOS * fontScale }]}>
        {parte(titulo, estilos.titulo)}
        {parte(subtitulo, estilos.subtitulo)}
      </View>
      {(fim || status !== undefined) && (
        <View style={estilos.fim}>
          {parte(fim, estilos.textoDoFim)}
          {status !== undefined && <StatusChip status={status} />}
        </View>
      )}
    </>
  );
  return (
    <Cartao style={[estilos.cartao, { backgroundColor: cor }]}>
      {cabecalho}
      {aoTocar ? (
        <Pressable
          role="button"
          onPress={aoTocar}
          style={({ pressed }) => [estiloDaLinha, pressed && estilos.tocado]}
        >
          {partes}
        </Pressable>
      ) : (
        <View style={estiloDaLinha}>{partes}</View>
      )}
      {rodape}
    </Cartao>
  );
}

const parte = (conteudo: ReactNode, estilo: object): ReactNode =>
  typeof conteudo === 'string' ? (
    <Text numberOfLines={2} style={estilo}>
      {conteudo}
    </Text>
  ) : (
    conteudo
  );

/** With less, the end goes to a line of its own. */
const MENOR_LARGURA_DOS_TEXTOS = 90;

const { preto12, preto87, sobrePalido } = AppPalette;
const estilos = StyleSheet.create({
  cartao: { borderColor: preto12, overflow: 'hidden' },
  linha: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 12,
    rowGap: 6,
    minHeight: 72,
    padding: 14,
  },
  sobCabecalho: { paddingTop: 8 },
  tocado: { backgroundColor: preto12 },
  inicio: { minWidth: 40, alignItems: 'center' },
  textos: { flexGrow: 1, flexShrink: 1, gap: 3 },
  fim: { maxWidth: '100%', marginLeft: 'auto', alignItems: 'flex-end', gap: 6 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  subtitulo: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: sobrePalido.texto },
  textoDoFim: {
    ...estilosDeTexto.titleMedium,
    ...fonte(700),
    letterSpacing: 0,
    color: preto87,
    textAlign: 'right',
  },
});
