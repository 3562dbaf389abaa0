import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

/** Whether the phone's keyboard is open, or about to open. */
export function useTecladoAberto(): boolean {
  const [aberto, definirAberto] = useState(false);
  useEffect(() => {
    // Android has only the events after the change.
    const inscricoes = (
      ['keyboardWillShow', 'keyboardDidShow', 'keyboardWillHide', 'keyboardDidHide'] as const
    ).map((aviso) => Keyboard.addListener(aviso, () => definirAberto(aviso.endsWith('Show'))));
    return () => {
      for (const inscricao of inscricoes) inscricao.remove();
    };
  }, []);
  return aberto;
}
