import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Appbar } from 'react-native-paper';
import { translate } from '#/core/i18n/traducoes';
import { acaoVoltar } from '#/ui/componentes/acaoVoltar';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { icone } from '#/ui/componentes/icone';
import { exibirOpcoes, type OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { AppPalette } from '#/ui/paleta';

interface Espaco {
  readonly largura: number;
  readonly altura: number;
}

interface PaginaDeImagemProps {
  readonly aoVoltar: () => void;
  /** Buttons of the bar. */
  readonly acoes: ReactNode;
  readonly opcoes: readonly OpcaoDeMenu[];
  /** Draws the picture in the room that there is for it. */
  readonly children: (espaco: Espaco) => ReactNode;
}

/** A picture on black, with what can be done about it in the bar above. */
export function PaginaDeImagem({ aoVoltar, acoes, opcoes, children }: PaginaDeImagemProps) {
  const [espaco, definirEspaco] = useState<Espaco>();
  return (
    <>
      <BarraDoApp style={estilos.barra}>
        {acaoVoltar(aoVoltar, AppPalette.branco)}
        <View style={estilos.vao} />
        {acoes}
        {opcoes.length > 0 && (
          <Appbar.Action
            icon={icone('more-vert')}
            color={AppPalette.branco}
            accessibilityLabel={translate('opcoes')}
            onPress={() => exibirOpcoes(opcoes)}
          />
        )}
      </BarraDoApp>
      <View
        style={estilos.area}
        onLayout={({ nativeEvent: { layout } }) =>
          definirEspaco({ largura: layout.width, altura: layout.height })
        }
      >
        {espaco && children(espaco)}
      </View>
    </>
  );
}

const estilos = StyleSheet.create({
  barra: { backgroundColor: AppPalette.preto },
  vao: { flex: 1 },
  area: { flex: 1, justifyContent: 'center', backgroundColor: AppPalette.preto, overflow: 'hidden' },
});
