import { StyleSheet, View } from 'react-native';
import { useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { AdicionarPlanoBloc } from './AdicionarPlanoBloc';

export function ResultadoAdicionarPlanoPage({ bloc }: { readonly bloc: AdicionarPlanoBloc }) {
  const [{ caso }, enviar] = useEstado(bloc);
  const fechar = useFechar();
  const { titulo } = bloc.formulario.valores;
  if (caso === 'CriandoPlano') {
    const texto = preencherParametros(translate('plano_criar_em_andamento'), [titulo]);
    return <ResultadoContainer tipo="Progresso" titulo={texto} />;
  }
  if (caso === 'PlanoCriado') {
    return (
      <ResultadoContainer tipo="Sucesso" titulo={translate('plano_criado_sucesso')} subtitulo={titulo} />
    );
  }
  const semConexao = caso === 'CriarPlanoSemConexao';
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={translate('falha_criar_plano')}
      subtitulo={semConexao ? translate('usuario_sem_internet') : titulo}
      semAvisoDeAtualizacao={semConexao}
    >
      <View style={estilos.botoes}>
        <Botao labelStyle={estilos.sair} onPress={() => fechar()}>
          {translate('sair')}
        </Botao>
        <Botao mode="contained" onPress={() => enviar({ caso: 'CriarPlanoEvent' })}>
          {translate('tentar_novamente')}
        </Botao>
      </View>
    </ResultadoContainer>
  );
}

const estilos = StyleSheet.create({
  botoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8, paddingTop: 8 },
  sair: { color: AppPalette.branco },
});
