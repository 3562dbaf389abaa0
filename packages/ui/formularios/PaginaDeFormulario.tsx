import { createContext, type ReactNode, useContext, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CHAO_DAS_ACOES } from '#/ui/componentes/AcoesDaTela';

const ManterAVista = createContext<(campo: View | null) => void>(() => undefined);

/** Tells the page which field is in use, so that it can keep that field in sight. */
export const useManterAVista = () => useContext(ManterAVista);

/** Points to leave below the field in use, so that people see that the form goes on. */
const FOLGA = 24;

interface PaginaDeFormularioProps {
  readonly children: ReactNode;
  /** The button that sends the form, and the message if that fails. */
  readonly rodape: ReactNode;
}

/** A page with scrolling fields and a button below. The field in use stays in sight. */
export function PaginaDeFormulario({ children, rodape }: PaginaDeFormularioProps) {
  const rolagem = useRef<ScrollView>(null);
  const conteudo = useRef<View>(null);
  const emUso = useRef<View>(null);
  const visivel = useRef({ inicio: 0, altura: 0 });
  const { bottom } = useSafeAreaInsets();

  const mostrarCampo = () => {
    if (!conteudo.current) return;
    emUso.current?.measureLayout(conteudo.current, (_x, y, _largura, altura) => {
      const { inicio, altura: alturaVisivel } = visivel.current;
      const comeco = Math.max(y - FOLGA, 0);
      const fim = y + altura + FOLGA;
      if (comeco >= inicio && fim <= inicio + alturaVisivel) return;
      rolagem.current?.scrollTo({ y: comeco < inicio ? comeco : Math.min(comeco, fim - alturaVisivel) });
    });
  };
  const [manterAVista] = useState(() => (campo: View | null) => {
    emUso.current = campo;
    mostrarCampo();
  });

  return (
    <View style={estilos.pagina}>
      <ScrollView
        ref={rolagem}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          visivel.current.inicio = nativeEvent.contentOffset.y;
        }}
        onLayout={({ nativeEvent }) => {
          visivel.current.altura = nativeEvent.layout.height;
          mostrarCampo();
        }}
        onContentSizeChange={mostrarCampo}
      >
        <View ref={conteudo} role="form" style={[estilos.coluna, estilos.campos]}>
          <ManterAVista value={manterAVista}>{children}</ManterAVista>
        </View>
      </ScrollView>
      <View style={[CHAO_DAS_ACOES, { paddingBottom: bottom + CHAO_DAS_ACOES.paddingVertical }]}>
        <View style={estilos.coluna}>{rodape}</View>
      </View>
    </View>
  );
}

const estilos = StyleSheet.create({
  pagina: { flex: 1 },
  coluna: { width: '100%', maxWidth: 440, alignSelf: 'center', paddingHorizontal: 24 },
  campos: { gap: 12, paddingVertical: 24 },
});
