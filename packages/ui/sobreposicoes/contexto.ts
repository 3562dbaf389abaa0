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

/** Closes the dialog, sheet or screen, unless people decide to stay when they are asked. Says whether it was closed. */
export type Dispensar = () => Promise<boolean>;

interface ContextoDaSobreposicao {
  readonly fechar: Fechar<unknown>;
  readonly dispensar: Dispensar;
  readonly aoVoltar: RefObject<(() => boolean) | undefined>;
  readonly aoDispensar: RefObject<(() => Promise<boolean>) | undefined>;
  /** The key of the dialog or sheet, for messages that belong to it. */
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

/**
 * For dialogs, sheets and screens: lets their content close them, and asks the content when the back button is pressed.
 */
export function useFechavel(fechar: Fechar<unknown>, chave?: number) {
  const aoVoltar = useRef<() => boolean>(undefined);
  const aoDispensar = useRef<() => Promise<boolean>>(undefined);
  const contexto = useMemo(() => {
    const dispensar = async () => {
      // Without a question to ask, close at once.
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

/** Gives the function that closes the dialog or sheet around the component, or else its screen. */
export const useFechar = (): Fechar<unknown> => useContext(ContextoDaSobreposicao).fechar;

/** Gives the function for buttons that leave without finishing: it first asks people who would lose something. */
export const useDispensar = (): Dispensar => useContext(ContextoDaSobreposicao).dispensar;

/** Colours the sheet around the component; without a colour it is white again. */
export const PintarFolha = createContext<((cor: string | undefined) => void) | undefined>(undefined);

/**
 * For content that fills a sheet: gives the whole sheet, with its handle, the same colour. Says
 * whether there is a sheet.
 */
export function useCorDaFolha(cor: string): boolean {
  const pintar = useContext(PintarFolha);
  useLayoutEffect(() => {
    pintar?.(cor);
    return () => pintar?.(undefined);
  }, [pintar, cor]);
  return pintar !== undefined;
}

/**
 * Calls the function before the back button closes the dialog, sheet or screen around the
 * component. True keeps it open.
 */
export function useAoVoltar(aoVoltar: () => boolean): void {
  const contexto = useContext(ContextoDaSobreposicao);
  const perguntar = useEffectEvent(aoVoltar);
  useEffect(() => enquantoAberto(contexto.aoVoltar, () => perguntar()), [contexto]);
}

/**
 * Calls the function before people close the dialog or sheet around the component without finishing: by its close
 * button, the back button, a tap beside it or a pull. False keeps it open.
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
