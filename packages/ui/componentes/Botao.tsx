import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from 'react-native-paper';
import { fonte } from '#/ui/fontes';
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
      labelStyle={[mode === 'contained' ? estilos.textoElevado : estilos.texto, labelStyle]}
    />
  );
}

const estilos = StyleSheet.create({
  contornado: { borderWidth: 1, borderRadius: 8 },
  semSombra: { elevation: 0 },
  // High enough for a thumb.
  conteudo: { minHeight: 44 },
  texto: { ...fonte(500), fontSize: 14, letterSpacing: 0.2 },
  textoElevado: { ...fonte(700), fontSize: 16, letterSpacing: 0.2 },
});
