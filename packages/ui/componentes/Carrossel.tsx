import { Children, type ReactNode, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface CarrosselProps {
  readonly atual: number;
  readonly aoMudar: (pagina: number) => void;
  readonly children: readonly ReactNode[];
}

/** Pages side by side, of which one is in sight. The dots below show which one, and lead to the others. */
export function Carrossel({ atual, aoMudar, children }: CarrosselProps) {
  const rolagem = useRef<ScrollView>(null);
  const [largura, medir] = useState(0);
  const { primaria } = usePaleta();
  const irPara = (pagina: number, animated: boolean) =>
    rolagem.current?.scrollTo({ x: pagina * largura, animated });
  return (
    <View onLayout={({ nativeEvent }) => medir(nativeEvent.layout.width)}>
      {largura > 0 && (
        <ScrollView
          ref={rolagem}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={32}
          // Only now do the pages have their widths, so that the list can scroll to one.
          onContentSizeChange={() => irPara(atual, false)}
          onScroll={({ nativeEvent }) => {
            const pagina = Math.round(nativeEvent.contentOffset.x / largura);
            if (pagina !== atual) aoMudar(pagina);
          }}
        >
          {Children.map(children, (pagina) => (
            <View style={{ width: largura }}>{pagina}</View>
          ))}
        </ScrollView>
      )}
      {children.length > 1 && (
        <View role="tablist" style={estilos.pontos}>
          {children.map((_, pagina) => (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the dots stand for places, and these never change their order.
              key={pagina}
              role="tab"
              aria-selected={pagina === atual}
              aria-label={`${pagina + 1}/${children.length}`}
              onPress={() => irPara(pagina, true)}
              style={estilos.alvo}
            >
              <View style={[estilos.ponto, pagina === atual && { backgroundColor: primaria }]} />
            </Pressable>
          ))}
        </View>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  pontos: { flexDirection: 'row', justifyContent: 'center' },
  alvo: { padding: 12 },
  ponto: { width: 8, height: 8, borderRadius: 4, backgroundColor: AppPalette.cinza },
});
