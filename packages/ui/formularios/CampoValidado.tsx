import { type ComponentProps, useId, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

export interface CampoValidadoProps extends ComponentProps<typeof CampoDeTexto> {
  readonly label: string;
  /** What is wrong with the text, if anything. */
  readonly falha: string | undefined;
  /** Set once people have tried to send the form: a field they never came to then speaks too. */
  readonly enviado: boolean;
}

/** A text field that says under itself what is wrong with it, but not before people have left it. */
export function CampoValidado({ falha, enviado, onBlur, ...props }: CampoValidadoProps) {
  const [deixado, definirDeixado] = useState(false);
  const id = useId();
  const visivel = enviado || deixado ? falha : undefined;
  return (
    <View>
      <CampoDeTexto
        {...props}
        {...(visivel !== undefined && { 'aria-invalid': true, 'aria-describedby': id })}
        error={visivel !== undefined}
        onBlur={(evento) => {
          definirDeixado(true);
          onBlur?.(evento);
        }}
      />
      {visivel !== undefined && (
        <Text id={id} role="alert" aria-live="polite" style={estilos.falha}>
          {visivel}
        </Text>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  falha: {
    ...estilosDeTexto.bodyMedium,
    lineHeight: 17,
    paddingHorizontal: 16,
    paddingTop: 4,
    color: AppPalette.textoErro,
  },
});
