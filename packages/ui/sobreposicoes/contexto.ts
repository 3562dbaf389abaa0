import { createContext, type RefObject, useContext, useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { voltar } from '#/ui/navegacao';
import type { Fechar } from './sobreposicoes';

interface ContextoDaSobreposicao {
  readonly fechar: Fechar<unknown>;
  readonly aoVoltar: RefObject<(() => boolean) | undefined>;
  /** The key of a dialog or sheet: its messages are for it alone. */
  readonly chave?: number | undefined;
}

export const ContextoDaSobreposicao = createContext<ContextoDaSobreposicao>({
  fechar: voltar,
  aoVoltar: { current: undefined },
});

/** For dialogs, sheets and screens: what stands in them may close them, and is asked when the back button would. */
export function useFechavel(fechar: Fechar<unknown>, chave?: number) {
  const aoVoltar = useRef<() => boolean>(undefined);
  const contexto = useMemo(() => ({ fechar, aoVoltar, chave }), [fechar, chave]);
  const aoTocarEmVoltar = () => {
    if (!aoVoltar.current?.()) fechar();
  };
  return { contexto, aoTocarEmVoltar };
}

/** Closes the dialog or sheet that the component stands in, or else its screen. */
export const useFechar = (): Fechar<unknown> => useContext(ContextoDaSobreposicao).fechar;

/** Is asked before the back button closes the dialog, sheet or screen around it; true keeps it open. */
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
