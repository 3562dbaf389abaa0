/** Browsers click what the mouse was pulled across as soon as it is let go: this click is not meant. */
export function engolirClique(): void {
  const ouvintes = new AbortController();
  const engolir = (clique: Event) => clique.stopPropagation();
  document.addEventListener('click', engolir, { capture: true, signal: ouvintes.signal });
  setTimeout(() => ouvintes.abort());
}
