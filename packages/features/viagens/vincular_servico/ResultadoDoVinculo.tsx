import { StyleSheet, View } from 'react-native';
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { AppPalette } from '#/ui/paleta';
import type { VincularServicoBloc } from './VincularServicoBloc';

interface ResultadoDoVinculoProps {
  readonly bloc: VincularServicoBloc;
  readonly aoCriarPlano: (() => void) | undefined;
}

/** How it went with the chosen plan, and what can be done with what it didn't take. */
export function ResultadoDoVinculo({ bloc, aoCriarPlano }: ResultadoDoVinculoProps) {
  const [{ caso, planos, servicos, idPlano = 0, mensagem = '' }, enviar] = useEstado(bloc);
  if (caso === 'VinculandoServicosState') {
    return <ResultadoContainer tipo="Progresso" titulo={translate('vinculando_servico')} />;
  }
  if (caso === 'ServicosVinculadosState') {
    return <ResultadoContainer tipo="Sucesso" titulo={translate('servico_vinculado_sucesso')} />;
  }
  const semConexao = caso === 'VincularServicoSemConexaoState';
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={semConexao ? translate('usuario_sem_internet') : mensagem}
      // Those before it are linked.
      subtitulo={`${translate('servico')} #${servicos[0]?.id}`}
      // What the back-end refuses, it refuses every version of the app.
      semAvisoDeAtualizacao={mensagem !== translate('falha_inesperada_vincular_servico')}
    >
      <View style={estilos.botoes}>
        {aoCriarPlano && (
          <Botao labelStyle={estilos.claro} onPress={aoCriarPlano}>
            {translate('criar_plano')}
          </Botao>
        )}
        {planos.length > 1 && (
          <Botao labelStyle={estilos.claro} onPress={() => enviar({ caso: 'EscolherOutroPlanoEvent' })}>
            {translate('selecionar_outro_plano')}
          </Botao>
        )}
        <Botao mode="contained" onPress={() => enviar({ caso: 'VincularServicosAoPlanoEvent', idPlano })}>
          {translate('tentar_novamente')}
        </Botao>
      </View>
    </ResultadoContainer>
  );
}

const estilos = StyleSheet.create({
  botoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8, paddingTop: 8 },
  claro: { color: AppPalette.branco },
});
