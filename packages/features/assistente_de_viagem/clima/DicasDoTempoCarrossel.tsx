/*
 * Shows the tips in a carousel and keeps the index of the present one in its own state, so the
 * position is lost when the component is unmounted.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Carrossel } from '#/ui/componentes/Carrossel';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

/** Tips on what to pack, one at a time. */
export function DicasDoTempoCarrossel({ dicas }: { readonly dicas: readonly string[] }) {
  const [atual, mudarPara] = useState(0);
  // The text of a tip serves as its key, so the tips of one list have to differ from each other.
  return (
    <View style={estilos.caixa}>
      <Carrossel atual={atual} aoMudar={mudarPara}>
        {dicas.map((dica) => (
          <Text key={dica} style={estilos.dica}>
            {dica}
          </Text>
        ))}
      </Carrossel>
    </View>
  );
}

const estilos = StyleSheet.create({
  caixa: { borderRadius: 12, overflow: 'hidden', backgroundColor: AppPalette.fundoClaro },
  dica: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 20,
    paddingHorizontal: 16,
    paddingVertical: 12,
    color: AppPalette.preto87,
    textAlign: 'center',
  },
});
