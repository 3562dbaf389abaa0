/** An upright picture that the user took or picked, and the name of its file. */
export interface ImagemObtida {
  readonly nome: string;
  readonly bytes: Uint8Array;
}

/**
 * The part of a picture to keep, measured from the top left corner. Each number is a share (0 to
 * 1) of the width or height.
 */
interface Recorte {
  readonly esquerda: number;
  readonly topo: number;
  readonly largura: number;
  readonly altura: number;
}

/** Changes of a picture, made in this order. */
export interface Tratamento {
  /** Quarter turns clockwise; negative ones turn it to the left. */
  readonly quartosDeVolta?: number | undefined;
  readonly recorte?: Recorte | undefined;
  /** Longest side in pixels. Smaller pictures keep their size. */
  readonly ladoMaximo?: number | undefined;
  /** The quality of the JPEG, 0 to 1; 1 when not given. */
  readonly qualidade?: number | undefined;
}

/**
 * Takes, picks and edits pictures. They come out as upright JPEGs: cameras store photos sideways with a note on how to
 * turn them, and not everybody who shows a receipt reads that note.
 */
export interface Imagens {
  /**
   * Opens the camera; gives nothing if the user cancels. In a browser, it must be called right after a tap; a
   * computer's browser lets people pick a file instead.
   */
  fotografar(opcoes: { readonly frontal: boolean }): Promise<ImagemObtida | undefined>;

  /** Opens the gallery; nothing when the user cancels. A picture that the device can't read stays as it is. */
  escolher(): Promise<ImagemObtida | undefined>;

  /**
   * The picture that was lost because the system ended the app while the camera or gallery was open. Ask at each start:
   * it is given once, and mostly there is none.
   */
  interrompida(): Promise<ImagemObtida | undefined>;

  /** Deletes that picture: the next person who logs in on this device may not see it. */
  esquecerInterrompida(): Promise<void>;

  /** Makes a new JPEG, or gives nothing if the device can't read the picture. */
  tratar(bytes: Uint8Array, tratamento?: Tratamento): Promise<Uint8Array | undefined>;
}
