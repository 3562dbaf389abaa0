import { contemTexto } from '#/base/contemTexto';

/** Whether a name contains a text. Case and accents don't matter, and an empty text is in every name. */
export const contem = (nome: string, parte = ''): boolean => contemTexto(nome, parte);
