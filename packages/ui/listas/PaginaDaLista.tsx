import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useEstado } from '#/base/react';
import type { ComId } from '#/core/paginacao/ListaBloc';
import { usePaleta } from '#/ui/paleta';
import { BarraDaLista } from './BarraDaLista';
import { ItensDaLista, type ItensDaListaProps } from './ItensDaLista';
import { usePesquisaNaLista } from './usePesquisaNaLista';

interface PaginaDaListaProps<T extends ComId>
  extends Omit<ItensDaListaProps<T>, 'filtrar' | 'emPesquisa' | 'semAchados'> {
  readonly titulo: string;
  /** Those with this text, as `criarFiltro` finds them. */
  readonly comTexto: (itens: readonly T[], texto: string) => readonly T[];
  /** QR codes name what is in this list. */
  readonly comQrCode?: boolean;
  /** The number of an item that people shall see first. */
  readonly procurado?: number | undefined;
  /** Says that it isn't in the list, nor is what a code names. */
  readonly semProcurado?: ItensDaListaProps<T>['semAchados'];
  /** Further signs in the bar. */
  readonly acoes?: ReactNode;
}

/** The screen of a list that waits for somebody: they search it, fetch what is new, and go through its cards. */
export function PaginaDaLista<T extends ComId>({
  titulo,
  comTexto,
  comQrCode = false,
  procurado,
  semProcurado,
  acoes,
  ...lista
}: PaginaDaListaProps<T>) {
  const { filtro, lerCodigo, ...pesquisa } = usePesquisaNaLista(procurado);
  const { fundo } = usePaleta();
  useAoAbrir(() => {
    if (procurado !== undefined) lista.bloc.enviar({ caso: 'HaNovidadesEvent' });
  });
  const [{ caso }] = useEstado(lista.bloc);
  const semResposta = caso === 'ListaSemConexao' || caso === 'FalhaAoSincronizarLista';
  // Another one, which only holds the same digits somewhere, must not pass for it.
  const ehNumero = pesquisa.lido && /^\d+$/.test(filtro);
  const filtrar = (itens: readonly T[]): readonly T[] =>
    ehNumero ? itens.filter(({ id }) => String(id) === filtro) : comTexto(itens, filtro);
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista bloc={lista.bloc} titulo={titulo} {...pesquisa} {...(comQrCode && { lerCodigo })}>
        {acoes}
      </BarraDaLista>
      <ItensDaLista
        {...lista}
        filtrar={filtrar}
        emPesquisa={filtro !== ''}
        semAchados={ehNumero && !semResposta ? semProcurado : undefined}
      />
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
