import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import { StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { usePaleta } from '#/ui/paleta';
import { rotuloDoDia } from './dias';

export function CabecalhoDoDia({ dia }: { readonly dia: DataHora }) {
  const { destaque, fundo } = usePaleta();
  return (
    <View style={[estilos.dia, { backgroundColor: fundo }]}>
      <MaterialIcons aria-hidden name="event" size={20} color={destaque} />
      <Text role="heading" style={[estilos.rotulo, { color: destaque }]}>
        {rotuloDoDia(dia)}
      </Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  dia: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingVertical: 8 },
  rotulo: { ...estilosDeTexto.titleLarge, ...fonte(700), fontSize: 18 },
});
