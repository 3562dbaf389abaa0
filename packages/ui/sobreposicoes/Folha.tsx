/*
 * Draws a bottom sheet and handles its pulls. Its place is the sum of two shifts: the
 * transition's, and `arrasto` on top of the resting place `repouso`. Measured sizes arrive through
 * `onLayout` and decide how far it rests below the top, when a pull closes it and whether its
 * content scrolls. A sheet with `altura` is laid out at full height and pushed down, so pulling it
 * up only changes the shift. The content can colour the whole sheet through `PintarFolha`.
 */
import { type ReactNode, useState } from 'react';
import {
  Animated,
  KeyboardAvoidingView,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppPalette } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';
import { type Dispensar, PintarFolha } from './contexto';
import type { Opcoes } from './sobreposicoes';
import { useArrasto } from './useArrasto';
import type { Transicao } from './useTransicao';

/**
 * Points that stay free above the highest sheet. They show which screen lies below, and a tap there closes the sheet.
 */
const FRESTA = 24;

interface Props {
  readonly opcoes: Opcoes;
  readonly transicao: Transicao;
  /**
   * Undefined when the sheet may not be pulled away; it then springs back.
   */
  readonly aoPuxarParaFora: Dispensar | undefined;
  readonly children: ReactNode;
}

/**
 * A sheet that slides up from the bottom. People can pull it by its handle, and by its content if that doesn't scroll.
 */
export function Folha({ opcoes: { altura, estilo }, transicao, aoPuxarParaFora, children }: Props) {
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  // An estimate until `onLayout` measures it: 844 high with a `top` of 40 gives 780.
  const [area, definirArea] = useState(height - top - FRESTA);
  const [tamanho, definirTamanho] = useState(height);
  const [alturaDoConteudo, definirAlturaDoConteudo] = useState(0);
  const [alturaDaVista, definirAlturaDaVista] = useState(0);
  const [cor, pintar] = useState<string>();
  const [arrasto] = useState(() => new Animated.Value(0));
  // `repouso` is how far below the top the sheet rests; `emCima` says whether people have pulled it up from there.
  const repouso = altura === undefined ? 0 : (1 - altura) * area;
  const [emCima, definirEmCima] = useState(false);
  // At rest, the sheet's end lies below the screen, so its content must be shorter. While it is pulled, it shows whole.
  const [inteira, definirInteira] = useState(false);
  const partida = emCima ? -repouso : 0;

  const handlers = useArrasto({
    eixo: 'y',
    // Can't rise above the top: with `altura` 0.6 and an `area` of 800, `repouso` is 320 and
    // `arrasto` stops at -320. Without `altura` it is 0, so the sheet only goes down.
    aoMover: (distancia) => {
      definirInteira(true);
      arrasto.setValue(Math.max(partida + distancia, -repouso));
    },
    aoSoltar: async (destino) => {
      const posicao = partida + destino;
      // Closing needs a third of the visible part: with a `tamanho` of 800 and a `repouso` of 320,
      // more than 160. If people decide to stay, the call gives false and the sheet springs back.
      if (aoPuxarParaFora && posicao > (tamanho - repouso) / 3 && (await aoPuxarParaFora())) return;
      // Otherwise the nearer place wins: -200 is beyond -160 and goes up to -320, -100 returns to
      // 0.
      const sobe = posicao < -repouso / 2;
      definirEmCima(sobe);
      // `inteira` changes only once the spring has finished, so the content isn't cut while it
      // still moves; an interrupted spring leaves it alone.
      Animated.spring(arrasto, {
        toValue: sobe ? -repouso : 0,
        bounciness: 0,
        useNativeDriver: true,
      }).start(({ finished }) => finished && definirInteira(sobe));
    },
  });

  // The 1 absorbs rounding in the measurements: 500.5 in a view of 500 doesn't scroll. While
  // `rola` is true only the handle pulls, so that the two gestures don't compete.
  const rola = altura !== undefined || alturaDoConteudo > alturaDaVista + 1;
  return (
    <KeyboardAvoidingView
      behavior="padding"
      pointerEvents="box-none"
      style={[estilos.area, { marginTop: top + FRESTA }]}
    >
      <View
        style={estilos.area}
        pointerEvents="box-none"
        onLayout={({ nativeEvent }) => definirArea(nativeEvent.layout.height)}
      >
        <Animated.View
          {...(!rola && handlers)}
          onLayout={({ nativeEvent }) => definirTamanho(nativeEvent.layout.height)}
          style={[
            estilos.folha,
            altura !== undefined && { height: area },
            estilo,
            cor !== undefined && { backgroundColor: cor },
            {
              opacity: transicao.opacidade,
              transform: [
                { translateY: transicao.vindoDe(tamanho - repouso) },
                { translateY: Animated.add(arrasto, repouso) },
              ],
            },
          ]}
        >
          <View {...(rola && handlers)} style={estilos.pega}>
            <View style={[estilos.alca, cor !== undefined && estilos.alcaClara]} />
          </View>
          {altura === undefined ? (
            <ScrollView
              style={estilos.conteudo}
              contentContainerStyle={{ paddingBottom: bottom + 16 }}
              keyboardShouldPersistTaps="handled"
              scrollEnabled={rola}
              onLayout={({ nativeEvent }) => definirAlturaDaVista(nativeEvent.layout.height)}
              onContentSizeChange={(_, alturaNova) => definirAlturaDoConteudo(alturaNova)}
            >
              <PintarFolha value={pintar}>{children}</PintarFolha>
            </ScrollView>
          ) : (
            <View style={[estilos.area, { marginBottom: inteira ? 0 : repouso, paddingBottom: bottom }]}>
              <PintarFolha value={pintar}>{children}</PintarFolha>
            </View>
          )}
        </Animated.View>
      </View>
    </KeyboardAvoidingView>
  );
}

const estilos = StyleSheet.create({
  area: { flex: 1, justifyContent: 'flex-end' },
  folha: {
    width: '100%',
    maxWidth: 640,
    maxHeight: '100%',
    alignSelf: 'center',
    borderTopLeftRadius: 30,
    borderTopRightRadius: 30,
    backgroundColor: AppPalette.branco,
    boxShadow: sombra(-4, 24, 0.16),
    overflow: 'hidden',
  },
  pega: { alignItems: 'center', paddingTop: 8, paddingBottom: 16 },
  alca: { width: 56, height: 8, borderRadius: 4, backgroundColor: AppPalette.cinza },
  alcaClara: { backgroundColor: AppPalette.branco70 },
  conteudo: { flexGrow: 0 },
});
