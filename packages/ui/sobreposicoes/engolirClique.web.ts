/** Ignores the next click: when people let go of something that they have pulled, the browser clicks it. */
export function engolirClique(): void {
  const ouvintes = new AbortController();
  const engolir = (clique: Event) => clique.stopPropagation();
  document.addEventListener('click', engolir, { capture: true, signal: ouvintes.signal });
  setTimeout(() => ouvintes.abort());
}
