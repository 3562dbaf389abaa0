import { type ComponentProps, useId, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';
import { useManterAVista } from './PaginaDeFormulario';

export interface CampoValidadoProps extends ComponentProps<typeof CampoDeTexto> {
  readonly label: string;
  /** The message for a wrong value, if it is wrong. */
  readonly falha: string | undefined;
}

/** A text field with a message below it if its value is wrong. */
export function CampoValidado({ falha, onFocus, onBlur, ...props }: CampoValidadoProps) {
  const id = useId();
  const caixa = useRef<View>(null);
  const manterAVista = useManterAVista();
  // Only read out messages of fields that people have been in: a form may have twenty empty ones.
  const [visitado, definirVisitado] = useState(false);
  const lida = visitado ? falha : undefined;
  useAnuncio(lida);
  return (
    <View ref={caixa}>
      <CampoDeTexto
        {...props}
        {...(falha && { 'aria-invalid': true, 'aria-describedby': id, accessibilityHint: falha })}
        error={falha !== undefined}
        onFocus={(evento) => {
          definirVisitado(true);
          manterAVista(caixa.current);
          onFocus?.(evento);
        }}
        onBlur={(evento) => {
          manterAVista(null);
          onBlur?.(evento);
        }}
      />
      {falha && (
        <Text id={id} role={lida ? 'alert' : undefined} style={estilos.falha}>
          {falha}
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
    color: AppPalette.erro,
  },
});
