import { type ComponentProps, useId, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';
import { useManterAVista } from './PaginaDeFormulario';

export interface CampoValidadoProps extends ComponentProps<typeof CampoDeTexto> {
  readonly label: string;
  /** What is wrong with the text, if anything. */
  readonly falha: string | undefined;
}

/** A text field that says under itself what is wrong with it. */
export function CampoValidado({ falha, onFocus, onBlur, ...props }: CampoValidadoProps) {
  const id = useId();
  const caixa = useRef<View>(null);
  const manterAVista = useManterAVista();
  // Where people have not been yet, nothing is read out: a form may have twenty empty fields.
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
