/*
 * Picks the push implementation once, at load. `require` runs only if Firebase is available,
 * because that module calls `getMessaging` as soon as it is loaded.
 */
import { firebaseDisponivel } from './firebase';
import type { Push } from './push.tipos';

const semPush: Push = {
  async iniciar() {},
  async token() {
    return undefined;
  },
  ouvirToken: () => () => {},
  async trocarToken() {},
  ouvirMensagens: () => () => {},
  tratarEmSegundoPlano() {},
  async mensagemInicial() {
    return undefined;
  },
};

export const push: Push = firebaseDisponivel
  ? (require('./push.firebase') as typeof import('./push.firebase')).push
  : semPush;
