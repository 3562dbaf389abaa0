import { mascararTexto } from './textoParaLog';

/** The debug log. Secrets are masked here too, since logs travel further than one thinks. */
export const depurar = (texto: string): void => {
  // biome-ignore lint/suspicious/noConsole: the one place that writes to it.
  console.log(mascararTexto(texto));
};
