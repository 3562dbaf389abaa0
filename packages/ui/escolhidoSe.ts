/** Tells screen readers whether a button is the chosen one. Phones and browsers have different properties for that. */
export const escolhidoSe = (escolhido: boolean) => ({
  accessibilityState: { selected: escolhido },
  'aria-pressed': escolhido,
});
