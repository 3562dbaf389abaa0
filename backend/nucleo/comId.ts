import { naoEncontrado } from './recusas';

/** The record with this id; without one the request ends with a 404. */
export function comId<T extends { readonly id: number }>(
  registros: readonly T[] | Readonly<Record<string, T>>,
  id: number,
): T {
  const registro = Object.values(registros).find((cada) => cada.id === id);
  if (!registro) throw naoEncontrado();
  return registro;
}
