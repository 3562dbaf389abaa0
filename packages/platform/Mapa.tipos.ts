import type { Coordenadas } from './posicao.tipos';

export interface Marcador extends Coordenadas {
  /** Shown when the marker is tapped. Together the titles name the map for screen readers. */
  readonly titulo: string;
}

/** A map that fills the space around it. It moves when its markers change. */
export interface MapaProps {
  readonly marcadores: readonly Marcador[];
}
