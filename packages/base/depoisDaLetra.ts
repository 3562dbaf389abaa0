let digitando = false;
const esperando = new Set<() => void>();

/** Wraps whatever a typed key causes: what `depoisDaLetra` draws because of it can wait for the letter. */
export function aoDigitar(fazer: () => void): void {
  digitando = true;
  try {
    fazer();
  } finally {
    digitando = false;
  }
}

/** What is drawn because of a key follows as soon as its letter is on the screen; all else is drawn at once. */
export const depoisDaLetra = (desenhar: () => void) => (): void => {
  if (!digitando) {
    desenhar();
    return;
  }
  if (esperando.size === 0) requestAnimationFrame(() => setTimeout(desenharJa));
  esperando.add(desenhar);
};

/** Draws at once what still waits for a letter. */
export function desenharJa(): void {
  const todos = [...esperando];
  esperando.clear();
  for (const desenhar of todos) desenhar();
}
