/**
 * Whatever a finger touches dims for a moment. The browser draws that by itself, so people see at once that their tap
 * has arrived, while the app is still busy with what it has asked for.
 */
const TOCAVEL = '[tabindex="0"]:not(input, textarea)';

let resposta: Animation | undefined;

document.addEventListener('pointerdown', ({ target }) => {
  const tocado = target instanceof Element ? target.closest(TOCAVEL) : null;
  // Not in its first moments: by then it is clear whether the finger scrolls.
  resposta = tocado?.animate({ opacity: [1, 1, 0.5, 1], offset: [0, 0.08, 0.22, 1] }, 400);
});
document.addEventListener('pointercancel', () => resposta?.cancel());

export {};
