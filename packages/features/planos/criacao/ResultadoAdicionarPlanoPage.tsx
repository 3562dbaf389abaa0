/*
 * Turns the state of the bloc that creates a plan into a result screen: progress while the request
 * runs, success once the plan exists, and otherwise a failure or warning with buttons. Closing
 * goes through `fechar`, while going back and trying again are sent as events to the same bloc,
 * whose next state then changes this screen.
 */
import { useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { AdicionarPlanoBloc } from './AdicionarPlanoBloc';

export function ResultadoAdicionarPlanoPage({ bloc }: { readonly bloc: AdicionarPlanoBloc }) {
  const [{ caso, semResposta = false, motivo }, enviar] = useEstado(bloc);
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
  // Every remaining state ends up here. Without a response, nobody knows whether the plan was
  // created, so this warns under the plan's title rather than reporting a failure. Otherwise the
  // subtitle is the lack of a connection, then the reason given, then the title if there is no
  // reason.
  const falha = semResposta
    ? ({ tipo: 'Alerta', titulo, subtitulo: translate('sem_resposta') } as const)
    : ({
        tipo: 'Falha',
        titulo: translate('falha_criar_plano'),
        subtitulo: semConexao ? translate('usuario_sem_internet') : (motivo ?? titulo),
      } as const);
  return (
    <ResultadoContainer
      {...falha}
      outras={[
        { rotulo: translate('sair'), aoTocar: () => fechar() },
        // If the plan exists already, changing it here would make a second one.
        !semResposta && { rotulo: translate('voltar'), aoTocar: () => enviar({ caso: 'VoltarEvent' }) },
      ]}
      principal={{
        rotulo: translate('tentar_novamente'),
        aoTocar: () => enviar({ caso: 'CriarPlanoEvent' }),
      }}
    />
  );
}
