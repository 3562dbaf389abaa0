/** The list with a changed record in the place of the old one, or at the end where there is none. */
export function trocarNaLista<T>(lista: readonly T[], ehAntigo: (cada: T) => boolean, novo: T): readonly T[] {
  const lugar = lista.findIndex(ehAntigo);
  const outros = lista.filter((cada) => !ehAntigo(cada));
  return lugar < 0 ? [...outros, novo] : [...outros.slice(0, lugar), novo, ...outros.slice(lugar)];
}
