/*
 * Draws random bytes from Web Crypto, which throws when asked for more than 65,536 at once.
 */
import type { Aleatorio } from './aleatorio.tipos';

export const aleatorio: Aleatorio = {
  bytes: (quantos) => crypto.getRandomValues(new Uint8Array(quantos)),
};
