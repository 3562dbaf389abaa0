/** How a picture lies in its frame: moved by x and y, and `escala` times as large, from its top left corner. */
export interface Posicao {
  readonly x: number;
  readonly y: number;
  readonly escala: number;
}
export interface Ponto {
  readonly x: number;
  readonly y: number;
}
interface Tamanho {
  readonly width: number;
  readonly height: number;
}

export const INTEIRA: Posicao = { x: 0, y: 0, escala: 1 };
export const ESCALA_DO_TOQUE = 3;
const ESCALA_MAXIMA = 5;

/** Changes the size while what lay under `de` comes to lie under `para`; the picture never leaves its frame. */
export function ampliar(posicao: Posicao, escala: number, de: Ponto, para: Ponto, quadro: Tamanho): Posicao {
  const nova = Math.min(Math.max(escala, 1), ESCALA_MAXIMA);
  const fator = nova / posicao.escala;
  const dentro = (lugar: number, lado: number) => Math.min(0, Math.max(lado * (1 - nova), lugar));
  return {
    x: dentro(para.x - (de.x - posicao.x) * fator, quadro.width),
    y: dentro(para.y - (de.y - posicao.y) * fator, quadro.height),
    escala: nova,
  };
}
