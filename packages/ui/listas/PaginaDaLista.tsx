import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePaleta } from '#/ui/paleta';
import { BarraDaLista } from './BarraDaLista';
import { ItensDaLista, type ItensDaListaProps } from './ItensDaLista';
import { usePesquisaNaLista } from './usePesquisaNaLista';

interface PaginaDaListaProps<T> extends Omit<ItensDaListaProps<T>, 'filtrar' | 'emPesquisa'> {
  readonly titulo: string;
  /** Those with this text, as `criarFiltro` finds them. */
  readonly comTexto: (itens: readonly T[], texto: string) => readonly T[];
  /** QR codes name what is in this list. */
  readonly comQrCode?: boolean;
  /** Further signs in the bar. */
  readonly acoes?: ReactNode;
}

/** The screen of a list that waits for somebody: they search it, fetch what is new, and go through its cards. */
export function PaginaDaLista<T extends { readonly id: number }>({
  titulo,
  comTexto,
  comQrCode = false,
  acoes,
  ...lista
}: PaginaDaListaProps<T>) {
  const { filtro, lerCodigo, ...pesquisa } = usePesquisaNaLista();
  const { fundo } = usePaleta();
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista bloc={lista.bloc} titulo={titulo} {...pesquisa} {...(comQrCode && { lerCodigo })}>
        {acoes}
      </BarraDaLista>
      <ItensDaLista {...lista} filtrar={(itens) => comTexto(itens, filtro)} emPesquisa={filtro !== ''} />
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
