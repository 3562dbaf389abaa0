/*
 * Tells people why a finished drive has no expense: a plain failure text, or, if there is no valid
 * plan, an alert from which they can create one. A new plan sends FinalizarTracking again, which
 * puts TrackingBloc back into TrackingFinalizando, and so DespesaPorKmSheet goes back to the
 * result page.
 */
import { DataHora } from '#/base/DataHora';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { usePodeCriarPlano } from '#/features/planos/criacao/usePodeCriarPlano';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { TrackingBloc } from './TrackingBloc';

/** Shown if the drive has ended, but couldn't become an expense. It waits on the device. */
export function FalhaDespesaPorKmPage() {
  const [{ caso }, enviar] = useBloc(TrackingBloc);
  const fechar = useFechar();
  const { podeCriarPlano, podeCriarAqui } = usePodeCriarPlano();
  // TrackingFalhaAoFinalizar and TrackingFalhaAoCriarDespesa share the general text; of the cases
  // in this branch, just the failed map has its own.
  if (caso !== 'TrackingSemPlanoValido') {
    const semMapa = caso === 'TrackingFalhaNaCriacaoDoMapa';
    return (
      <ResultadoContainer
        tipo="Falha"
        titulo={translate('falha_gerar_despesa_km_titulo')}
        subtitulo={translate(semMapa ? 'falha_criar_mapa_despesa_km' : 'falha_criar_despesa_km')}
      />
    );
  }
  // The event demands a fim, but a drive that already has its dataFinal keeps that one, so time
  // spent on creating the plan doesn't lengthen it.
  const aoCriarPlano = () => enviar({ caso: 'FinalizarTracking', fim: DataHora.agora() });
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={translate('falha_nao_existe_plano_valido_despesa_km_titulo')}
      subtitulo={translate(
        podeCriarPlano
          ? 'falha_nao_existe_plano_valido_despesa_km_subtitulo'
          : 'nenhum_plano_aberto_para_despesa',
      )}
      outras={[{ rotulo: translate('sair'), aoTocar: () => fechar() }]}
      principal={
        podeCriarAqui && {
          rotulo: translate('criar_plano'),
          aoTocar: () => abrirAdicionarPlano({ aoCriarPlano }),
        }
      }
    />
  );
}
