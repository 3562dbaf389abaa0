/** Browsers have no launch picture. */
export const AindaSemTela = () => null;
