import type { Coordenadas } from './posicao.tipos';

export interface Marcador extends Coordenadas {
  /** Shown on a tap; together the titles name the map for screen readers. */
  readonly titulo: string;
}

/** A map that fills the space around it. It moves when what it has to show changes. */
export interface MapaProps {
  readonly marcadores: readonly Marcador[];
}
