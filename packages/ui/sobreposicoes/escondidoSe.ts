/** Hides content behind a dialog from screen readers, and in the browser from keyboard and mouse. */
export const escondidoSe = (escondido: boolean) => ({ 'aria-hidden': escondido, inert: escondido });
