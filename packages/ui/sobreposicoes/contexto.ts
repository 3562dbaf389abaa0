import {
  createContext,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
} from 'react';
import { voltar } from '#/ui/navegacao';
import type { Fechar } from './sobreposicoes';

/** Closes, unless people would rather stay once they hear what they would lose. Says whether it did. */
export type Dispensar = () => Promise<boolean>;

interface ContextoDaSobreposicao {
  readonly fechar: Fechar<unknown>;
  readonly dispensar: Dispensar;
  readonly aoVoltar: RefObject<(() => boolean) | undefined>;
  readonly aoDispensar: RefObject<(() => Promise<boolean>) | undefined>;
  /** The key of a dialog or sheet: its messages are for it alone. */
  readonly chave?: number | undefined;
}

export const ContextoDaSobreposicao = createContext<ContextoDaSobreposicao>({
  fechar: voltar,
  dispensar: async () => {
    voltar();
    return true;
  },
  aoVoltar: { current: undefined },
  aoDispensar: { current: undefined },
});

/** For dialogs, sheets and screens: what stands in them may close them, and is asked when the back button would. */
export function useFechavel(fechar: Fechar<unknown>, chave?: number) {
  const aoVoltar = useRef<() => boolean>(undefined);
  const aoDispensar = useRef<() => Promise<boolean>>(undefined);
  const contexto = useMemo(() => {
    const dispensar = async () => {
      // Without a question it closes at once.
      if (aoDispensar.current && !(await aoDispensar.current())) return false;
      fechar();
      return true;
    };
    return { fechar, dispensar, aoVoltar, aoDispensar, chave };
  }, [fechar, chave]);
  const aoTocarEmVoltar = () => {
    if (!aoVoltar.current?.()) void contexto.dispensar();
  };
  return { contexto, aoTocarEmVoltar };
}

/** Closes the dialog or sheet that the component stands in, or else its screen. */
export const useFechar = (): Fechar<unknown> => useContext(ContextoDaSobreposicao).fechar;

/** The same for where people leave without having finished: whatever asks before something is lost does so. */
export const useDispensar = (): Dispensar => useContext(ContextoDaSobreposicao).dispensar;

/** Gives the sheet around it another colour than white, or that again. */
export const PintarFolha = createContext<((cor: string | undefined) => void) | undefined>(undefined);

/** For what fills a sheet: the rest of it, such as its handle, has the same colour. Says whether it is in one. */
export function useCorDaFolha(cor: string): boolean {
  const pintar = useContext(PintarFolha);
  useLayoutEffect(() => {
    pintar?.(cor);
    return () => pintar?.(undefined);
  }, [pintar, cor]);
  return pintar !== undefined;
}

/** Is asked before the back button closes the dialog, sheet or screen around it; true keeps it open. */
export function useAoVoltar(aoVoltar: () => boolean): void {
  const contexto = useContext(ContextoDaSobreposicao);
  const perguntar = useEffectEvent(aoVoltar);
  useEffect(() => enquantoAberto(contexto.aoVoltar, () => perguntar()), [contexto]);
}

/**
 * Is asked before people close the dialog or sheet around it without having finished, in whichever way: with
 * its close button, the back button, a tap beside it or a pull. False keeps it open.
 */
export function useAoDispensar(aoDispensar: () => Promise<boolean>): void {
  const contexto = useContext(ContextoDaSobreposicao);
  const perguntar = useEffectEvent(aoDispensar);
  useEffect(() => enquantoAberto(contexto.aoDispensar, () => perguntar()), [contexto]);
}

function enquantoAberto<T>(lugar: RefObject<T | undefined>, pergunta: T): () => void {
  lugar.current = pergunta;
  return () => {
    lugar.current = undefined;
  };
}
