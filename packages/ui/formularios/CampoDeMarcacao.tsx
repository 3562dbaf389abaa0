/*
 * Ties a checkbox to one boolean field of a form. `useCampo` supplies the value and the function
 * that changes it, so the tick follows the form and the component keeps no state of its own. The
 * label comes from the form's table of fields.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useCampo } from './useCampo';

/** The fields of a form that are on or off. */
type NomeDeLogico<V> = { [N in keyof V]-?: boolean extends V[N] ? N : never }[keyof V];

interface CampoDeMarcacaoProps<V extends object> {
  readonly formulario: Formulario<V>;
  readonly nome: NomeDeLogico<V>;
}

export function CampoDeMarcacao<V extends object>({ formulario, nome }: CampoDeMarcacaoProps<V>) {
  const [valor, alterar] = useCampo(formulario, nome);
  const { primaria } = usePaleta();
  // An optional field may still be undefined. It counts as off, so the first press stores true.
  const marcado = valor === true;
  // The cast is needed because TypeScript can't tell from `NomeDeLogico` that a boolean fits the
  // field's type.
  return (
    <Pressable
      role="checkbox"
      aria-checked={marcado}
      onPress={() => alterar(!marcado as V[typeof nome])}
      style={estilos.campo}
    >
      {icone(marcado ? 'check-box' : 'check-box-outline-blank')({ size: 24, color: primaria })}
      <Text style={estilos.rotulo}>{translate(formulario.campos[nome].rotulo)}</Text>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  campo: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  rotulo: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: AppPalette.preto87 },
});
