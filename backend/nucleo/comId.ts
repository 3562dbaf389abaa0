import { naoEncontrado } from './recusas';

/** Finds the record with this id. If there is none, the request ends with a 404. */
export function comId<T extends { readonly id: number }>(
  registros: readonly T[] | Readonly<Record<string, T>>,
  id: number,
): T {
  const registro = Object.values(registros).find((cada) => cada.id === id);
  if (!registro) throw naoEncontrado();
  return registro;
}
