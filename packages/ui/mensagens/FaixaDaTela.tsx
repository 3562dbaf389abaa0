import { NavigationRouteContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect } from 'react';
import { ContextoDaSobreposicao } from '#/ui/sobreposicoes/contexto';
import { FaixaDeMensagem } from './FaixaDeMensagem';
import { telasComFaixa, useMensagemAtual } from './mensagens';

/**
 * Shows the messages of its screen or sheet. Put it above a bar at the bottom. While there is no message, it shows its
 * children. Screens without such a bar don't need it: their messages appear at the lower edge.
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
