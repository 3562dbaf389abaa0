import { NavigationRouteContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect } from 'react';
import { ContextoDaSobreposicao } from '#/ui/sobreposicoes/contexto';
import { FaixaDeMensagem } from './FaixaDeMensagem';
import { telasComFaixa, useMensagemAtual } from './mensagens';

/**
 * Where a screen or a sheet with a bar at its bottom has its messages: above that bar. While there is none, the children
 * stand there. Other screens need nothing: theirs come at their end.
 */
export function FaixaDaTela({ children }: { readonly children?: ReactNode }) {
  const rota = useContext(NavigationRouteContext)?.key ?? '';
  const { chave: tela = rota } = useContext(ContextoDaSobreposicao);
  const mensagem = useMensagemAtual();
  useEffect(() => {
    telasComFaixa.add(tela);
    return () => void telasComFaixa.delete(tela);
  }, [tela]);
  return mensagem?.lugar === tela ? <FaixaDeMensagem mensagem={mensagem} /> : children;
}
