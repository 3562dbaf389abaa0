/*
 * Compares the current value of one field with the one in formulario.originais, and writes the
 * original if they differ. Reading the value through useCampo draws this again after an edit, so
 * the line comes and goes as people type.
 */
import { StyleSheet, Text } from 'react-native';
import { iguais } from '#/base/igualdade';
import type { Formulario } from '#/core/formularios/Formulario';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { estilosDeTexto } from '#/ui/fontes';
import { useCampo } from '#/ui/formularios/useCampo';
import { AppPalette } from '#/ui/paleta';

/**
 * N ties nome to textoDe: the function takes exactly the type of the named field.
 */
interface ValorAnteriorProps<V extends object, N extends keyof V> {
  readonly formulario: Formulario<V>;
  readonly nome: N;
  readonly textoDe: (valor: V[N]) => string;
}

/** Shows the former value below a field that people have changed. */
export function ValorAnteriorDoCampo<V extends object, N extends keyof V>({
  formulario,
  nome,
  textoDe,
}: ValorAnteriorProps<V, N>) {
  const [valor] = useCampo(formulario, nome);
  const anterior = formulario.originais[nome];
  // Typing the original value again hides the line.
  if (iguais(valor, anterior)) return null;
  return (
    <Text style={estilos.anterior}>
      {preencherParametros(translate('valor_anterior'), [textoDe(anterior)])}
    </Text>
  );
}

const estilos = StyleSheet.create({
  anterior: {
    ...estilosDeTexto.bodyMedium,
    lineHeight: 17,
    paddingHorizontal: 16,
    color: AppPalette.erro,
  },
});
