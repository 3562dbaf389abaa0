import { StyleSheet, View } from 'react-native';
import { type Conteudo, type Fechar, mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { HeaderModalBottomSheetAndDialog } from './HeaderModalBottomSheetAndDialog';

interface OpcoesDaFolha {
  readonly titulo?: string;
  /** The sheet's height as a share of the screen's, for content that scrolls by itself. */
  readonly altura?: number;
}

/** Shows a sheet with a title and a close button. Gives the value that it is closed with. */
export const exibirBottomSheetGlobal = <R = never>(
  conteudo: Conteudo<R>,
  { titulo, altura }: OpcoesDaFolha = {},
): Promise<R | undefined> & { readonly fechar: Fechar<R> } =>
  mostrar<R>(
    (fechar) => (
      <View style={altura !== undefined && estilos.inteira}>
        <HeaderModalBottomSheetAndDialog titulo={titulo} />
        {typeof conteudo === 'function' ? conteudo(fechar) : conteudo}
      </View>
    ),
    { tipo: 'folha', rotulo: titulo, altura },
  );

const estilos = StyleSheet.create({ inteira: { flex: 1 } });
