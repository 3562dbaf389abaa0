import type { Conversa } from '#/models/conversas';

/** The title of a conversation, such as "#501 Recife". */
export const tituloDaConversa = ({ id, destino }: Pick<Conversa, 'id' | 'destino'>): string =>
  destino ? `#${id} ${destino}` : `#${id}`;
