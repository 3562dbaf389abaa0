import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import { useMensagens } from '#/ui/mensagens/mensagens';
import type { PlanoBloc } from './PlanoBloc';
import type { PlanoState } from './PlanoState';

/** Says why an action has failed; without a reason, only that it has. */
const falha = (texto: ChaveDeTraducao) => (estado: PlanoState) =>
  ['falha', (estado.plano && estado.motivo) ?? texto] as const;

/** Shows messages on actions whose results people wouldn't see otherwise. */
export const useMensagensDoPlano = (bloc: PlanoBloc): void =>
  useMensagens(
    bloc,
    { PlanoFalhaAoSincronizar: ['falha', 'falha_sincronizar_planos'], PlanoSincronizado: null },
    {
      PlanoDespesaNaoExcluivel: ['falha', 'condicao_exclusao_de_despesa'],
      PlanoFalhaAoExcluirDespesa: falha('falha_excluir_despesa'),
      PlanoDespesaExcluida: null,
    },
    {
      PlanoInexistente: ['aviso', 'plano_inexistente'],
      PlanoSemConexao: ['aviso', 'usuario_sem_internet'],
      PlanoPoliticaJustificada: ['sucesso', 'sucesso_justificar_politica'],
      PlanoJustificativaRemovida: ['sucesso', 'sucesso_remover_justificativa_politica'],
      PlanoFalhaAoJustificarPolitica: ['falha', 'falha_justificar_politica'],
      PlanoPoliticaDesbloqueada: ['sucesso', 'sucesso_desbloquear_politica'],
      PlanoFalhaAoDesbloquearPolitica: ['falha', 'falha_desbloquear_politica'],
      PlanoFechando: ['progresso', 'fechar_plano_progresso'],
      PlanoFechado: ['sucesso', 'fechar_plano_sucesso'],
      PlanoFalhaAoFechar: falha('fechar_plano_falha'),
      PlanoReabrindo: ['progresso', 'reabrir_plano_progresso'],
      PlanoReaberto: ['sucesso', 'reabrir_plano_sucesso'],
      PlanoFalhaAoReabrir: falha('reabrir_plano_falha'),
      PlanoCancelando: ['progresso', 'cancelar_plano_progresso'],
      PlanoCancelado: ['sucesso', 'cancelar_plano_sucesso'],
      PlanoFalhaAoCancelar: falha('cancelar_plano_falha'),
    },
  );
