/**
 * For what people press while they write. In the browser a press would take the focus from the field, and with it the
 * keyboard.
 */
export const semTirarOFoco: object = {
  onMouseDown: (evento: { preventDefault(): void }) => evento.preventDefault(),
};
