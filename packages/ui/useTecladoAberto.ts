import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

/** Whether the phone's keyboard covers the end of the screen, or is about to. */
export function useTecladoAberto(): boolean {
  const [aberto, definirAberto] = useState(false);
  useEffect(() => {
    // Android tells it afterwards only.
    const inscricoes = (
      ['keyboardWillShow', 'keyboardDidShow', 'keyboardWillHide', 'keyboardDidHide'] as const
    ).map((aviso) => Keyboard.addListener(aviso, () => definirAberto(aviso.endsWith('Show'))));
    return () => {
      for (const inscricao of inscricoes) inscricao.remove();
    };
  }, []);
  return aberto;
}
