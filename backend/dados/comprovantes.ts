/*
 * Keeps pictures in one map by their ids, with the bytes beside the data that describe them. The
 * map starts with photos of people, and later pictures are added to it.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { imagem } from './imagens';

/** All pictures by their ids: receipts, and also people's photos. */
export interface Comprovante extends Registro<'Comprovante'> {
  readonly bytes: Uint8Array<ArrayBuffer>;
}

/**
 * The picture's path is derived from the id, so callers can't pass one that doesn't match.
 */
export const comprovante = (dados: Omit<Comprovante, 'imagem'>): Comprovante => ({
  ...dados,
  imagem: `/api/core.1/expense/comprovantes/${dados.id}/imagem?`,
});

export const comprovantes = (dados: Dados): Map<number, Comprovante> => {
  // A photo's id is 300 plus the person's: person 7 has picture 307.
  const foto = (pessoa: number) =>
    comprovante({
      id: 300 + pessoa,
      nome: `pessoa-${pessoa}.png`,
      contentType: 'image/png',
      dataCriacao: dados.hoje.mais({ dias: -200 }),
      bytes: imagem(`pessoa-${pessoa}`),
    });
  const fotos = [7, 8, 9, 10, 11, 12, 15, 16, 17, 18, 19].map(foto);
  return new Map(fotos.map((cada) => [cada.id, cada]));
};

/** Stores a picture that the app has sent. */
export function guardarComprovante(
  dados: Dados,
  arquivo: Pick<Comprovante, 'nome' | 'contentType' | 'bytes' | 'idPlano'>,
): Comprovante {
  const novo = comprovante({ ...arquivo, id: dados.novoId(), dataCriacao: dados.agora });
  // Relies on dados.ler giving back the same map each time; otherwise the new picture would be
  // lost.
  dados.ler(comprovantes).set(novo.id, novo);
  return novo;
}
