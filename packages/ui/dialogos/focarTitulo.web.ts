import type { View } from 'react-native';

/**
 * Moves the focus to the title of a part that has replaced another one, unless one of its fields has taken the focus
 * already. Otherwise the focus would be lost together with what had it, and screen readers would say nothing.
 */
export function focarTitulo(parte: View | null): void {
  const elemento = parte as unknown as HTMLElement | null;
  const titulo = elemento?.querySelector<HTMLElement>('[role="heading"]');
  if (!titulo || elemento?.contains(document.activeElement)) return;
  titulo.tabIndex = -1;
  titulo.style.outline = 'none';
  titulo.focus({ preventScroll: true });
}
