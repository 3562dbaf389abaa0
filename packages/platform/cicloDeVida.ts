/*
 * Tells from React Native's `AppState` whether the app is in the background.
 */
import { AppState } from 'react-native';
import type { CicloDeVida } from './cicloDeVida.tipos';

export const cicloDeVida: CicloDeVida = {
  get emSegundoPlano() {
    return AppState.currentState === 'background';
  },
  ouvir(ouvinte) {
    const inscricao = AppState.addEventListener('change', (estado) => {
      // Passing states such as "inactive" on iOS are neither and go unreported.
      if (estado === 'active' || estado === 'background') ouvinte(estado === 'background');
    });
    return () => inscricao.remove();
  },
};
