const TOCAVEL = '[tabindex="0"]:not(input, textarea)';
/** How many pixels a finger may move during a tap. */
const FOLGA = 10;

let tocado: Element | null = null;
let inicio = { x: 0, y: 0, texto: '' };
let resposta: Animation | undefined;

/**
 * Dims whatever a finger touches for a moment. The browser animates it by itself, so people see at once that their tap
 * has arrived, even while the app is busy with it.
 */
function responder({ target, clientX: x, clientY: y }: PointerEvent): void {
  tocado = target instanceof Element ? target.closest(TOCAVEL) : null;
  inicio = { x, y, texto: tocado?.textContent ?? '' };
  // The dimming starts late: by then it is clear whether the finger taps or scrolls.
  resposta = tocado?.animate({ opacity: [1, 1, 0.5, 1], offset: [0, 0.08, 0.22, 1] }, 400);
}
// Listen before all others do: they may change what is under the finger.
document.addEventListener('pointerdown', responder, true);
document.addEventListener('pointercancel', () => resposta?.cancel());

/**
 * Gives a tap to what the finger touched first, as phones do. Browsers click what is under the finger when it leaves
 * the screen: that is another row if the list has moved meanwhile.
 */
function devolver(clique: MouseEvent): void {
  const alvo = tocado;
  tocado = null;
  // Clicks by keyboard or by code have no finger.
  if (!alvo || clique.detail === 0 || (clique.target instanceof Node && alvo.contains(clique.target))) return;
  if (Math.hypot(clique.clientX - inicio.x, clique.clientY - inicio.y) > FOLGA) return;
  if (!alvo.checkVisibility() || alvo.closest('[inert]')) return;
  clique.preventDefault();
  clique.stopImmediatePropagation();
  // Lists reuse the elements of rows that are gone: click only if the element still shows the same text.
  if (alvo.textContent === inicio.texto) alvo.dispatchEvent(new MouseEvent('click', clique));
}
document.addEventListener('click', devolver, true);

const ESCOLHA = '[role="radio"], [role="checkbox"], [role="tab"]';

/** Lets the space key choose what people can choose. React Native only lets it press buttons. */
function escolher(tecla: KeyboardEvent): void {
  const { key, target, repeat } = tecla;
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(ESCOLHA)) return;
  // Otherwise the page would scroll.
  tecla.preventDefault();
  if (!repeat) target.click();
}
document.addEventListener('keydown', escolher, true);

export {};
