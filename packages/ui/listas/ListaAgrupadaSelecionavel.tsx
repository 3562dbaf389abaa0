import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import {
  type ReactElement,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { DataHora } from '#/base/DataHora';
import { iguais } from '#/base/igualdade';
import { useRolagemDaTela } from '#/ui/componentes/AcoesDaTela';
import { DESENHO } from './desenho';
import type { ListaAgrupadaController } from './ListaAgrupadaController';

/** About a screen. */
const LINHAS_DE_FOLGA = 8;

type Grupo = string | number | DataHora;

type Linha<E, G> =
  { readonly tipo: 'elemento'; readonly elemento: E } | { readonly tipo: 'separador'; readonly grupo: G };

type PropsDaLista = Pick<
  FlashListProps<unknown>,
  | 'ListHeaderComponent'
  | 'ListFooterComponent'
  | 'contentContainerStyle'
  | 'refreshing'
  | 'onRefresh'
  | 'style'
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
  /** Stays where people look, whatever comes in above it, until they scroll themselves. */
  readonly grupoInicial?: G | undefined;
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
  const rolarPara = (index: number, viewOffset = 0) =>
    void lista.current?.scrollToIndex({ index, viewOffset, animated: true });
  useLayoutEffect(() =>
    controller.anexar({
      // To a row, since only then long ways are cut short; and on to what stands above the first one.
      rolarParaOTopo: () => rolarPara(0, -(lista.current?.getFirstItemOffset() ?? 0)),
      rolarParaOInicio: () => rolarPara(inicio),
    }),
  );

  const tocada = useRef(false);
  const [carregada, definirCarregada] = useState(false);
  const ficarNoInicio = useEffectEvent(() => {
    const { current } = lista;
    const linha = current?.getLayout(inicio);
    if (!current || !linha || tocada.current) return;
    const falta = linha.y + current.getFirstItemOffset() - current.getAbsoluteLastScrollOffset();
    if (Math.abs(falta) > 2) void current.scrollToIndex({ index: inicio, animated: false });
  });
  // The list opens there by itself, but another group may become the first.
  useEffect(() => {
    if (!carregada || inicio === 0) return;
    ficarNoInicio();
    // Again once the rows around it have their heights: on a busy device the first time may miss it.
    const relogio = setTimeout(() => ficarNoInicio(), 300);
    return () => clearTimeout(relogio);
  }, [carregada, inicio]);

  const tocar = () => {
    tocada.current = true;
  };
  // Browsers tell only of fingers and wheels.
  const aoRolar = { onScrollBeginDrag: tocar, onTouchMove: tocar, onWheel: tocar };
  const { rolagem } = useRolagemDaTela();

  const olharOFim = () => {
    const { endIndex = 0 } = lista.current?.computeVisibleIndices() ?? {};
    if (endIndex >= linhas.length - LINHAS_DE_FOLGA) aoChegarAoFim?.();
  };
  const olharDeNovo = useEffectEvent(olharOFim);
  useEffect(() => {
    if (pronta) olharDeNovo();
  }, [pronta]);

  return (
    <FlashList
      {...daLista}
      ref={lista}
      data={linhas}
      keyExtractor={(linha) => (linha.tipo === 'elemento' ? chave(linha.elemento) : `grupo ${linha.grupo}`)}
      getItemType={(linha) => (linha.tipo === 'elemento' ? tipoDe?.(linha.elemento) : linha.tipo)}
      renderItem={({ item }) =>
        item.tipo === 'elemento' ? desenhar(item.elemento) : desenharSeparador(item.grupo)
      }
      initialScrollIndex={inicio}
      stickyHeaderIndices={separadores}
      {...DESENHO}
      onLoad={() => definirCarregada(true)}
      // Where all rows fit, the list can't scroll after them when others come in above, but would think it had.
      maintainVisibleContentPosition={{ disabled: cabe }}
      onContentSizeChange={(_, altura) => definirCabe(altura <= (lista.current?.getWindowSize().height ?? 0))}
      {...aoRolar}
      {...rolagem}
      onScroll={(evento) => tocada.current && rolagem?.onScroll(evento)}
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
  return [...grupos.values()]
    .flatMap(({ grupo, linhas }): readonly Linha<E, G>[] => [...linhas, { tipo: 'separador', grupo }])
    .reverse();
}
