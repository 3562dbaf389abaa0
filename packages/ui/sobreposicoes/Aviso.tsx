/*
 * Draws one passing notice over the app: a snackbar at the bottom, a banner at the top. A timer, a
 * swipe to the left or the content itself calls `fechar`, and `useTransicao` holds the callback
 * that removes the entry by its key. The swipe moves `arrasto`, which is separate from the
 * transition's own values, so both can run at the same time. Taps beside the notice go through to
 * the app.
 */
import { useEffect, useMemo, useState } from 'react';
import { Animated, KeyboardAvoidingView, StyleSheet, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePaleta } from '#/ui/paleta';
import { ContextoDaSobreposicao } from './contexto';
import { type OpcoesDeAviso, remover, type Sobreposicao } from './sobreposicoes';
import { useArrasto } from './useArrasto';
import { useTransicao } from './useTransicao';

/** Clear of the bars that most screens have at their ends. */
const MARGEM = 64;
const DURACAO = { snackbar: 4000, banner: 5000 };

/** A snackbar or a banner: comes, stays a moment and leaves, sooner when it is swiped away. */
export function Aviso({ sobreposicao }: { readonly sobreposicao: Sobreposicao<OpcoesDeAviso> }) {
  const { chave, conteudo, fechar, aberta, opcoes } = sobreposicao;
  const { tipo, duracao = DURACAO[tipo], estilo } = opcoes;
  const { width } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const { primaria } = usePaleta();
  // Made once by the initialiser, so drawing again doesn't lose the place to which it has been
  // pulled.
  const [arrasto] = useState(() => new Animated.Value(0));
  const transicao = useTransicao(aberta, () => remover(chave), true);
  const contexto = useMemo(() => ({ fechar, aoVoltar: { current: undefined } }), [fechar]);

  // The timer starts again when `duracao` or `fechar` changes, and stops when the notice goes
  // away, so no late call comes.
  useEffect(() => {
    const relogio = setTimeout(() => fechar(), duracao);
    return () => clearTimeout(relogio);
  }, [fechar, duracao]);

  const levarA = (toValue: number) =>
    Animated.spring(arrasto, { toValue, bounciness: 0, useNativeDriver: true }).start();
  const handlers = useArrasto({
    eixo: 'x',
    // Held at 0 or below: a pull of 30 points to the right moves nothing.
    aoMover: (distancia) => arrasto.setValue(Math.min(distancia, 0)),
    aoSoltar: (destino) => {
      // On a window 390 wide the limit is -130: a `destino` of -140 sends it to -390 and closes
      // it, -120 springs back to 0.
      const vai = destino < -width / 3;
      levarA(vai ? -width : 0);
      if (vai) fechar();
    },
  });

  const embaixo = tipo === 'snackbar';
  return (
    <KeyboardAvoidingView
      behavior="padding"
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, embaixo ? estilos.embaixo : estilos.emCima]}
    >
      <Animated.View
        {...handlers}
        role="alert"
        testID="aviso"
        style={[
          estilos.aviso,
          embaixo ? { marginBottom: MARGEM + bottom } : { marginTop: MARGEM + top },
          { backgroundColor: primaria },
          estilo,
          {
            opacity: transicao.opacidade,
            transformOrigin: transicao.crescendo.transformOrigin,
            transform: [{ translateX: arrasto }, ...transicao.crescendo.transform],
          },
        ]}
      >
        <ContextoDaSobreposicao value={contexto}>
          {typeof conteudo === 'function' ? conteudo(fechar) : conteudo}
        </ContextoDaSobreposicao>
      </Animated.View>
    </KeyboardAvoidingView>
  );
}

const estilos = StyleSheet.create({
  embaixo: { justifyContent: 'flex-end', alignItems: 'center', paddingHorizontal: 32 },
  emCima: { justifyContent: 'flex-start', alignItems: 'center', paddingHorizontal: 16 },
  aviso: {
    width: '100%',
    maxWidth: 480,
    paddingHorizontal: 16,
    paddingVertical: 14,
    borderRadius: 12,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.24)',
  },
});
