import { NavigationRouteContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect } from 'react';
import { FaixaDeMensagem } from './FaixaDeMensagem';
import { telasComFaixa, useMensagemAtual } from './mensagens';

/**
 * Where a screen with a bar at its bottom has its messages: above that bar. While there is none, the children
 * stand there. Other screens need nothing: theirs come at their end.
 */
export function FaixaDaTela({ children }: { readonly children?: ReactNode }) {
  const tela = useContext(NavigationRouteContext)?.key ?? '';
  const mensagem = useMensagemAtual();
  useEffect(() => {
    telasComFaixa.add(tela);
    return () => void telasComFaixa.delete(tela);
  }, [tela]);
  return mensagem?.lugar === tela ? <FaixaDeMensagem mensagem={mensagem} /> : children;
}
