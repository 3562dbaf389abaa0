import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { FalhaDoFormulario } from '#/ui/formularios/FalhaDoFormulario';
import { PaginaDeFormulario } from '#/ui/formularios/PaginaDeFormulario';
import { usePerguntarAoSair } from '#/ui/formularios/usePerguntarAoSair';
import type { AlterarSenhaBloc } from './AlterarSenhaBloc';

interface FormularioDeSenhaProps {
  readonly bloc: AlterarSenhaBloc;
  /** Content above the fields. */
  readonly children: ReactNode;
}

export function FormularioDeSenha({ bloc, children }: FormularioDeSenhaProps) {
  const [{ mensagem }, enviar] = useEstado(bloc);
  const { formulario } = bloc;
  const salvando = useEmCurso(bloc, ['SalvarSenhaEvent']);
  usePerguntarAoSair(formulario, salvando);
  const campo = { formulario, editable: !salvando };
  const salvar = () => {
    if (formulario.conferir()) enviar({ caso: 'SalvarSenhaEvent' });
  };
  const rodape = (
    <>
      {mensagem && <FalhaDoFormulario texto={translate(mensagem)} />}
      <BotaoDeEnvio rotulo={translate('confirmar')} ocupado={salvando} onPress={salvar} />
    </>
  );
  return (
    <PaginaDeFormulario rodape={rodape}>
      <View style={estilos.cabecalho}>{children}</View>
      <CampoDoFormulario {...campo} nome="senhaAtual" />
      <CampoDoFormulario {...campo} nome="novaSenha" />
      <CampoDoFormulario {...campo} nome="contraSenha" aoEnviar={salvar} />
    </PaginaDeFormulario>
  );
}

const estilos = StyleSheet.create({
  cabecalho: { alignItems: 'center', gap: 12, marginBottom: 12 },
});
