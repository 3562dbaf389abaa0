/** Says of a button whether it is the chosen one: phones know one word for that, browsers another. */
export const escolhidoSe = (escolhido: boolean) => ({
  accessibilityState: { selected: escolhido },
  'aria-pressed': escolhido,
});
