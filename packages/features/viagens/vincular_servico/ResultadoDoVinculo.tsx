import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { formatarDataHora } from '#/ui/formatadores';
import type { VincularServicoBloc } from './VincularServicoBloc';

interface ResultadoDoVinculoProps {
  readonly bloc: VincularServicoBloc;
  readonly aoCriarPlano: (() => void) | undefined;
}

/** Rides are known by their time: the app shows their numbers nowhere. */
const nomeDoServico = ({ id, ehCorrida, dataPedido }: ServicoDoPlano): string =>
  ehCorrida && dataPedido
    ? `${translate('detalhes_da_corrida')} · ${formatarDataHora(dataPedido)}`
    : `${translate('servico')} #${id}`;

/** Says whether the trips were linked to the chosen plan. After a failure, it offers what else people can do. */
export function ResultadoDoVinculo({ bloc, aoCriarPlano }: ResultadoDoVinculoProps) {
  const [{ caso, planos, servicos, idPlano = 0, mensagem = '', semResposta, recusa }, enviar] =
    useEstado(bloc);
  if (caso === 'VinculandoServicosState') {
    return <ResultadoContainer tipo="Progresso" titulo={translate('vinculando_servico')} />;
  }
  if (caso === 'ServicosVinculadosState') {
    return <ResultadoContainer tipo="Sucesso" titulo={translate('servico_vinculado_sucesso')} />;
  }
  // A trip that already has a plan can't be linked to another one either.
  const outroPlanoServe = recusa !== 'ServicoJaExistente';
  const semConexao = caso === 'VincularServicoSemConexaoState';
  // The first trip that is left is the one that failed; those before it were linked.
  const [naoVinculado] = servicos;
  return (
    <ResultadoContainer
      tipo={semResposta ? 'Alerta' : 'Falha'}
      titulo={semConexao ? translate('usuario_sem_internet') : mensagem}
      subtitulo={naoVinculado && nomeDoServico(naoVinculado)}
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
