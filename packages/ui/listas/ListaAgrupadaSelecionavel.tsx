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
import { DESENHO } from './useDesenhoDaLista';

/** With fewer rows than this left below, about a screenful, more are asked for. */
const LINHAS_DE_FOLGA = 8;
/**
 * Scrolls one point past a row's start: otherwise the list takes the row above for visible, and moves when that grows.
 */
const SEM_A_DE_CIMA = { viewOffset: 1 };

/**
 * So many points more than needed are left below a first group that is to be at the top: while cards get their heights,
 * the list is shorter for a moment, and would have to move.
 */
const FOLGA = 100;

/** How many milliseconds after the last movement of a finger or wheel people still count as scrolling. */
const ROLANDO = 500;

type Grupo = string | number | DataHora;

type Linha<E, G> =
  | { readonly tipo: 'elemento'; readonly elemento: E }
  | { readonly tipo: 'separador'; readonly grupo: G }
  /** The last row. What is below the elements is a row, too, so that the list can scroll to it. */
  | { readonly tipo: 'fim' };

type PropsDaLista = Pick<
  FlashListProps<unknown>,
  'ListHeaderComponent' | 'contentContainerStyle' | 'refreshing' | 'onRefresh' | 'style'
>;

interface ListaAgrupadaSelecionavelProps<E, G extends Grupo> extends PropsDaLista {
  readonly elementos: readonly E[];
  readonly chave: (elemento: E) => string;
  readonly comparar: (um: E, outro: E) => number;
  /** Elements with the same group stand under a common separator. */
  readonly grupoDe: (elemento: E) => G;
  readonly desenhar: (elemento: E) => ReactElement;
  readonly desenharSeparador: (grupo: G) => ReactElement;
  /** The kind of an element. Rows of the same kind reuse each other's views. */
  readonly tipoDe?: (elemento: E) => string;
  readonly controller: ListaAgrupadaController;
  /** The group at which the list opens. It stays in place until people touch the list, whatever is added above. */
  readonly grupoInicial?: G | undefined;
  /** Leaves space at the end of the list, so that the first group can be at the top even if little follows it. */
  readonly inicioNoAlto?: boolean;
  /** Called once, when the list has opened at `grupoInicial` and its first rows are drawn. */
  readonly aoAssentar?: (() => void) | undefined;
  /** Content below the last row. */
  readonly rodape?: ReactNode;
  /** Called before people reach the end; and again when `pronta` becomes true, if they are still there. */
  readonly aoChegarAoFim?: () => void;
  readonly pronta?: boolean;
}

/**
 * A list in groups. The last group comes first, and in each group the last element. It only draws the rows in sight.
 * The separator of the topmost row stays at the top.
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
  aoAssentar,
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
  const [rolada, definirRolada] = useState(false);

  const indiceInicial = linhas.findIndex(
    (linha) => linha.tipo === 'separador' && iguais(linha.grupo, grupoInicial),
  );
  const inicio = Math.max(indiceInicial, 0);
  const fim = linhas.length - 1;
  const { height } = useWindowDimensions();
  /** How many points the screen has left below the rows from the first group on. */
  const [sobra, definirSobra] = useState(height);
  const medirSobra = () => {
    const { current } = lista;
    const [de, ate] = [current?.getLayout(inicio), current?.getLayout(fim)];
    if (current && de && ate) definirSobra(Math.max(0, current.getWindowSize().height - (ate.y - de.y)));
  };

  /** True once people have touched the list: from then on it must not move by itself. */
  const tocada = useRef(false);
  /** How many rows there were when more were asked for. Don't ask again before there are new rows, or people scroll. */
  const linhasAoPedir = useRef<number>(undefined);
  const ultimaRolagem = useRef(0);
  const tocar = () => {
    tocada.current = true;
  };
  const rolar = () => {
    tocar();
    definirRolada(true);
    ultimaRolagem.current = Date.now();
  };
  const rolarParaOTopo = () => {
    rolar();
    // Scroll to the first row: only then does the list shorten long ways. The offset then leads on
    // to what is above that row.
    const viewOffset = -(lista.current?.getFirstItemOffset() ?? 0);
    void lista.current?.scrollToIndex({ index: 0, viewOffset, animated: true });
  };

  const [carregada, definirCarregada] = useState(false);
  const ficarEm = (index: number) => {
    const { current } = lista;
    const linha = current?.getLayout(index);
    if (!current || !linha || index === 0 || tocada.current) return;
    const alvo = linha.y + SEM_A_DE_CIMA.viewOffset + current.getFirstItemOffset();
    const longe = Math.abs(alvo - current.getAbsoluteLastScrollOffset()) > current.getWindowSize().height;
    // `scrollToIndex` draws rows on the way, but keeps moving for a while if rows above grow.
    // Use it only for long ways.
    if (longe) void current.scrollToIndex({ index, animated: false, ...SEM_A_DE_CIMA });
    else current.scrollToOffset({ offset: alvo, animated: false });
  };
  useLayoutEffect(() =>
    controller.anexar({
      rolarParaOTopo,
      rolarParaOInicio() {
        if (inicio === 0) return rolarParaOTopo();
        // Keep moving to that group until people touch the list again: rows on the way get their heights
        // only when they are drawn.
        tocada.current = false;
        ficarEm(inicio);
      },
    }),
  );
  // The list opens at this group by itself, but another one may become the first.
  const irPara = useEffectEvent(ficarEm);
  useEffect(() => {
    if (carregada) irPara(inicio);
  }, [carregada, inicio]);

  const assentar = useEffectEvent(() => aoAssentar?.());
  useEffect(() => {
    if (!carregada) return;
    // The list corrects its place in the frame after it has loaded.
    const quadro = requestAnimationFrame(() => assentar());
    return () => cancelAnimationFrame(quadro);
  }, [carregada]);

  // Browsers have no event for the start of scrolling, only for fingers and wheels.
  const aoRolar = { onScrollBeginDrag: rolar, onTouchMove: rolar, onWheel: rolar };

  const olharOFim = () => {
    const { endIndex = 0 } = lista.current?.computeVisibleIndices() ?? {};
    const rolando = Date.now() - ultimaRolagem.current < ROLANDO;
    const jaPediu = linhasAoPedir.current === linhas.length && !rolando;
    if (endIndex < linhas.length - LINHAS_DE_FOLGA || jaPediu) return;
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
        return <View style={inicioNoAlto && inicio > 0 && { minHeight: sobra + FOLGA }}>{rodape}</View>;
      }}
      initialScrollIndex={inicio}
      initialScrollIndexParams={SEM_A_DE_CIMA}
      // Until somebody scrolls, each separator is in its own place; a fixed one would only cover the row below it.
      stickyHeaderIndices={rolada && !cabe ? separadores : []}
      {...DESENHO}
      onLoad={() => definirCarregada(true)}
      // If all rows fit, the list can't scroll when rows are added above, but would behave as if it had.
      maintainVisibleContentPosition={{ disabled: cabe }}
      onContentSizeChange={(_, altura) => {
        definirCabe(altura <= (lista.current?.getWindowSize().height ?? 0));
        medirSobra();
        // The list itself doesn't notice when several rows grow shortly after each other.
        if (carregada) ficarEm(inicio);
      }}
      onTouchStart={tocar}
      onPointerDown={tocar}
      onFocus={tocar}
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
