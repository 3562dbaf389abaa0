import type { Conteudo, Trecho } from './Conteudo';
import { CHAVE_DE_TEXTO, estaInteiro, MAIOR_CABECA, MENOR, type Quadro, quadroEm } from './quadros';
import { CURTO } from './testemunhas';

/** Finds the way on after damage. */

/** The unit in which disks are written. */
const SETOR = 512;

/** The position of the next whole frame, or the end of the file. */
export function procurarQuadro(conteudo: Conteudo, desde: number, semente: number): number {
  let onde = desde;
  while (onde + MENOR <= conteudo.tamanho) {
    const aqui = conteudo.irPara(onde, MAIOR_CABECA);
    const { bytes, visao } = conteudo;
    const ultimo = bytes.length - MENOR;
    const resto = conteudo.tamanho - onde;
    let i = aqui;
    // Nearly all bytes of the file are searched here, so this does as little as possible.
    while (i <= ultimo) {
      if ((bytes[i + 4] as number) <= CHAVE_DE_TEXTO) {
        const tamanho = visao.getUint32(i, true);
        if (tamanho >= MENOR && tamanho <= resto) break;
      }
      i++;
    }
    onde += i - aqui;
    if (i > ultimo) continue;
    const quadro = quadroEm(conteudo, onde);
    if (quadro && podeSeguir(conteudo, quadro) && estaInteiro(quadro, semente)) return onde;
    onde++;
  }
  return conteudo.tamanho;
}

/** Whether another frame can follow. Checksums of long frames take time, so this is checked before. */
const podeSeguir = (conteudo: Conteudo, { inicio, fim }: Quadro): boolean =>
  fim - inicio <= CURTO || fim === conteudo.tamanho || quadroEm(conteudo, fim) !== undefined;

/**
 * Leaves out frames that are there twice, because the disk has written an old sector to a wrong place. They lie between
 * two damaged parts, and an old value would replace a newer one there.
 */
export function semCopias(quadros: readonly Quadro[], danos: readonly Trecho[]): readonly Quadro[] {
  let certos = quadros;
  // The last ones first: what stands further ahead is older, and so rather the original.
  for (let i = danos.length - 1; i > 0; i--) {
    const [inicio = 0, fim = 0] = [danos[i - 1]?.[1], danos[i]?.[0]];
    const fora = certos.filter((quadro) => quadro.fim <= inicio || quadro.inicio >= fim);
    const entre = certos.filter((quadro) => quadro.inicio >= inicio && quadro.fim <= fim);
    if (entre.every((quadro) => fora.some((outro) => ehCopia(quadro, outro)))) certos = fora;
  }
  return certos;
}

const ehCopia = (quadro: Quadro, outro: Quadro): boolean =>
  outro.chave === quadro.chave &&
  (outro.inicio - quadro.inicio) % SETOR === 0 &&
  somaDe(outro) === somaDe(quadro);

const somaDe = ({ conteudo, desde, valor }: Quadro): number | undefined =>
  conteudo?.inteiro32(desde + valor[1]);

export function soZeros(conteudo: Conteudo, inicio: number, fim: number): boolean {
  for (const parte of conteudo.partes(inicio, fim)) if (parte.some((byte) => byte !== 0)) return false;
  return true;
}
