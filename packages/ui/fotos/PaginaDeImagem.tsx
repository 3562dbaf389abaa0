/*
 * Lays out a black full-screen page with a bar on top and the picture's area below it. The area is
 * measured first, and only then does the caller's draw function run with that width and height. In
 * the bar, a stretching gap pushes the caller's buttons to the far end, and the menu button
 * appears only when there are options to show.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { AcaoDaBarra, AcaoVoltar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { exibirOpcoes, type OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { AppPalette } from '#/ui/paleta';

interface Espaco {
  readonly largura: number;
  readonly altura: number;
}

interface PaginaDeImagemProps {
  readonly aoVoltar: () => void;
  /** The buttons in the bar. */
  readonly acoes: ReactNode;
  readonly opcoes: readonly OpcaoDeMenu[];
  /** Draws the picture, given the space that it has. */
  readonly children: (espaco: Espaco) => ReactNode;
}

/** A picture on a black ground, with buttons in the bar above it. */
export function PaginaDeImagem({ aoVoltar, acoes, opcoes, children }: PaginaDeImagemProps) {
  // Undefined until `onLayout` first reports, so `children` can count on real measurements. Each
  // later layout, such as after the window changes size, draws the picture again with the new
  // ones.
  const [espaco, definirEspaco] = useState<Espaco>();
  return (
    <>
      <BarraDoApp style={estilos.barra}>
        <AcaoVoltar aoTocar={aoVoltar} />
        <View style={estilos.vao} />
        {acoes}
        {opcoes.length > 0 && (
          <AcaoDaBarra nome="more-vert" rotulo={translate('opcoes')} aoTocar={() => exibirOpcoes(opcoes)} />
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
