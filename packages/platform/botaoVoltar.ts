/*
 * Passes the phone's back button to a listener; returning true keeps the system from leaving the
 * app as well.
 */
import { BackHandler } from 'react-native';
import type { BotaoVoltar } from './botaoVoltar.tipos';

export const botaoVoltar: BotaoVoltar = {
  ouvir(aoVoltar) {
    const inscricao = BackHandler.addEventListener('hardwareBackPress', () => {
      aoVoltar();
      return true;
    });
    return () => inscricao.remove();
  },
};
