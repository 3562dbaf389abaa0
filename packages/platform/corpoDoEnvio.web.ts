/*
 * Hands the body over unchanged, since browsers send texts and bytes as they are.
 */
import type { ComCorpo } from './corpoDoEnvio.tipos';

export const comCorpo: ComCorpo = (corpo, enviar) => enviar(corpo);
