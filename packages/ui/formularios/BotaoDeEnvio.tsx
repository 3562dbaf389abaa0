import { useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { usePaleta } from '#/ui/paleta';

interface BotaoDeEnvioProps {
  readonly rotulo: string;
  readonly ocupado: boolean;
  readonly onPress: () => void;
}

/** The button that sends a form. While it works it keeps its size and its name, and the keyboard goes. */
export function BotaoDeEnvio({ rotulo, ocupado, onPress }: BotaoDeEnvioProps) {
  const { sobrePrimaria } = usePaleta();
  useEffect(() => {
    if (ocupado) Keyboard.dismiss();
  }, [ocupado]);
  return (
    <View aria-busy={ocupado}>
      <Botao
        mode="contained"
        onPress={onPress}
        contentStyle={estilos.conteudo}
        labelStyle={ocupado && estilos.oculto}
      >
        {rotulo}
      </Botao>
      {ocupado && (
        <View style={[StyleSheet.absoluteFill, estilos.espera]}>
          <IndicadorDeCarregamento cor={sobrePrimaria} tamanho={20} />
        </View>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  conteudo: { minHeight: 48 },
  oculto: { opacity: 0 },
  // On Android the button's own elevation would put it in front.
  espera: { justifyContent: 'center', elevation: 8, pointerEvents: 'none' },
});
