import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useEstado } from '#/base/react';
import type { ComId } from '#/core/paginacao/ListaBloc';
import { type AcaoDaTela, AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { usePaleta } from '#/ui/paleta';
import { BarraDaLista } from './BarraDaLista';
import { ItensDaLista, type ItensDaListaProps } from './ItensDaLista';
import { usePesquisaNaLista } from './usePesquisaNaLista';

interface PaginaDaListaProps<T extends ComId>
  extends Omit<ItensDaListaProps<T>, 'filtrar' | 'emPesquisa' | 'semAchados'> {
  readonly titulo: string;
  /** Gives the items with a text; `criarFiltro` makes such a function. */
  readonly comTexto: (itens: readonly T[], texto: string) => readonly T[];
  /** Adds the button that searches by QR code. */
  readonly comQrCode?: boolean;
  /** The number of the item that people should see first. */
  readonly procurado?: number | undefined;
  /** What to show if the list lacks that item, or the one that a code names. */
  readonly semProcurado?: ItensDaListaProps<T>['semAchados'];
  /** More buttons for the bar. */
  readonly acoes?: ReactNode;
  /** The button to add something. */
  readonly adicionar?: AcaoDaTela;
}

/** The whole screen of a `ListaBloc`: people can search it, fetch news and read its cards. */
export function PaginaDaLista<T extends ComId>({
  titulo,
  comTexto,
  comQrCode = false,
  procurado,
  semProcurado,
  acoes,
  adicionar,
  ...lista
}: PaginaDaListaProps<T>) {
  const { filtro, lerCodigo, ...pesquisa } = usePesquisaNaLista(procurado);
  const { fundo } = usePaleta();
  useAoAbrir(() => {
    if (procurado !== undefined) lista.bloc.enviar({ caso: 'HaNovidadesEvent' });
  });
  const [{ caso }] = useEstado(lista.bloc);
  const semResposta = caso === 'ListaSemConexao' || caso === 'FalhaAoSincronizarLista';
  // A number from a code must be equal. An item that only contains its digits is another one.
  const ehNumero = pesquisa.lido && /^\d+$/.test(filtro);
  const filtrar = (itens: readonly T[]): readonly T[] =>
    ehNumero ? itens.filter(({ id }) => String(id) === filtro) : comTexto(itens, filtro);
  const itens = (
    <ItensDaLista
      {...lista}
      filtrar={filtrar}
      emPesquisa={filtro !== ''}
      semAchados={ehNumero && !semResposta ? semProcurado : undefined}
    />
  );
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista bloc={lista.bloc} titulo={titulo} {...pesquisa} {...(comQrCode && { lerCodigo })}>
        {acoes}
      </BarraDaLista>
      {adicionar ? <AcoesDaTela adicionar={adicionar}>{itens}</AcoesDaTela> : itens}
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
