const TOCAVEL = '[tabindex="0"]:not(input, textarea)';
/** A finger that travels farther doesn't mean to tap. */
const FOLGA = 10;

let tocado: Element | null = null;
let lugar = { x: 0, y: 0 };
let resposta: Animation | undefined;

/**
 * Whatever a finger touches dims for a moment. The browser draws that by itself, so people see at once that their tap
 * has arrived, while the app is still busy with what it has asked for.
 */
document.addEventListener('pointerdown', ({ target, clientX: x, clientY: y }) => {
  tocado = target instanceof Element ? target.closest(TOCAVEL) : null;
  lugar = { x, y };
  // Not in its first moments: by then it is clear whether the finger scrolls.
  resposta = tocado?.animate({ opacity: [1, 1, 0.5, 1], offset: [0, 0.08, 0.22, 1] }, 400);
});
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
  if (Math.hypot(clique.clientX - lugar.x, clique.clientY - lugar.y) > FOLGA) return;
  if (!alvo.checkVisibility() || alvo.closest('[inert]')) return;
  clique.preventDefault();
  clique.stopImmediatePropagation();
  alvo.dispatchEvent(new MouseEvent('click', clique));
}
document.addEventListener('click', devolver, true);

export {};
