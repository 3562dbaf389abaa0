import { Component, type ReactNode } from 'react';
import { AccessibilityInfo, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { relatarFalha } from '#/platform/relatarFalha';
import { Botao } from '#/ui/componentes/Botao';
import { estilosDeTexto } from '#/ui/fontes';

/** If drawing fails, reports that and shows people a screen with a way on, instead of a blank one. */
export class LimiteDeErros extends Component<{ readonly children: ReactNode }, { readonly falhou: boolean }> {
  override state = { falhou: false };

  static getDerivedStateFromError() {
    return { falhou: true };
  }

  override componentDidCatch(erro: unknown): void {
    relatarFalha(erro);
    AccessibilityInfo.announceForAccessibility(translate('erro_inesperado_titulo'));
  }

  override render(): ReactNode {
    if (!this.state.falhou) return this.props.children;
    return (
      <View style={estilos.pagina} role="alert">
        <Text style={estilosDeTexto.headlineSmall}>{translate('erro_inesperado_titulo')}</Text>
        <Text style={estilos.subtitulo}>{translate('erro_inesperado_subtitulo')}</Text>
        <Botao mode="contained" onPress={() => this.setState({ falhou: false })}>
          {translate('tentar_novamente')}
        </Botao>
      </View>
    );
  }
}

const estilos = StyleSheet.create({
  pagina: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32 },
  subtitulo: { ...estilosDeTexto.bodyLarge, color: '#666666', textAlign: 'center' },
});
