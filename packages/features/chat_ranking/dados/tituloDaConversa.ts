import type { Conversa } from '#/models/conversas';

/** "#501 Recife" */
export const tituloDaConversa = ({ id, destino }: Pick<Conversa, 'id' | 'destino'>): string =>
  destino ? `#${id} ${destino}` : `#${id}`;
