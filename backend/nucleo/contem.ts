import { contemTexto } from '#/base/contemTexto';

/** Searches find a text anywhere in a name, in capitals or not, with accents or not; an empty one finds everything. */
export const contem = (nome: string, parte = ''): boolean => contemTexto(nome, parte);
