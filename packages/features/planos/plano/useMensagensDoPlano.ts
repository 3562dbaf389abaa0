/*
 * Turns the states of a plan's bloc into messages, and a cancellation that met obstacles into a
 * display of these. Two hooks listen to the same bloc: the first deals only with the obstacles,
 * the second gets tables from a state's case to its message. An entry is a fixed kind and
 * translation key, or a function such as `falha` that reads the state and may return undefined.
 */
import { useAoMudar } from '#/base/react';
import { ocultarSnackBarAtual, useMensagens } from '#/ui/mensagens/mensagens';
import { telaEstaLivre } from '#/ui/sobreposicoes/sobreposicoes';
import { exibirImpedimentos } from './exibirImpedimentos';
import type { PlanoBloc } from './PlanoBloc';
import type { PlanoState } from './PlanoState';

/** Says why an action has failed. Over the plan may lie another expense: there, the message that names it stays. */
const falha = (estado: PlanoState) =>
  estado.plano && estado.motivo && telaEstaLivre()
    ? (['falha', estado.motivo, estado.recusa ?? ''] as const)
    : undefined;

/** Shows messages on actions whose results people wouldn't see otherwise. */
export function useMensagensDoPlano(bloc: PlanoBloc): void {
  useAoMudar(bloc, (estado) => {
    // A failed cancellation without obstacles stops here too; the last entry of the tables below
    // covers it.
    if (estado.caso !== 'PlanoFalhaAoCancelar' || !estado.impedimentos) return;
    // The plan isn't being cancelled any more.
    ocultarSnackBarAtual();
    // Not awaited: the listener returns while the obstacles are still on display.
    void exibirImpedimentos(estado.impedimentos);
  });
  useMensagens(
    bloc,
    { PlanoFalhaAoSincronizar: ['falha', 'falha_sincronizar_planos'], PlanoSincronizado: null },
    {
      PlanoDespesaNaoExcluivel: ['falha', 'condicao_exclusao_de_despesa'],
      PlanoFalhaAoExcluirDespesa: falha,
      PlanoDespesaExcluida: null,
    },
    {
      PlanoInexistente: ['aviso', 'plano_inexistente'],
      PlanoSemConexao: ['aviso', 'usuario_sem_internet'],
      PlanoPoliticaJustificada: ['sucesso', 'sucesso_justificar_politica'],
      PlanoJustificativaRemovida: ['sucesso', 'sucesso_remover_justificativa_politica'],
      PlanoFalhaAoJustificarPolitica: falha,
      PlanoPoliticaDesbloqueada: ['sucesso', 'sucesso_desbloquear_politica'],
      PlanoFalhaAoDesbloquearPolitica: falha,
      PlanoFechando: ['progresso', 'fechar_plano_progresso'],
      PlanoFechado: ['sucesso', 'fechar_plano_sucesso'],
      PlanoFalhaAoFechar: falha,
      PlanoReabrindo: ['progresso', 'reabrir_plano_progresso'],
      PlanoReaberto: ['sucesso', 'reabrir_plano_sucesso'],
      PlanoFalhaAoReabrir: falha,
      PlanoCancelando: ['progresso', 'cancelar_plano_progresso'],
      PlanoCancelado: ['sucesso', 'cancelar_plano_sucesso'],
      // With obstacles this gives undefined, because the hook above already shows them and the
      // failure would be told twice. Otherwise `falha` decides, which needs a plan, a reason and a
      // free screen.
      PlanoFalhaAoCancelar: (estado) => (estado.plano && estado.impedimentos ? undefined : falha(estado)),
    },
  );
}
