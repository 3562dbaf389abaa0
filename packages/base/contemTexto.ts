/** People type "taxi" for "Táxi". */
const simplificar = (texto: string): string => texto.normalize('NFD').replace(/\p{M}/gu, '').toUpperCase();

/** What to look for: the app writes "#501" for the number 501, and so do people. */
export const semCerquilha = (busca: string): string => busca.replace(/^\s*#(?=\d)/, '');

/** Searches in lists that are on the device: with or without accents, in any letter case. */
export const contemTexto = (texto: string, busca: string): boolean =>
  simplificar(texto).includes(simplificar(semCerquilha(busca)));

/** The same for long lists, whose texts are put together once: `const filtrar = criarFiltro(textoDoPlano)`. */
export function criarFiltro<T extends object>(textoDe: (item: T) => string) {
  const textos = new WeakMap<T, string>();
  const textoSimplesDe = (item: T): string => {
    const texto = textos.get(item) ?? simplificar(textoDe(item));
    textos.set(item, texto);
    return texto;
  };
  return (itens: readonly T[], busca: string): readonly T[] => {
    if (busca === '') return itens;
    const procurado = simplificar(semCerquilha(busca));
    return itens.filter((item) => textoSimplesDe(item).includes(procurado));
  };
}
