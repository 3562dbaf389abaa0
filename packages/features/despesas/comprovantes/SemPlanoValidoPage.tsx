import { StyleSheet, View } from 'react-native';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { Botao } from '#/ui/componentes/Botao';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';

/** No plan takes the receipt: who may create one does, and comes back here. */
export function SemPlanoValidoPage({ bloc }: { readonly bloc: ImportacaoComprovanteBloc }) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const fechar = useFechar();
  const criarPlano = () =>
    abrirAdicionarPlano({
      aPartirDeDespesa: true,
      aoCriarPlano: () => bloc.enviar({ caso: 'ImportarComprovanteEvent' }),
    });
  return (
    <ResultadoContainer tipo="Alerta" titulo={translate('nao_existe_plano_valido_despesa_comprovante')}>
      <View style={estilos.botoes}>
        <Botao labelStyle={estilos.claro} onPress={() => fechar()}>
          {translate('sair')}
        </Botao>
        {usuario && podeCriarPlanos(usuario) && (
          <Botao mode="contained" onPress={criarPlano}>
            {translate('criar_plano')}
          </Botao>
        )}
      </View>
    </ResultadoContainer>
  );
}

const estilos = StyleSheet.create({
  botoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8, paddingTop: 8 },
  claro: { color: AppPalette.branco },
});
