import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import {
  type ReactElement,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useWindowDimensions, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { iguais } from '#/base/igualdade';
import type { ListaAgrupadaController } from './ListaAgrupadaController';
import { useDesenhoDaLista } from './useDesenhoDaLista';

/** About a screen. */
const LINHAS_DE_FOLGA = 8;
/** What touches the top of the screen counts as seen: with a point less, the row above grows out of sight. */
const SEM_A_DE_CIMA = { viewOffset: 1 };

type Grupo = string | number | DataHora;

type Linha<E, G> =
  | { readonly tipo: 'elemento'; readonly elemento: E }
  | { readonly tipo: 'separador'; readonly grupo: G }
  /** What the list ends with. As a row it counts when the list is scrolled. */
  | { readonly tipo: 'fim' };

type PropsDaLista = Pick<
  FlashListProps<unknown>,
  'ListHeaderComponent' | 'contentContainerStyle' | 'refreshing' | 'onRefresh' | 'style'
>;

interface ListaAgrupadaSelecionavelProps<E, G extends Grupo> extends PropsDaLista {
  readonly elementos: readonly E[];
  readonly chave: (elemento: E) => string;
  readonly comparar: (um: E, outro: E) => number;
  /** Elements with the same group stand under one separator. */
  readonly grupoDe: (elemento: E) => G;
  readonly desenhar: (elemento: E) => ReactElement;
  readonly desenharSeparador: (grupo: G) => ReactElement;
  /** Elements that look alike take over each other's views as they leave the screen. */
  readonly tipoDe?: (elemento: E) => string;
  readonly controller: ListaAgrupadaController;
  /** Stays where people look, whatever comes in above it, until they touch the list. */
  readonly grupoInicial?: G | undefined;
  /** It comes to the top however little follows it. */
  readonly inicioNoAlto?: boolean;
  /** Below the last row. */
  readonly rodape?: ReactNode;
  /** Called before people get to the end, and again if they are still there when `pronta` turns true. */
  readonly aoChegarAoFim?: () => void;
  readonly pronta?: boolean;
}

/**
 * Shows the last group first, and in each group the last element first. Only the rows in sight exist,
 * however many there are, and the separator of the topmost one stays there.
 */
export function ListaAgrupadaSelecionavel<E, G extends Grupo>({
  elementos,
  chave,
  comparar,
  grupoDe,
  desenhar,
  desenharSeparador,
  tipoDe,
  controller,
  grupoInicial,
  inicioNoAlto = false,
  rodape,
  aoChegarAoFim,
  pronta = false,
  ...daLista
}: ListaAgrupadaSelecionavelProps<E, G>) {
  const linhas = useMemo(() => agrupar(elementos, comparar, grupoDe), [elementos, comparar, grupoDe]);
  const separadores = useMemo(
    () => linhas.flatMap(({ tipo }, indice) => (tipo === 'separador' ? indice : [])),
    [linhas],
  );
  const lista = useRef<FlashListRef<Linha<E, G>>>(null);
  const [cabe, definirCabe] = useState(false);

  const indiceInicial = linhas.findIndex(
    (linha) => linha.tipo === 'separador' && iguais(linha.grupo, grupoInicial),
  );
  const inicio = Math.max(indiceInicial, 0);
  const fim = linhas.length - 1;
  const { height } = useWindowDimensions();
  /** How much of the screen the rows from there on leave. */
  const [sobra, definirSobra] = useState(height);
  const medirSobra = () => {
    const { current } = lista;
    const [de, ate] = [current?.getLayout(inicio), current?.getLayout(fim)];
    if (current && de && ate) definirSobra(Math.max(0, current.getWindowSize().height - (ate.y - de.y)));
  };

  /** What a finger has come down on stays under it, and is found there again. */
  const tocada = useRef(false);
  /** How many rows there were when more were asked for. Without others, or people who scroll, nobody asks again. */
  const linhasAoPedir = useRef<number>(undefined);
  const tocar = () => {
    tocada.current = true;
  };
  const rolar = () => {
    tocar();
    linhasAoPedir.current = undefined;
  };
  const rolarParaOTopo = () => {
    rolar();
    // To a row, since only then long ways are cut short; and on to what stands above the first one.
    const viewOffset = -(lista.current?.getFirstItemOffset() ?? 0);
    void lista.current?.scrollToIndex({ index: 0, viewOffset, animated: true });
  };

  const { carregada, desenho } = useDesenhoDaLista();
  const ficarEm = (index: number) => {
    const { current } = lista;
    const linha = current?.getLayout(index);
    if (!current || !linha || index === 0 || tocada.current) return;
    const alvo = linha.y + SEM_A_DE_CIMA.viewOffset + current.getFirstItemOffset();
    const longe = Math.abs(alvo - current.getAbsoluteLastScrollOffset()) > current.getWindowSize().height;
    // After a way to a row, the list lets others that grow above move it for a while.
    if (longe) void current.scrollToIndex({ index, animated: false, ...SEM_A_DE_CIMA });
    else current.scrollToOffset({ offset: alvo, animated: false });
  };
  useLayoutEffect(() =>
    controller.anexar({
      rolarParaOTopo,
      rolarParaOInicio() {
        if (inicio === 0) return rolarParaOTopo();
        // As if it had just been opened: rows on the way have their heights only once they are drawn.
        tocada.current = false;
        ficarEm(inicio);
      },
    }),
  );
  // The list opens there by itself, but another group may become the first.
  const irPara = useEffectEvent(ficarEm);
  useEffect(() => {
    if (carregada) irPara(inicio);
  }, [carregada, inicio]);

  // Browsers tell only of fingers and wheels.
  const aoRolar = { onScrollBeginDrag: rolar, onTouchMove: rolar, onWheel: rolar };

  const olharOFim = () => {
    const { endIndex = 0 } = lista.current?.computeVisibleIndices() ?? {};
    if (endIndex < linhas.length - LINHAS_DE_FOLGA || linhasAoPedir.current === linhas.length) return;
    linhasAoPedir.current = linhas.length;
    aoChegarAoFim?.();
  };
  const olharDeNovo = useEffectEvent(() => {
    linhasAoPedir.current = undefined;
    olharOFim();
  });
  useEffect(() => {
    if (pronta) olharDeNovo();
  }, [pronta]);

  return (
    <FlashList
      {...daLista}
      ref={lista}
      data={linhas}
      keyExtractor={(linha) => {
        if (linha.tipo === 'elemento') return chave(linha.elemento);
        return linha.tipo === 'separador' ? `grupo ${linha.grupo}` : linha.tipo;
      }}
      getItemType={(linha) => (linha.tipo === 'elemento' ? tipoDe?.(linha.elemento) : linha.tipo)}
      renderItem={({ item }) => {
        if (item.tipo === 'elemento') return desenhar(item.elemento);
        if (item.tipo === 'separador') return desenharSeparador(item.grupo);
        return <View style={inicioNoAlto && inicio > 0 && { minHeight: sobra }}>{rodape}</View>;
      }}
      initialScrollIndex={inicio}
      initialScrollIndexParams={SEM_A_DE_CIMA}
      // Where nothing scrolls, it would only lie over the row below.
      stickyHeaderIndices={cabe ? [] : separadores}
      {...desenho}
      // Where all rows fit, the list can't scroll after them when others come in above, but would think it had.
      maintainVisibleContentPosition={{ disabled: cabe }}
      onContentSizeChange={(_, altura) => {
        definirCabe(altura <= (lista.current?.getWindowSize().height ?? 0));
        medirSobra();
        // The list itself misses rows that grow one right after the other.
        if (carregada) ficarEm(inicio);
      }}
      onTouchStart={tocar}
      onPointerDown={tocar}
      {...aoRolar}
      onViewableItemsChanged={olharOFim}
    />
  );
}

function agrupar<E, G extends Grupo>(
  elementos: readonly E[],
  comparar: (um: E, outro: E) => number,
  grupoDe: (elemento: E) => G,
): readonly Linha<E, G>[] {
  const grupos = new Map<unknown, { readonly grupo: G; readonly linhas: Linha<E, G>[] }>();
  for (const elemento of [...elementos].sort(comparar)) {
    const grupo = grupoDe(elemento);
    const chave = grupo instanceof DataHora ? grupo.relogio : grupo;
    const doGrupo = grupos.get(chave) ?? { grupo, linhas: [] };
    doGrupo.linhas.push({ tipo: 'elemento', elemento });
    grupos.set(chave, doGrupo);
  }
  const deBaixo = [...grupos.values()].flatMap(({ grupo, linhas }): readonly Linha<E, G>[] => [
    ...linhas,
    { tipo: 'separador', grupo },
  ]);
  return [{ tipo: 'fim' } as const, ...deBaixo].reverse();
}
