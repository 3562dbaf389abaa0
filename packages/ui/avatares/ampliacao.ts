/** Where a picture lies in its frame: moved by x and y, and enlarged `escala` times from its top left corner. */
export interface Posicao {
  readonly x: number;
  readonly y: number;
  readonly escala: number;
}
export interface Ponto {
  readonly x: number;
  readonly y: number;
}
export interface Tamanho {
  readonly width: number;
  readonly height: number;
}

export const INTEIRA: Posicao = { x: 0, y: 0, escala: 1 };
export const ESCALA_DO_TOQUE = 3;
const ESCALA_MAXIMA = 5;

/**
 * Changes the picture's size and moves the point at `de` to `para`, without leaving gaps in the frame. A picture may be
 * larger than its frame from the start.
 */
export function ampliar(
  posicao: Posicao,
  escala: number,
  de: Ponto,
  para: Ponto,
  quadro: Tamanho,
  imagem: Tamanho = quadro,
): Posicao {
  const nova = Math.min(Math.max(escala, 1), ESCALA_MAXIMA);
  const fator = nova / posicao.escala;
  const dentro = (lugar: number, lado: 'width' | 'height') =>
    Math.min(0, Math.max(quadro[lado] - imagem[lado] * nova, lugar));
  return {
    x: dentro(para.x - (de.x - posicao.x) * fator, 'width'),
    y: dentro(para.y - (de.y - posicao.y) * fator, 'height'),
    escala: nova,
  };
}
