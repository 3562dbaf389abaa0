/*
 * Shows the welcome page on the primary colour of the palette: a spinner, a failure card with a
 * retry button, or the licensee's logo and greeting. `BoasVindasPage` owns the connection to the
 * bloc and sends the load event; `Conteudo` only draws the state it is given and reports a tap on
 * the button through `aoTentar`.
 */
import { ActivityIndicator, Image, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAoAbrir, useBloc } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { usePaleta } from '#/ui/paleta';
import { BoasVindasBloc, type BoasVindasState } from './BoasVindasBloc';

export function BoasVindasPage() {
  const [state, enviar] = useBloc(BoasVindasBloc);
  const { primaria } = usePaleta();
  const margens = useSafeAreaInsets();
  // Serves both the opening of the page and the retry button, so a retry takes the same path as
  // the first load.
  const carregar = () => enviar({ tipo: 'CarregarLicenciadoEvent' });
  useAoAbrir(carregar);
  return (
    <ScrollView
      style={{ backgroundColor: primaria }}
      contentContainerStyle={[
        estilos.pagina,
        { paddingTop: margens.top + 32, paddingBottom: margens.bottom + 32 },
      ]}
    >
      <Conteudo state={state} aoTentar={carregar} />
    </ScrollView>
  );
}

function Conteudo({ state, aoTentar }: { readonly state: BoasVindasState; readonly aoTentar: () => void }) {
  if (state.tipo === 'CarregarLicenciadoEmProgresso') return <ActivityIndicator size="large" color="white" />;
  if (state.tipo === 'FalhaCarregarLicenciado') {
    return (
      <View style={estilos.cartao} role="alert">
        <Text style={estilos.titulo}>{translate('falha_carregar_licenciado_auto_selecionado_titulo')}</Text>
        <Text style={estilos.subtitulo}>
          {translate('falha_carregar_licenciado_auto_selecionado_subtitulo')}
        </Text>
        <Botao mode="contained" onPress={aoTentar} style={estilos.botao}>
          {translate('tentar_novamente')}
        </Botao>
      </View>
    );
  }
  // The two returns above leave only `LicenciadoCarregado`, the one state with `licenciado` and
  // `logotipo`. A further state needs its own branch before this line, or it won't compile.
  const { nome } = state.licenciado;
  return (
    <>
      <Image
        source={{ uri: state.logotipo }}
        style={estilos.logotipo}
        resizeMode="contain"
        accessibilityLabel={nome}
      />
      <View style={estilos.cartao}>
        <Text style={estilos.titulo} role="heading">
          {translate('boas_vindas_titulo')}
        </Text>
        <Text style={estilos.subtitulo}>
          {preencherParametros(translate('boas_vindas_subtitulo'), [nome])}
        </Text>
      </View>
    </>
  );
}

/**
 * In `pagina`, `flexGrow: 1` stretches short content to the height of the screen, so that it can
 * be centred, and still lets long content scroll. A fixed `flex: 1` would limit the content to the
 * screen.
 */
const estilos = StyleSheet.create({
  pagina: { flexGrow: 1, justifyContent: 'center', paddingHorizontal: 24, gap: 40 },
  logotipo: { alignSelf: 'center', width: '70%', height: 96 },
  cartao: { backgroundColor: 'white', borderRadius: 20, padding: 28, gap: 12 },
  titulo: {
    ...estilosDeTexto.headlineSmall,
    ...fonte(700),
    lineHeight: 28,
    color: '#2B2B2B',
    textAlign: 'center',
  },
  subtitulo: { ...estilosDeTexto.bodyLarge, lineHeight: 22, color: '#666666', textAlign: 'center' },
  botao: { marginTop: 12 },
});
