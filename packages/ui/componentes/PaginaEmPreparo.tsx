/*
 * Fills a whole screen with a bar, a picture and one fixed translated sentence. A button joins
 * them only when a web page is given, and it passes that page and the title on to the `/webview`
 * route. The bar gets its back action only if the navigator can go back at the moment of drawing.
 */
import { Image, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Appbar } from 'react-native-paper';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto } from '#/ui/fontes';
import { imagens } from '#/ui/imagens';
import { abrirRota, navegador } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { acaoVoltar } from './acaoVoltar';
import { BarraDoApp } from './BarraDoApp';
import { Botao } from './Botao';

interface PaginaEmPreparoProps {
  readonly titulo?: string;
  readonly imagem?: keyof typeof imagens;
  /** Where the product's web pages can do it already. */
  readonly paginaWeb?: string;
}

/** Stands in for a screen that isn't built yet: it says so, and leads on to where the same can be done. */
export function PaginaEmPreparo({ titulo = '', imagem = 'checklist', paginaWeb }: PaginaEmPreparoProps) {
  const { fundo } = usePaleta();
  // The phone's bottom inset is added to the usual 32, so an inset of 34 gives 66 and the last
  // button can scroll clear of it.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDoApp>
        {navegador.canGoBack() && acaoVoltar()}
        <Appbar.Content title={titulo} />
      </BarraDoApp>
      <ScrollView contentContainerStyle={[estilos.conteudo, { paddingBottom: bottom + 32 }]}>
        <Image source={imagens[imagem]} style={estilos.imagem} resizeMode="contain" aria-hidden />
        <Text style={estilos.texto}>{translate('tela_a_caminho')}</Text>
        {paginaWeb !== undefined && (
          <Botao
            mode="contained"
            onPress={() => {
              // Only the start of the name counts, in lower case: 'expense/new' gives false,
              // 'trips/expense' gives true.
              const irParaTravel = !paginaWeb.startsWith('expense');
              void abrirRota('/webview', { url: paginaWeb, titulo, irParaTravel });
            }}
          >
            {translate('abrir_no_site')}
          </Botao>
        )}
      </ScrollView>
    </View>
  );
}

/**
 * `flexGrow` in `conteudo` centres short content in the full height, yet lets taller content
 * scroll.
 */
const estilos = StyleSheet.create({
  tela: { flex: 1 },
  conteudo: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32 },
  imagem: { width: 220, height: 180 },
  texto: { ...estilosDeTexto.headlineSmall, textAlign: 'center' },
});
