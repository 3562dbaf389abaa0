import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface BarraDeAbasProps {
  readonly abas: readonly string[];
  readonly selecionada: number;
  readonly aoSelecionar: (indice: number) => void;
}

/** The tabs at the bottom of an app bar. People scroll to those that don't fit. */
export function BarraDeAbas({ abas, selecionada, aoSelecionar }: BarraDeAbasProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  const rolagem = useRef<ScrollView>(null);
  const lugares = useRef<number[]>([]);
  useEffect(() => rolarAte(rolagem.current, lugares.current[selecionada]), [selecionada]);
  return (
    <ScrollView
      ref={rolagem}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={[estilos.barra, { backgroundColor: primaria }]}
    >
      {abas.map((aba, indice) => (
        <Pressable
          key={aba}
          role="tab"
          aria-selected={indice === selecionada}
          onPress={() => aoSelecionar(indice)}
          onLayout={({ nativeEvent }) => {
            lugares.current[indice] = nativeEvent.layout.x;
            // A screen may open with a tab that isn't in sight. Its place is only known now.
            if (indice === selecionada) rolarAte(rolagem.current, nativeEvent.layout.x);
          }}
          style={estilos.aba}
        >
          <View style={[estilos.marca, indice === selecionada && { borderColor: sobrePrimaria }]}>
            <Text style={[estilos.texto, { color: sobrePrimaria }, indice === selecionada && fonte(700)]}>
              {aba}
            </Text>
          </View>
        </Pressable>
      ))}
    </ScrollView>
  );
}

function rolarAte(barra: ScrollView | null, lugar: number | undefined): void {
  if (lugar !== undefined) barra?.scrollTo({ x: lugar - FRESTA });
}

/** How many points of the previous tab stay in sight, to show that there is one. */
const FRESTA = 32;

const estilos = StyleSheet.create({
  barra: { flexGrow: 0 },
  aba: { minHeight: 48, paddingHorizontal: 16, justifyContent: 'flex-end' },
  marca: { borderBottomWidth: 3, borderColor: AppPalette.transparente },
  texto: { ...estilosDeTexto.titleMedium, paddingVertical: 14 },
});
