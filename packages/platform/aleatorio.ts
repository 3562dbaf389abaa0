import { getRandomValues } from 'expo-crypto';
import type { Aleatorio } from './aleatorio.tipos';

export const aleatorio: Aleatorio = {
  // Not `getRandomBytes`: it gives at most 1024 bytes, and predictable ones under some debuggers.
  bytes: (quantos) => getRandomValues(new Uint8Array(quantos)),
};
