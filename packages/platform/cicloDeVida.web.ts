/*
 * Takes the visibility of the page for that of the app, so a hidden tab counts as background.
 */
import type { CicloDeVida } from './cicloDeVida.tipos';

export const cicloDeVida: CicloDeVida = {
  get emSegundoPlano() {
    return document.hidden;
  },
  ouvir(ouvinte) {
    const contar = () => ouvinte(document.hidden);
    document.addEventListener('visibilitychange', contar);
    return () => document.removeEventListener('visibilitychange', contar);
  },
};
