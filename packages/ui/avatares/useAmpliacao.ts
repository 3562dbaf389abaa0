/*
 * Turns drags, pinches and double taps into a position and scale for the content of a frame. The
 * position is kept twice: as a plain object from which the next step is computed, and as animated
 * values that draw it. Touches arrive in page coordinates and are made relative to the frame, so
 * its measured area has to be known before a gesture is worked out.
 */
import { createRef, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  type NativeTouchEvent,
  PanResponder,
  type View,
} from 'react-native';
import { ampliar, ESCALA_DO_TOQUE, INTEIRA, type Ponto, type Posicao, type Tamanho } from './ampliacao';

const ENTRE_DOIS_TOQUES = 300;
/** How many points a finger may move during a tap. */
const FOLGA = 4;

/** For a picture that is larger than its frame from the start, such as one to crop. */
interface MaiorQueOQuadro {
  readonly imagem: Tamanho;
  readonly inicial: Posicao;
}

/** Lets fingers move and zoom the content of a frame. */
export function useAmpliacao(maior?: MaiorQueOQuadro) {
  // The initializer runs once per mounted component. The handlers and animated values therefore
  // survive renders, and a later change of `maior` has no effect.
  const [{ x, y, escala, ...ampliacao }] = useState(() => criarAmpliacao(maior));
  return { ...ampliacao, transform: [{ translateX: x }, { translateY: y }, { scale: escala }] };
}

function criarAmpliacao(maior?: MaiorQueOQuadro) {
  const quadro = createRef<View>();
  const { inicial = INTEIRA, imagem } = maior ?? {};
  const [x, y] = [new Animated.Value(inicial.x), new Animated.Value(inicial.y)];
  const escala = new Animated.Value(1);
  const area = { esquerda: 0, topo: 0, width: 0, height: 0 };
  // The position the picture has or is sliding to. After `deslizar` it already holds the target
  // while the animated values are still on their way.
  let posicao = inicial;
  let ultimoToque = 0;
  let dedos: Dedos = { quantos: 0, centro: { pageX: 0, pageY: 0 }, distancia: 1 };

  // Runs on layout and again at every touch, because scrolling moves the frame on the page without
  // a new layout.
  const medir = () =>
    quadro.current?.measure((_x, _y, width, height, esquerda, topo) =>
      Object.assign(area, { width, height, esquerda, topo }),
    );
  const noQuadro = ({ pageX, pageY }: Pagina): Ponto => ({ x: pageX - area.esquerda, y: pageY - area.topo });

  const mover = (nova: Posicao) => {
    posicao = nova;
    x.setValue(nova.x);
    y.setValue(nova.y);
    escala.setValue(nova.escala);
  };
  const deslizar = (nova: Posicao) => {
    posicao = nova;
    const ate = (valor: Animated.Value, toValue: number) =>
      Animated.timing(valor, { toValue, duration: 200, useNativeDriver: false });
    Animated.parallel([ate(x, nova.x), ate(y, nova.y), ate(escala, nova.escala)]).start();
  };

  const { panHandlers } = PanResponder.create({
    // As long as the whole picture is in sight, a single finger scrolls the list around it.
    onMoveShouldSetPanResponderCapture: ({ nativeEvent }, { dx, dy }) =>
      nativeEvent.touches.length > 1 ||
      ((maior !== undefined || posicao.escala > 1) && Math.hypot(dx, dy) > FOLGA),
    onPanResponderGrant: ({ nativeEvent }) => {
      dedos = lerDedos(nativeEvent);
    },
    onPanResponderMove: ({ nativeEvent }) => {
      const novos = lerDedos(nativeEvent);
      // When a finger is added or lifted, the centre jumps, so that event only sets a new starting
      // point. Otherwise the scale follows the distance: at scale 2, fingers going from 100 to 150
      // points apart ask for 3.
      if (dedos.quantos === novos.quantos) {
        const nova = (posicao.escala * novos.distancia) / dedos.distancia;
        mover(ampliar(posicao, nova, noQuadro(dedos.centro), noQuadro(novos.centro), area, imagem));
      }
      dedos = novos;
    },
    // Keeps a list around the frame from taking over a gesture that has begun.
    onPanResponderTerminationRequest: () => false,
  });

  return {
    quadro,
    x,
    y,
    escala,
    lerPosicao: () => posicao,
    gestos: { ...panHandlers, onLayout: medir, onTouchStart: medir },
    aoTocar: ({ nativeEvent }: GestureResponderEvent) => {
      const agora = Date.now();
      const segundo = agora - ultimoToque < ENTRE_DOIS_TOQUES;
      // Forgetting the time after a pair stops a third quick tap from counting as another double:
      // taps at 1000, 1200 and 1400 ms make one pair and a new first tap.
      ultimoToque = segundo ? 0 : agora;
      // A press by keyboard has no place on the screen, and counts at once.
      const comTecla = !nativeEvent.pageX;
      if (!segundo && !comTecla) return;
      const lugar = comTecla ? { x: area.width / 2, y: area.height / 2 } : noQuadro(nativeEvent);
      deslizar(
        posicao.escala === 1 ? ampliar(posicao, ESCALA_DO_TOQUE, lugar, lugar, area, imagem) : inicial,
      );
    },
  };
}

type Pagina = Pick<NativeTouchEvent, 'pageX' | 'pageY'>;

interface Dedos {
  readonly quantos: number;
  readonly centro: Pagina;
  readonly distancia: number;
}

function lerDedos(evento: NativeTouchEvent): Dedos {
  // A lone finger has distance 1, so the ratio stays 1 and it only moves the picture. The fallback
  // to 1 for two fingers on the same spot avoids a division by zero.
  const [um = evento, outro] = evento.touches;
  if (!outro) return { quantos: 1, centro: um, distancia: 1 };
  return {
    quantos: 2,
    centro: { pageX: (um.pageX + outro.pageX) / 2, pageY: (um.pageY + outro.pageY) / 2 },
    distancia: Math.hypot(um.pageX - outro.pageX, um.pageY - outro.pageY) || 1,
  };
}
