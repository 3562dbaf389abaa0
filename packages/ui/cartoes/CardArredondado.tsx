import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { estiloDoCartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';

interface CardArredondadoProps {
  /** An icon or a picture before the texts. */
  readonly inicio?: ReactNode;
  /** A text gets the style of a title; anything else is drawn as it is. */
  readonly titulo?: ReactNode;
  readonly subtitulo?: ReactNode;
  /** The right end of the card, usually an amount. */
  readonly fim?: ReactNode;
  /** The status, in the back-end's word, below the right end. */
  readonly status?: string | undefined;
  /** Content above the row, as wide as the card. */
  readonly cabecalho?: ReactNode;
  readonly rodape?: ReactNode;
  readonly cor?: string | undefined;
  readonly aoTocar?: (() => void) | undefined;
}

/** The card that stands for one entry of a list. */
export function CardArredondado({
  inicio,
  titulo,
  subtitulo,
  fim,
  status,
  cabecalho,
  rodape,
  cor,
  aoTocar,
}: CardArredondadoProps) {
  const { fontScale } = useWindowDimensions();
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
  // Lists have many cards with only a row: those are a single view.
  const soLinha = !cabecalho && !rodape;
  const estilo = soLinha
    ? [estilos.soLinha, cor && { backgroundColor: cor }]
    : [estilos.linha, cabecalho ? estilos.sobCabecalho : undefined];
  const linha = aoTocar ? (
    <Pressable role="button" onPress={aoTocar} style={estilo}>
      {({ pressed }) => (
        <>
          {pressed && <View style={estilos.tocado} />}
          {partes}
        </>
      )}
    </Pressable>
  ) : (
    <View style={estilo}>{partes}</View>
  );
  if (soLinha) return linha;
  return (
    <View style={[estilos.cartao, cor && { backgroundColor: cor }]}>
      {cabecalho}
      {linha}
      {rodape}
    </View>
  );
}

/** Long enough for why something was refused, also in large letters. */
const parte = (conteudo: ReactNode, estilo: object): ReactNode =>
  typeof conteudo === 'string' ? (
    <Text numberOfLines={5} style={estilo}>
      {conteudo}
    </Text>
  ) : (
    conteudo
  );

/**
 * If the texts would get fewer points than this, the right end moves to a line of its own. Phones 320 points wide still
 * have room for an amount below a thousand, so that the rows of a list look alike.
 */
const MENOR_LARGURA_DOS_TEXTOS = 125;

const { preto12, preto87, cinzaSobrePalido } = AppPalette;
const cartao = { ...estiloDoCartao, borderColor: preto12, overflow: 'hidden' } as const;
const linha = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  alignContent: 'center',
  columnGap: 12,
  rowGap: 6,
  minHeight: 72,
  padding: 14,
} as const;
const estilos = StyleSheet.create({
  cartao,
  linha,
  // As high as a row between two borders.
  soLinha: { ...cartao, ...linha, minHeight: 74 },
  sobCabecalho: { paddingTop: 8 },
  tocado: { ...StyleSheet.absoluteFill, backgroundColor: preto12 },
  inicio: { minWidth: 40, alignItems: 'center' },
  textos: { flexGrow: 1, flexShrink: 1, gap: 3 },
  fim: { maxWidth: '100%', marginLeft: 'auto', alignItems: 'flex-end', gap: 6 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  subtitulo: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: cinzaSobrePalido },
  textoDoFim: {
    ...estilosDeTexto.titleMedium,
    ...fonte(700),
    letterSpacing: 0,
    color: preto87,
    textAlign: 'right',
  },
});
