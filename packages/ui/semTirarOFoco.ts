/**
 * For buttons that people press while typing. In a browser, a press would otherwise take the focus from the
 * field and close the keyboard.
 */
export const semTirarOFoco: object = {
  onMouseDown: (evento: { preventDefault(): void }) => evento.preventDefault(),
};
