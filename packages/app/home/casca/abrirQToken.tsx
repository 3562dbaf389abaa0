import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirBottomSheet } from '#/ui/dialogos/exibirBottomSheet';

/** Says what the tab is for until the token itself is built. */
export const abrirQToken = (): void =>
  void exibirBottomSheet(
    <View style={estilos.folha}>
      <ConteudoComImagem imagem="checklist" titulo={translate('tela_a_caminho')} />
    </View>,
    { titulo: 'QToken' },
  );

const estilos = StyleSheet.create({ folha: { paddingBottom: 24 } });
