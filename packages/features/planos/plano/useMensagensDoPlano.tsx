/*
 * Shows a message for those cases of a plan's state that have an entry in one table. Small
 * factories build the entries for progress, success and failure from a translation key, and
 * ready-made functions serve the synchronization and the missing connection. The hook looks up the
 * new case whenever the bloc's state changes and runs what it finds.
 */
import { useAoMudar } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import {
  exibirSincronizacaoFinalizada,
  exibirSincronizando,
  exibirSnackBar,
  exibirSnackBarFalha,
  exibirSnackBarSemInternet,
  exibirSnackBarSucesso,
} from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import type { PlanoBloc } from './PlanoBloc';
import type { PlanoState } from './PlanoState';

/**
 * Returns a function, as do the two factories below. So `translate` runs when the message is
 * shown, not when the table is built on import, and the text follows the translations in force at
 * that moment.
 */
const emAndamento = (chave: ChaveDeTraducao) => () =>
  exibirSnackBar(translate(chave), {
    icone: <IndicadorDeCarregamento cor={AppPalette.sobrePrimaria} tamanho={24} />,
  });
const sucesso = (chave: ChaveDeTraducao) => () => exibirSnackBarSucesso(translate(chave), { icone: 'check' });
const falha = (chave: ChaveDeTraducao) => () =>
  exibirSnackBarFalha(translate(chave), { icone: 'error-outline' });

/** What people are told; of all else they see the result. */
const MENSAGENS: Readonly<Partial<Record<PlanoState['caso'], () => void>>> = {
  PlanoSincronizando: exibirSincronizando,
  PlanoSincronizado: exibirSincronizacaoFinalizada,
  PlanoFalhaAoSincronizar: falha('falha_sincronizar_planos'),
  PlanoSemConexao: exibirSnackBarSemInternet,
  PlanoDespesaNaoExcluivel: falha('condicao_exclusao_de_despesa'),
  PlanoFalhaAoExcluirDespesa: falha('falha_excluir_despesa'),
  PlanoPoliticaJustificada: sucesso('sucesso_justificar_politica'),
  PlanoJustificativaRemovida: sucesso('sucesso_remover_justificativa_politica'),
  PlanoFalhaAoJustificarPolitica: falha('falha_justificar_politica'),
  PlanoPoliticaDesbloqueada: sucesso('sucesso_desbloquear_politica'),
  PlanoFalhaAoDesbloquearPolitica: falha('falha_desbloquear_politica'),
  PlanoFechando: emAndamento('fechar_plano_progresso'),
  PlanoFechado: sucesso('fechar_plano_sucesso'),
  PlanoFalhaAoFechar: falha('fechar_plano_falha'),
  PlanoReabrindo: emAndamento('reabrir_plano_progresso'),
  PlanoReaberto: sucesso('reabrir_plano_sucesso'),
  PlanoFalhaAoReabrir: falha('reabrir_plano_falha'),
  PlanoCancelando: emAndamento('cancelar_plano_progresso'),
  PlanoCancelado: sucesso('cancelar_plano_sucesso'),
  PlanoFalhaAoCancelar: falha('cancelar_plano_falha'),
};

/**
 * Only `caso` is used: a failure gives the same text whatever reason the state carries. The table
 * is partial, so `?.()` is needed for cases without an entry, which pass silently.
 */
export const useMensagensDoPlano = (bloc: PlanoBloc): void =>
  useAoMudar(bloc, ({ caso }) => MENSAGENS[caso]?.());
