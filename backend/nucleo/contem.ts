/** Searches find a text anywhere in a name, in capitals or not; an empty one finds everything. */
export const contem = (nome: string, parte = ''): boolean => nome.toLowerCase().includes(parte.toLowerCase());
