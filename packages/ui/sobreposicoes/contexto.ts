import { NavigationContext } from '@react-navigation/native';
import { createContext, type RefObject, useContext, useEffect, useEffectEvent, useState } from 'react';
import type { Fechar } from './sobreposicoes';

interface ContextoDaSobreposicao {
  readonly fechar: Fechar<unknown>;
  readonly aoVoltar: RefObject<(() => boolean) | undefined>;
}

export const ContextoDaSobreposicao = createContext<ContextoDaSobreposicao | undefined>(undefined);

/** Closes the dialog, sheet or message that the component stands in; on a screen it goes back. */
export function useFechar(): Fechar<unknown> {
  const sobreposicao = useContext(ContextoDaSobreposicao);
  const navegacao = useContext(NavigationContext);
  const [voltar] = useState(() => () => {
    if (navegacao?.canGoBack()) navegacao.goBack();
  });
  return sobreposicao?.fechar ?? voltar;
}

/** Is asked before the back button closes the dialog or sheet around it; true keeps it open. */
export function useAoVoltar(aoVoltar: () => boolean): void {
  const sobreposicao = useContext(ContextoDaSobreposicao);
  const perguntar = useEffectEvent(aoVoltar);
  useEffect(() => {
    if (!sobreposicao) return;
    sobreposicao.aoVoltar.current = () => perguntar();
    return () => {
      sobreposicao.aoVoltar.current = undefined;
    };
  }, [sobreposicao]);
}
