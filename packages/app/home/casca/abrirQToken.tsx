import { StyleSheet, View } from 'react-native';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirBottomSheet } from '#/ui/dialogos/exibirBottomSheet';

/** Says what the tab is for until the token itself is built. */
export const abrirQToken = (): void =>
  void exibirBottomSheet(
    <View style={estilos.folha}>
      <ConteudoComImagem
        imagem="checklist"
        titulo="Esta tela está a caminho"
        subtitulo="Aqui vai ficar o código que confirma seu acesso às páginas de viagem."
      />
    </View>,
    { titulo: 'QToken' },
  );

const estilos = StyleSheet.create({ folha: { paddingBottom: 24 } });
