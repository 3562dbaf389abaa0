/**
 * Calls the listener at input events, until the returned function is called.
 */
export function ouvirDigitacao(aoDigitar: () => void): () => void {
  addEventListener('input', aoDigitar, true);
  // Without the same `true`, the listener would stay.
  return () => removeEventListener('input', aoDigitar, true);
}
