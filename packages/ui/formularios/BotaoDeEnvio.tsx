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

/**
 * The button that sends a form. It closes the keyboard, and shows a spinner in place of its
 * label until the form is sent.
 */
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
  // The elevation keeps the spinner in front: on Android the button has one, too.
  espera: { justifyContent: 'center', elevation: 8, pointerEvents: 'none' },
});
