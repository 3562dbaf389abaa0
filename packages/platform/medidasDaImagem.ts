import type { Tratamento } from './imagens.tipos';

interface Medidas {
  /** The part of the picture to keep, in pixels. */
  readonly origem: {
    readonly x: number;
    readonly y: number;
    readonly largura: number;
    readonly altura: number;
  };
  readonly largura: number;
  readonly altura: number;
}

const entre = (minimo: number, valor: number, maximo: number): number =>
  Math.min(Math.max(Math.round(valor), minimo), maximo);

/** Turns the shares of a treatment into pixels of a picture that is `largura` wide and `altura` high. */
export function medidasDaImagem(largura: number, altura: number, tratamento: Tratamento): Medidas {
  const { recorte = { esquerda: 0, topo: 0, largura: 1, altura: 1 }, ladoMaximo = Infinity } = tratamento;
  const x = entre(0, recorte.esquerda * largura, largura - 1);
  const y = entre(0, recorte.topo * altura, altura - 1);
  const origem = {
    x,
    y,
    largura: entre(1, recorte.largura * largura, largura - x),
    altura: entre(1, recorte.altura * altura, altura - y),
  };
  const escala = Math.min(1, ladoMaximo / Math.max(origem.largura, origem.altura));
  return {
    origem,
    largura: Math.max(1, Math.round(origem.largura * escala)),
    altura: Math.max(1, Math.round(origem.altura * escala)),
  };
}
