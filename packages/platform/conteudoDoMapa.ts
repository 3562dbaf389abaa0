/*
 * Derives the label of a map and its frame from the places on it.
 */
import type { Marcador } from './Mapa.tipos';
import type { Coordenadas } from './posicao.tipos';

export const rotuloDoMapa = (marcadores: readonly Marcador[]): string =>
  marcadores.map(({ titulo }) => titulo).join(' – ');

interface Quadro {
  readonly sul: number;
  readonly oeste: number;
  readonly norte: number;
  readonly leste: number;
}
const MUNDO: Quadro = { sul: -60, oeste: -170, norte: 75, leste: 170 };

/** The frame around all these places. */
export function quadroDe(lugares: readonly Coordenadas[]): Quadro {
  // Without places, `Math.min()` would give Infinity and `Math.max()` -Infinity.
  if (lugares.length === 0) return MUNDO;
  const latitudes = lugares.map(({ latitude }) => latitude);
  const longitudes = lugares.map(({ longitude }) => longitude);
  // The places (-23, -46) and (-22, -43) give sul -23, oeste -46, norte -22, leste -43. A single
  // place gives a frame of no size.
  return {
    sul: Math.min(...latitudes),
    oeste: Math.min(...longitudes),
    norte: Math.max(...latitudes),
    leste: Math.max(...longitudes),
  };
}
