/** Phones need no rows of our own. */
export const CelulaDaLista = undefined;
