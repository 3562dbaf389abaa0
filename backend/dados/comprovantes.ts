import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { imagem } from './imagens';

/** Pictures by id: receipts, and also the photos of people. */
export interface Comprovante extends Registro<'Comprovante'> {
  readonly bytes: Uint8Array<ArrayBuffer>;
}

export const comprovante = (dados: Omit<Comprovante, 'imagem'>): Comprovante => ({
  ...dados,
  imagem: `/api/core.1/expense/comprovantes/${dados.id}/imagem?`,
});

export const comprovantes = (dados: Dados): Map<number, Comprovante> => {
  const foto = (id: number, nome: string) =>
    comprovante({
      id,
      nome: `${nome}.png`,
      contentType: 'image/png',
      dataCriacao: dados.hoje.mais({ dias: -200 }),
      bytes: imagem(nome),
    });
  const fotos = [
    foto(308, 'pessoa-8'),
    foto(309, 'pessoa-9'),
    foto(310, 'pessoa-10'),
    foto(312, 'pessoa-12'),
  ];
  return new Map(fotos.map((cada) => [cada.id, cada]));
};

/** Keeps a picture that comes in now. */
export function guardarComprovante(
  dados: Dados,
  arquivo: Pick<Comprovante, 'nome' | 'contentType' | 'bytes' | 'idPlano'>,
): Comprovante {
  const novo = comprovante({ ...arquivo, id: dados.novoId(), dataCriacao: dados.agora });
  dados.ler(comprovantes).set(novo.id, novo);
  return novo;
}
