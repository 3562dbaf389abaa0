import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import type { VincularServicoBloc } from './VincularServicoBloc';

interface ResultadoDoVinculoProps {
  readonly bloc: VincularServicoBloc;
  readonly aoCriarPlano: (() => void) | undefined;
}

/** How it went with the chosen plan, and what can be done with what it didn't take. */
export function ResultadoDoVinculo({ bloc, aoCriarPlano }: ResultadoDoVinculoProps) {
  const [{ caso, planos, servicos, idPlano = 0, mensagem = '', recusa }, enviar] = useEstado(bloc);
  if (caso === 'VinculandoServicosState') {
    return <ResultadoContainer tipo="Progresso" titulo={translate('vinculando_servico')} />;
  }
  if (caso === 'ServicosVinculadosState') {
    return <ResultadoContainer tipo="Sucesso" titulo={translate('servico_vinculado_sucesso')} />;
  }
  // What has a plan already fits no other.
  const outroPlanoServe = recusa !== 'ServicoJaExistente';
  const semConexao = caso === 'VincularServicoSemConexaoState';
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={semConexao ? translate('usuario_sem_internet') : mensagem}
      // Those before it are linked.
      subtitulo={`${translate('servico')} #${servicos[0]?.id}`}
      // What the back-end refuses, it refuses every version of the app.
      semAvisoDeAtualizacao={semConexao || recusa !== undefined}
      outras={[
        outroPlanoServe && aoCriarPlano && { rotulo: translate('criar_plano'), aoTocar: aoCriarPlano },
        outroPlanoServe &&
          planos.length > 1 && {
            rotulo: translate('selecionar_outro_plano'),
            aoTocar: () => enviar({ caso: 'EscolherOutroPlanoEvent' }),
          },
      ]}
      principal={
        recusa === undefined && {
          rotulo: translate('tentar_novamente'),
          aoTocar: () => enviar({ caso: 'VincularServicosAoPlanoEvent', idPlano }),
        }
      }
    />
  );
}
