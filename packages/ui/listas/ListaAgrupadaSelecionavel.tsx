import { FlashList, type FlashListRef, type ViewToken } from '@shopify/flash-list';
import { type ReactElement, useEffect, useMemo, useRef } from 'react';
import type { ListaAgrupadaController } from './ListaAgrupadaController';

interface ListaAgrupadaSelecionavelProps<E, G extends string | number> {
  readonly elementos: readonly E[];
  readonly chave: (elemento: E) => string;
  readonly comparar: (um: E, outro: E) => number;
  /** Elements with the same group stand under one separator. */
  readonly grupoDe: (elemento: E) => G;
  readonly desenhar: (elemento: E) => ReactElement;
  readonly desenharSeparador: (grupo: G) => ReactElement;
  readonly controller: ListaAgrupadaController;
}

type Linha<E, G> =
  { readonly tipo: 'elemento'; readonly elemento: E } | { readonly tipo: 'separador'; readonly grupo: G };

/** Shows the last group first, and in each group the last element first. */
export function ListaAgrupadaSelecionavel<E, G extends string | number>({
  elementos,
  chave,
  comparar,
  grupoDe,
  desenhar,
  desenharSeparador,
  controller,
}: ListaAgrupadaSelecionavelProps<E, G>) {
  const linhas = useMemo(() => agrupar(elementos, comparar, grupoDe), [elementos, comparar, grupoDe]);
  const lista = useRef<FlashListRef<Linha<E, G>>>(null);
  useEffect(() => (lista.current ? controller.anexar(lista.current) : undefined), [controller]);

  const aoVer = ({ viewableItems }: { readonly viewableItems: ViewToken<Linha<E, G>>[] }) => {
    if (viewableItems.some(({ index }) => index === linhas.length - 1)) controller.fimAlcancado.next();
  };
  return (
    <FlashList
      ref={lista}
      data={linhas}
      keyExtractor={(linha) => (linha.tipo === 'elemento' ? chave(linha.elemento) : `grupo ${linha.grupo}`)}
      getItemType={({ tipo }) => tipo}
      renderItem={({ item }) =>
        item.tipo === 'elemento' ? desenhar(item.elemento) : desenharSeparador(item.grupo)
      }
      onViewableItemsChanged={aoVer}
    />
  );
}

export function agrupar<E, G>(
  elementos: readonly E[],
  comparar: (um: E, outro: E) => number,
  grupoDe: (elemento: E) => G,
): readonly Linha<E, G>[] {
  const grupos = new Map<G, Linha<E, G>[]>();
  for (const elemento of [...elementos].sort(comparar)) {
    const grupo = grupoDe(elemento);
    const linhas = grupos.get(grupo) ?? [];
    if (linhas.length === 0) grupos.set(grupo, linhas);
    linhas.push({ tipo: 'elemento', elemento });
  }
  return [...grupos]
    .flatMap(([grupo, linhas]): readonly Linha<E, G>[] => [...linhas, { tipo: 'separador', grupo }])
    .reverse();
}
