import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from 'react-native-paper';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { usePaleta } from '#/ui/paleta';

/** Paper's button in the app's look. `contained` is the raised one. */
export function Botao({
  mode = 'text',
  style,
  contentStyle,
  labelStyle,
  ...props
}: ComponentProps<typeof Button>) {
  const { primaria, cinza } = usePaleta();
  return (
    <Button
      {...(mode !== 'contained' && { textColor: primaria })}
      {...props}
      mode={mode}
      uppercase={false}
      style={[
        mode === 'outlined' && [estilos.contornado, { borderColor: props.disabled ? cinza : primaria }],
        props.disabled && estilos.semSombra,
        style,
      ]}
      contentStyle={[estilos.conteudo, contentStyle]}
      labelStyle={[mode === 'contained' ? estilos.textoElevado : estilosDeTexto.labelLarge, labelStyle]}
    />
  );
}

const estilos = StyleSheet.create({
  contornado: { borderWidth: 1, borderRadius: 8 },
  semSombra: { elevation: 0 },
  // High enough for a thumb.
  conteudo: { minHeight: 44 },
  textoElevado: { ...fonte(700), fontSize: 16, letterSpacing: 1.12 },
});
