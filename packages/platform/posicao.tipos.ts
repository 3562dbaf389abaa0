import type { AppException } from '#/base/falhas';

export interface Coordenadas {
  readonly latitude: number;
  readonly longitude: number;
}

/** Where the device is at one moment, and how fast it moves. */
export interface Posicao extends Coordenadas {
  /** How many metres the true place may be away; 0 when the device doesn't know. */
  readonly precisao: number;
  /** Metres per second; 0 when the device doesn't know. */
  readonly velocidade: number;
}

interface OpcoesDoPercurso {
  /**
   * The notification that Android shows while a trip is recorded. With it, the recording goes on
   * while other apps are in front.
   */
  readonly aviso: { readonly titulo: string; readonly texto: string };
  /** Called when the device gives no positions at all. A gap, as in a tunnel, is no failure. */
  readonly aoFalhar: (erro: AppException) => void;
}

/** Where the device is. Ask for the permission before. */
export interface Posicionamento {
  /**
   * Asks people to turn the location on, where the system has such a question. Fails if they refuse; otherwise the app
   * is in front afterwards, as recording a trip needs it.
   */
  ligar(): Promise<void>;

  /** Measures the position anew, as exactly as the device can. */
  atual(): Promise<Posicao>;

  /**
   * Calls the listener with each position of a trip, until the returned function is called. Phones go on while the app
   * is in the background, if it was in front at the start; a browser only while its page is open.
   */
  ouvir(ouvinte: (posicao: Posicao) => void, opcoes: OpcoesDoPercurso): () => void;

  /**
   * The address of a place; empty if there is none. Browsers know no addresses: they give the coordinates as text,
   * which map services understand.
   */
  enderecoPorCoordenadas(local: Coordenadas): Promise<string>;
}
