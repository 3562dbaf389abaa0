import { getRandomValues } from 'expo-crypto';
import type { Aleatorio } from './aleatorio.tipos';

export const aleatorio: Aleatorio = {
  // The library's `getRandomBytes` gives no more than 1024, and foreseeable ones to some debuggers.
  bytes: (quantos) => getRandomValues(new Uint8Array(quantos)),
};
