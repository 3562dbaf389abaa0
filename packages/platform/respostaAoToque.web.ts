const TOCAVEL = '[tabindex="0"]:not(input, textarea)';
/** A finger that travels farther doesn't mean to tap. */
const FOLGA = 10;

let tocado: Element | null = null;
let inicio = { x: 0, y: 0, texto: '' };
let resposta: Animation | undefined;

/**
 * Whatever a finger touches dims for a moment. The browser draws that by itself, so people see at once that their tap
 * has arrived, while the app is still busy with what it has asked for.
 */
function responder({ target, clientX: x, clientY: y }: PointerEvent): void {
  tocado = target instanceof Element ? target.closest(TOCAVEL) : null;
  inicio = { x, y, texto: tocado?.textContent ?? '' };
  // Not in its first moments: by then it is clear whether the finger scrolls.
  resposta = tocado?.animate({ opacity: [1, 1, 0.5, 1], offset: [0, 0.08, 0.22, 1] }, 400);
}
// Before anything changes because of it.
document.addEventListener('pointerdown', responder, true);
document.addEventListener('pointercancel', () => resposta?.cancel());

/**
 * As on phones, a tap is for what it began on. Browsers click what lies under the finger when it leaves: another row
 * or nothing, where rows above have grown or come in meanwhile.
 */
function devolver(clique: MouseEvent): void {
  const alvo = tocado;
  tocado = null;
  // Keys and code click without any finger.
  if (!alvo || clique.detail === 0 || (clique.target instanceof Node && alvo.contains(clique.target))) return;
  if (Math.hypot(clique.clientX - inicio.x, clique.clientY - inicio.y) > FOLGA) return;
  if (!alvo.checkVisibility() || alvo.closest('[inert]')) return;
  clique.preventDefault();
  clique.stopImmediatePropagation();
  // Lists let other rows take over the views of those that have left.
  if (alvo.textContent === inicio.texto) alvo.dispatchEvent(new MouseEvent('click', clique));
}
document.addEventListener('click', devolver, true);

export {};
