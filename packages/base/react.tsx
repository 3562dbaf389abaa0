import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import type { Bloc } from './Bloc';
import { type Chave, type Escopo, ehChave, type Ler } from './Escopo';
import type { Escrita } from './Escrita';

const ContextoDoEscopo = createContext<Escopo | undefined>(undefined);

export function ProvedorDeEscopo({
  escopo,
  children,
}: {
  readonly escopo: Escopo;
  readonly children: ReactNode;
}) {
  return <ContextoDoEscopo value={escopo}>{children}</ContextoDoEscopo>;
}

function useEscopo(): Escopo {
  const escopo = useContext(ContextoDoEscopo);
  if (!escopo) throw new Error('Não há ProvedorDeEscopo acima deste componente');
  return escopo;
}

/** An object of the nearest scope. */
export const useDoEscopo = <T,>(chave: Chave<T>): T => useEscopo().ler(chave);

// biome-ignore lint/suspicious/noExplicitAny: only the bloc's own type tells its events and states.
type QualquerBloc = Bloc<any, any>;
type EventoDe<B> = B extends { readonly enviar: (evento: infer E) => void } ? E : never;
type EstadoDe<B> = B extends { readonly state: infer S } ? S : never;

/** The state to draw and the way to send events: `const [state, enviar] = useBloc(PlanosBloc)`. */
export function useBloc<B extends QualquerBloc>(
  chave: Chave<B>,
): readonly [EstadoDe<B>, (evento: EventoDe<B>) => void] {
  return useEstado(useDoEscopo(chave));
}

/** The same for a bloc that is already at hand. */
export function useEstado<B extends QualquerBloc>(
  bloc: B,
): readonly [EstadoDe<B>, (evento: EventoDe<B>) => void] {
  const state = useSyncExternalStore(bloc.ouvir, () => bloc.state as EstadoDe<B>);
  return [state, bloc.enviar];
}

/** One value of the state, for parts that a screen has many of: only a change of that value draws them again. */
export const useParteDoEstado = <B extends QualquerBloc, P extends string | number | boolean | undefined>(
  bloc: B,
  parteDe: (state: EstadoDe<B>) => P,
): P => useSyncExternalStore(bloc.ouvir, () => parteDe(bloc.state as EstadoDe<B>));

/** Whether the bloc works on one of these events: for progress, and to tell a failure from what is still to come. */
export const useEmCurso = <B extends QualquerBloc>(bloc: B, casos: readonly EventoDe<B>['caso'][]): boolean =>
  useSyncExternalStore(bloc.ouvirExecucoes, () => bloc.emCurso(...casos));

/** Listens as long as the component is there: `useOuvir(cicloDeVida.ouvir, (emSegundoPlano) => …)`. */
export function useOuvir<T>(
  ouvir: (ouvinte: (valor: T) => void) => () => void,
  aoOuvir: (valor: T) => void,
): void {
  const ouvinte = useEffectEvent(aoOuvir);
  useEffect(() => ouvir((valor) => ouvinte(valor)), [ouvir]);
}

/** Runs once for each change of state, however often React draws: the place for messages and navigation. */
export function useAoMudar<B extends QualquerBloc>(
  bloc: B,
  aoMudar: (estado: EstadoDe<B>, anterior: EstadoDe<B>) => void,
): void {
  const ouvinte = useEffectEvent(aoMudar);
  // Layout effects come first: what a screen sends in `useAoAbrir` is already heard here.
  useLayoutEffect(() => bloc.ouvir((estado, anterior) => ouvinte(estado, anterior)), [bloc]);
}

/** The text that people have written so far, to draw what depends on it. */
export const useTexto = ({ ouvirNaTela, ler }: Escrita): string => useSyncExternalStore(ouvirNaTela, ler);

/** Runs for each new text once it is seen: the place to search. */
export function useAoEscrever({ ouvirNaTela, ler }: Escrita, aoEscrever: (texto: string) => void): void {
  const ouvinte = useEffectEvent(aoEscrever);
  useEffect(() => ouvirNaTela(() => ouvinte(ler())), [ouvirNaTela, ler]);
}

/** Runs once when the component is first shown: the place to send a screen's first event. */
export function useAoAbrir(aoAbrir: () => void): void {
  const aberto = useRef(false);
  const abrir = useEffectEvent(aoAbrir);
  useEffect(() => {
    if (aberto.current) return;
    aberto.current = true;
    abrir();
  }, []);
}

/**
 * A bloc that belongs to one screen: made with it, and closed with it. If it needs something that only the screen
 * knows, give a function that makes it.
 */
export function useBlocDaTela<B extends QualquerBloc>(qual: Chave<B> | ((ler: Ler) => B)): B {
  const escopo = useEscopo();
  const [bloc] = useState(() => (ehChave(qual) ? escopo.criar(qual) : qual(escopo.ler)));
  const fechamento = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    // Development mode takes every component away once and puts it back at once.
    clearTimeout(fechamento.current);
    return () => {
      fechamento.current = setTimeout(() => bloc.fechar());
    };
  }, [bloc]);
  return bloc;
}
