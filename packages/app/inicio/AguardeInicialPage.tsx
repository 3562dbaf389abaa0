import { StyleSheet, View } from 'react-native';
import { useBloc } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { usePaleta } from '#/ui/paleta';

/** Until it is known who uses the app there is nothing to show; then their data are on the way. */
export function AguardeInicialPage() {
  const { fundo, primaria } = usePaleta();
  const [{ tipo, statusAutenticacao }] = useBloc(UsuarioBloc);
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      {tipo === 'inicial' && statusAutenticacao === 'autenticado' && (
        <IndicadorDeCarregamento cor={primaria} />
      )}
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1, justifyContent: 'center' } });
