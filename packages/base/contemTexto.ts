/** People type "taxi" for "Táxi". */
const simplificar = (texto: string): string => texto.normalize('NFD').replace(/\p{M}/gu, '').toUpperCase();

/** Searches in lists that are on the device: with or without accents, in any letter case. */
export const contemTexto = (texto: string, busca: string): boolean =>
  simplificar(texto).includes(simplificar(busca));
