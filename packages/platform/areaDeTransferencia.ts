/*
 * Copies text on the phone with `expo-clipboard`, and drops the boolean that it answers.
 */
import { setStringAsync } from 'expo-clipboard';
import type { AreaDeTransferencia } from './areaDeTransferencia.tipos';
import { naBorda } from './borda';

export const areaDeTransferencia: AreaDeTransferencia = {
  copiar: (texto) =>
    naBorda(async () => {
      await setStringAsync(texto);
    }),
};
