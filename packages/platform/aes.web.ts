/*
 * Gives browsers the AES written in JavaScript, as `criarAes`.
 */
import { criarAesEmJavaScript } from './aesEmJavaScript';

export const criarAes = criarAesEmJavaScript;
