/** Searches in lists that are on the device: any letter case finds the same. */
export const contemTexto = (texto: string, busca: string): boolean =>
  texto.toUpperCase().includes(busca.toUpperCase());
