/*
 * Listens to touches on the area around the list and turns the finger's way down into one animated
 * value, distancia, which moves, turns and fades in the refresh sign. Letting go after at least
 * LIMITE points calls the caller's update, and the sign springs back either way. The list itself
 * gets only a style, so it shows no spinner of its own.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native';
import { icone } from '#/ui/componentes/icone';
import { usePaleta } from '#/ui/paleta';
import type { PuxarParaAtualizarProps } from './PuxarParaAtualizar';

/** How many points people have to pull. */
const LIMITE = 90;
/** Otherwise the browser would reload the whole page when people pull it down. */
const SO_A_LISTA = { overscrollBehavior: 'contain' } as ViewStyle;

/**
 * Fetches news when people pull the agenda down. Browsers have no such gesture for a part of a page, so this
 * watches the finger itself.
 */
export function PuxarParaAtualizar({ aoAtualizar, children }: PuxarParaAtualizarProps) {
  const { primaria, branco } = usePaleta();
  const area = useRef<View>(null);
  const [distancia] = useState(() => new Animated.Value(0));
  // The listeners below are attached once, so they read the newest callback from here. Calling
  // aoAtualizar directly would keep the one from the first drawing.
  const atualizar = useRef(aoAtualizar);
  useLayoutEffect(() => {
    atualizar.current = aoAtualizar;
  });

  useLayoutEffect(() => {
    const elemento = area.current as unknown as HTMLElement;
    const ouvintes = new AbortController();
    let inicio: number | undefined;
    let puxado = 0;
    const ouvir = (
      nome: 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel',
      agir: (y: number) => void,
    ) =>
      elemento.addEventListener(nome, (toque) => agir(toque.touches[0]?.clientY ?? 0), {
        passive: true,
        signal: ouvintes.signal,
      });
    // Looks at every div inside, as the element that scrolls isn't known here. One that is
    // scrolled down means the finger is moving through the list, so that touch doesn't count as a
    // pull.
    const rolada = () => [...elemento.querySelectorAll('div')].some(({ scrollTop }) => scrollTop > 0);
    const soltar = () => {
      if (puxado >= LIMITE) atualizar.current();
      inicio = undefined;
      puxado = 0;
      Animated.spring(distancia, { toValue: 0, bounciness: 0, useNativeDriver: false }).start();
    };
    ouvir('touchstart', (y) => {
      inicio = rolada() ? undefined : y;
    });
    ouvir('touchmove', (y) => {
      if (inicio === undefined) return;
      // From y 200 to y 320, puxado is 120, enough to update, while the sign's distance stops at
      // 117. Moving back up lowers puxado again, so people can still change their minds.
      puxado = Math.max(0, y - inicio);
      distancia.setValue(Math.min(puxado, LIMITE * 1.3));
    });
    ouvir('touchend', soltar);
    ouvir('touchcancel', soltar);
    // One signal removes all four listeners.
    return () => ouvintes.abort();
  }, [distancia]);

  const giro = distancia.interpolate({ inputRange: [0, LIMITE], outputRange: ['0deg', '360deg'] });
  const opacidade = distancia.interpolate({
    inputRange: [0, LIMITE],
    outputRange: [0, 1],
    extrapolate: 'clamp',
  });
  return (
    <View ref={area} style={estilos.area}>
      {children({ style: SO_A_LISTA })}
      <Animated.View
        aria-hidden
        pointerEvents="none"
        style={[
          estilos.sinal,
          { backgroundColor: branco, opacity: opacidade },
          { transform: [{ translateY: Animated.multiply(distancia, 0.5) }, { rotate: giro }] },
        ]}
      >
        {icone('refresh')({ size: 24, color: primaria })}
      </Animated.View>
    </View>
  );
}

const estilos = StyleSheet.create({
  area: { flex: 1 },
  sinal: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
});
