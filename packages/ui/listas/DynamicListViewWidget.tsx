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

interface DynamicListViewWidgetProps<T> {
  /** Gives access to the list, such as to scroll to an entry. */
  readonly ref?: Ref<FlashListRef<T>>;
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
    <FlashList
      {...desenho}
      {...(ref && { ref })}
      data={itens}
      // With an open keyboard, the first tap on a row opens it. By default it would only close the keyboard.
      keyboardShouldPersistTaps="handled"
      keyExtractor={chave}
      renderItem={({ item }) => desenhar(item)}
      // New rows at the top push the others down. By default the list would scroll, and hide the new ones.
      maintainVisibleContentPosition={{ disabled: true }}
      {...(emCartoes ? { CellRendererComponent: CelulaDeCartao } : { ItemSeparatorComponent: Divisor })}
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

const estilos = StyleSheet.create({
  lista: { paddingBottom: 16 },
  cartoes: { padding: MARGEM_DOS_CARTOES, paddingBottom: 16 - ESPACO_ENTRE_CARTOES },
  topo: { paddingBottom: ESPACO_ENTRE_CARTOES },
  rodape: { minHeight: 70, justifyContent: 'center' },
});
