/*
 * Asks for the description of an expense as one step of the form. The text goes straight into the
 * form's field `nome`, and moving on is left to the bloc.
 */
import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Etapa } from '#/ui/dialogos/Etapas';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

export function DescricaoDaDespesaPage({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  // Shared by the button and the keyboard's submit action, so both take the same way forward.
  const avancar = () => bloc.enviar({ caso: 'AvancarEvent' });
  return (
    <Etapa
      titulo={translate('pergunta_descricao_despesa')}
      acao={{ rotulo: translate('continuar'), aoTocar: avancar }}
    >
      <View style={estilos.campo}>
        <CampoDoFormulario
          formulario={bloc.formulario}
          nome="nome"
          dica={translate('pedido_descricao_despesa')}
          autoFocus
          aoEnviar={avancar}
        />
      </View>
    </Etapa>
  );
}

const estilos = StyleSheet.create({ campo: { padding: 16 } });
