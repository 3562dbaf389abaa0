import { Keyboard } from 'react-native';

/** Calls the listener when people begin to type, wherever that is, until the returned function is called. */
export function ouvirDigitacao(aoDigitar: () => void): () => void {
  const inscricao = Keyboard.addListener('keyboardDidShow', aoDigitar);
  return () => inscricao.remove();
}
