/** Takes what lies behind a dialog away from screen readers, and in the browser from keys and pointers. */
export const escondidoSe = (escondido: boolean) => ({ 'aria-hidden': escondido, inert: escondido });
