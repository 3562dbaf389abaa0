import { StyleSheet, View } from 'react-native';
import { Botao } from '#/ui/componentes/Botao';

/** A button for each action to try out, labelled with its name. */
export const BotoesDeAmostra = ({ acoes }: { readonly acoes: Readonly<Record<string, () => unknown>> }) => (
  <View style={estilos.botoes}>
    {Object.entries(acoes).map(([nome, acao]) => (
      <Botao key={nome} onPress={acao}>
        {nome}
      </Botao>
    ))}
  </View>
);

const estilos = StyleSheet.create({ botoes: { flexDirection: 'row', flexWrap: 'wrap' } });
