import { createContext, type RefObject, useContext, useEffect, useEffectEvent } from 'react';
import { voltar } from '#/ui/navegacao';
import type { Fechar } from './sobreposicoes';

interface ContextoDaSobreposicao {
  readonly fechar: Fechar<unknown>;
  readonly aoVoltar: RefObject<(() => boolean) | undefined>;
}

export const ContextoDaSobreposicao = createContext<ContextoDaSobreposicao>({
  fechar: voltar,
  aoVoltar: { current: undefined },
});

/** Closes the dialog, sheet or message that the component stands in, or else its screen. */
export const useFechar = (): Fechar<unknown> => useContext(ContextoDaSobreposicao).fechar;

/** Is asked before the back button closes the dialog or sheet around it; true keeps it open. */
export function useAoVoltar(aoVoltar: () => boolean): void {
  const contexto = useContext(ContextoDaSobreposicao);
  const perguntar = useEffectEvent(aoVoltar);
  useEffect(() => {
    contexto.aoVoltar.current = () => perguntar();
    return () => {
      contexto.aoVoltar.current = undefined;
    };
  }, [contexto]);
}
