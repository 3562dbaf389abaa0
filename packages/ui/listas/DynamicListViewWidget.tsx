import { FlashList, type FlashListRef } from '@shopify/flash-list';
import type { ReactElement, Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Divisor } from '#/ui/cartoes/Divisor';
import { Botao } from '#/ui/componentes/Botao';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { usePaleta } from '#/ui/paleta';
import { CelulaDeCartao } from './CelulaDeCartao';
import { useDesenhoDaLista } from './useDesenhoDaLista';

/**
 * The first row, which only leaves space. Lists hold the first row in sight: at the top that is this one, and new
 * entries push the others down. Further down, what people look at stays.
 */
const ALTO = Symbol('alto');
type Linha<T> = T | typeof ALTO;

interface DynamicListViewWidgetProps<T> {
  /** Scrolls to an entry. */
  readonly ref?: Ref<Pick<FlashListRef<T>, 'scrollToItem'>>;
  readonly itens: readonly T[];
  readonly chave: (item: T) => string;
  readonly desenhar: (item: T) => ReactElement;
  readonly carregando?: boolean;
  readonly temMais?: boolean;
  readonly aoCarregarMais?: () => void;
  readonly vazio: ReactElement;
  /** Content above the entries that scrolls with them. */
  readonly topo?: ReactElement | undefined;
  /** Leaves space between the entries, as between cards. Otherwise there are lines. */
  readonly emCartoes?: boolean;
}

/** A list that may load more pages. It only draws the rows in sight. */
export function DynamicListViewWidget<T>({
  ref,
  itens,
  chave,
  desenhar,
  carregando = false,
  temMais = false,
  aoCarregarMais = () => undefined,
  vazio,
  topo,
  emCartoes = false,
}: DynamicListViewWidgetProps<T>) {
  const { primaria } = usePaleta();
  const desenho = useDesenhoDaLista();
  // `vazio` fills the place of the whole list.
  if (itens.length === 0 && !carregando && !temMais) return vazio;
  return (
    <FlashList<Linha<T>>
      {...desenho}
      {...(ref && { ref: ref as Ref<FlashListRef<Linha<T>>> })}
      data={itens.length > 0 ? [ALTO, ...itens] : []}
      // With an open keyboard, the first tap on a row opens it. By default it would only close the keyboard.
      keyboardShouldPersistTaps="handled"
      keyExtractor={(linha) => (linha === ALTO ? 'alto' : chave(linha))}
      getItemType={(linha) => (linha === ALTO ? 'alto' : 'item')}
      renderItem={({ item: linha }) => (linha === ALTO ? null : desenhar(linha))}
      {...(emCartoes ? { CellRendererComponent: CelulaDeCartao } : { ItemSeparatorComponent: Separador })}
      contentContainerStyle={[estilos.lista, emCartoes && estilos.cartoes]}
      ListHeaderComponent={topo}
      ListHeaderComponentStyle={topo && emCartoes ? estilos.topo : undefined}
      // Keep the same value where possible: a new one draws the list anew.
      ListEmptyComponent={itens.length === 0 ? vazio : null}
      ListFooterComponent={
        carregando || temMais ? (
          <>
            {!emCartoes && <Divisor />}
            <View style={estilos.rodape}>
              {carregando ? (
                <IndicadorDeCarregamento cor={primaria} />
              ) : (
                <Botao onPress={aoCarregarMais}>{translate('carregar_mais').toUpperCase()}</Botao>
              )}
            </View>
          </>
        ) : null
      }
    />
  );
}

const Separador = ({ leadingItem }: { readonly leadingItem: unknown }) =>
  leadingItem === ALTO ? null : <Divisor />;

const estilos = StyleSheet.create({
  lista: { paddingBottom: 16 },
  cartoes: {
    // The first row has the space of all cards below it.
    paddingTop: MARGEM_DOS_CARTOES - ESPACO_ENTRE_CARTOES,
    paddingHorizontal: MARGEM_DOS_CARTOES,
    paddingBottom: 16 - ESPACO_ENTRE_CARTOES,
  },
  topo: { paddingTop: ESPACO_ENTRE_CARTOES },
  rodape: { minHeight: 70, justifyContent: 'center' },
});
