/*
 * Asks for the title of a new plan. The text field is tied to `titulo` in the bloc's form, so the
 * event for going on carries no text. Pressing the button and submitting the field share one
 * function, which keeps both ways forward the same.
 */
import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Etapa } from '#/ui/dialogos/Etapas';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import type { AdicionarPlanoBloc } from './AdicionarPlanoBloc';

export function TituloPlanoPage({ bloc }: { readonly bloc: AdicionarPlanoBloc }) {
  const avancar = () => bloc.enviar({ caso: 'AvancarEvent' });
  return (
    <Etapa
      titulo={translate('pergunta_titulo_plano')}
      acao={{ rotulo: translate('continuar'), aoTocar: avancar }}
    >
      <View style={estilos.campo}>
        <CampoDoFormulario
          formulario={bloc.formulario}
          nome="titulo"
          dica={translate('pedido_digite_titulo_plano')}
          aoEnviar={avancar}
        />
      </View>
    </Etapa>
  );
}

const estilos = StyleSheet.create({ campo: { padding: 16 } });
