import type { AppException } from '#/base/falhas';

export interface Coordenadas {
  readonly latitude: number;
  readonly longitude: number;
}

/** What the device's positioning tells at one moment. */
export interface Posicao extends Coordenadas {
  /** Metres that the true place may lie away; 0 when the device doesn't know. */
  readonly precisao: number;
  /** Metres a second; 0 when the device doesn't know. */
  readonly velocidade: number;
}

interface OpcoesDoPercurso {
  /** What Android shows while a trip is recorded; it keeps the recording alive behind other apps. */
  readonly aviso: { readonly titulo: string; readonly texto: string };
  /** Told when the device gives no positions. A gap, as in a tunnel, is no failure. */
  readonly aoFalhar: (erro: AppException) => void;
}

/** Where the device is. Whoever calls has asked for the permission before. */
export interface Posicionamento {
  /** A new position, as exact as the device can. */
  atual(): Promise<Posicao>;

  /**
   * Tells every position of a driven trip until the returned function is called. Phones go on while the
   * app is in the background; a browser only while its page is open.
   */
  ouvir(ouvinte: (posicao: Posicao) => void, opcoes: OpcoesDoPercurso): () => void;

  /**
   * The address at a place, empty when there is none. A browser knows no addresses: it gives the
   * coordinates as text, which map services take as an address.
   */
  enderecoPorCoordenadas(local: Coordenadas): Promise<string>;
}
