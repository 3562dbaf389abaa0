/** A picture that the user took or picked, upright, with its file's own name. */
export interface ImagemObtida {
  readonly nome: string;
  readonly bytes: Uint8Array;
}

/** A part of a picture, from its top left corner, each number a share (0 to 1) of its width or height. */
interface Recorte {
  readonly esquerda: number;
  readonly topo: number;
  readonly largura: number;
  readonly altura: number;
}

/** What to do with a picture, in this order. */
export interface Tratamento {
  /** Quarter turns clockwise; negative ones turn it to the left. */
  readonly quartosDeVolta?: number | undefined;
  readonly recorte?: Recorte | undefined;
  /** Longest side in pixels. Smaller pictures keep their size. */
  readonly ladoMaximo?: number | undefined;
  /** Of the JPEG, 0 to 1; the best when not given. */
  readonly qualidade?: number | undefined;
}

/**
 * Pictures come out as upright JPEGs: what the camera notes about its position is applied to the pixels,
 * so a receipt never lies sideways, whoever shows it.
 */
export interface Imagens {
  /**
   * Opens the camera; nothing when the user cancels. A browser opens it on phones and lets the user pick a
   * file elsewhere, and only right after a tap.
   */
  fotografar(opcoes: { readonly frontal: boolean }): Promise<ImagemObtida | undefined>;

  /** Opens the gallery; nothing when the user cancels. A picture that the device can't read stays as it is. */
  escolher(): Promise<ImagemObtida | undefined>;

  /**
   * What somebody took or picked while the system ended the app behind the camera. Ask at each start: it is told
   * once, and mostly there is nothing.
   */
  interrompida(): Promise<ImagemObtida | undefined>;

  /** A new JPEG, or nothing when the device can't read the picture. */
  tratar(bytes: Uint8Array, tratamento?: Tratamento): Promise<Uint8Array | undefined>;
}
