/*
 * Builds one question of a step-by-step dialog: the title and aoAvancar go to the step, while the
 * form, field name and hint pass straight to the focused text field.
 */
import { StyleSheet, View } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { Etapa } from '#/ui/dialogos/Etapas';
import { CampoDoFormulario, type NomeDeTexto } from './CampoDoFormulario';

interface EtapaDeTextoProps<V extends object, N> {
  /** The question that the text answers. */
  readonly titulo: string;
  readonly formulario: Formulario<V>;
  readonly nome: N;
  readonly dica: string;
  /**
   * Serves both the step's button and the field's aoEnviar. Nothing is checked here before it
   * runs, so the caller decides whether to go on.
   */
  readonly aoAvancar: () => void;
}

/** A step of `Etapas` with a single text field. */
export const EtapaDeTexto = <V extends object, N extends NomeDeTexto<V>>({
  titulo,
  aoAvancar,
  ...campo
}: EtapaDeTextoProps<V, N>) => (
  <Etapa titulo={titulo} acao={{ rotulo: translate('continuar'), aoTocar: aoAvancar }}>
    <View style={estilos.campo}>
      <CampoDoFormulario {...campo} autoFocus aoEnviar={aoAvancar} />
    </View>
  </Etapa>
);

const estilos = StyleSheet.create({ campo: { padding: 16 } });
