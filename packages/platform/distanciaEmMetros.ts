/*
 * Computes the great-circle distance on a sphere with the haversine formula.
 */
import type { Coordenadas } from './posicao.tipos';

const RAIO_MEDIO_DA_TERRA = 6_371_009;

/** The distance along the earth's surface. */
export function distanciaEmMetros(a: Coordenadas, b: Coordenadas): number {
  const radianos = (graus: number) => (graus * Math.PI) / 180;
  // Squaring makes 359° count like 1°, so the date line needs no special case.
  const meioSeno = (graus: number) => Math.sin(radianos(graus) / 2) ** 2;
  const cordas =
    meioSeno(b.latitude - a.latitude) +
    Math.cos(radianos(a.latitude)) * Math.cos(radianos(b.latitude)) * meioSeno(b.longitude - a.longitude);
  // Rounding could lift the root above 1, where `asin` gives NaN.
  return 2 * RAIO_MEDIO_DA_TERRA * Math.asin(Math.min(1, Math.sqrt(cordas)));
}
