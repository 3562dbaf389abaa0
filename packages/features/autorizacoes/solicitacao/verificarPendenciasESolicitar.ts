import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { ehViolada, politicasParaExibir } from '#/features/planos/plano/abas/politicas/politicasDoPlano';
import type { Plano } from '#/models/planos';
import { politicaBloqueadaSemDesbloqueio } from '#/models/politicas';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { exibirSnackBarAviso } from '#/ui/mensagens/mensagens';
import { abrirRota, navegador, substituirRota } from '#/ui/navegacao';
import type { ModoDaSolicitacao } from './modoDaSolicitacao';

interface Solicitacao {
  readonly plano: Plano;
  readonly modo: ModoDaSolicitacao;
  /**
   * Whether people first have to choose a way of payment for their expenses. The screens that show expenses ask for it.
   */
  readonly completarDespesas: boolean;
}

/** Lets people add what a plan lacks, and then opens the screen that sends it to its approvers. */
export async function verificarPendenciasESolicitar(
  planos: PlanoRepository,
  { plano, modo, completarDespesas }: Solicitacao,
): Promise<void> {
  const { id: idPlano } = plano;
  const { titulo } = modo;
  const pendencia = pendenciaDasPoliticas(plano);
  if (completarDespesas && plano.despesasSemFormaDePagamento.length > 0) {
    const completas = await abrirRota('/editar_despesas_sem_forma_de_pagamento', { idPlano, titulo });
    if (typeof completas === 'string') {
      const texto = translate('despesas_com_outra_forma_de_pagamento');
      exibirSnackBarAviso(preencherParametros(texto, [completas]));
    }
    // Others may have changed the plan: then people look at it first.
    if (completas !== true && !pendencia) return;
  }
  if (pendencia) {
    if (await mostrarDialogoDescricao({ descricao: translate(pendencia) })) abrirPoliticas(idPlano);
    return;
  }
  if (modo.confirmacao && !(await mostrarDialogoDescricao({ descricao: translate(modo.confirmacao) })))
    return;
  // Don't fetch plans meanwhile: people may have to change theirs in the web application.
  planos.pausarSincronizacaoDosPlanos();
  await abrirRota('/solicitar_autorizacao_ou_prestar_contas', { idPlano, titulo });
  planos.retomarSincronizacaoDosPlanos();
}

function pendenciaDasPoliticas(plano: Plano) {
  const violadas = politicasParaExibir(plano).filter(ehViolada);
  if (violadas.some(politicaBloqueadaSemDesbloqueio)) return 'ha_politicas_bloqueadas_no_plano';
  const semJustificativa = violadas.some(
    ({ tratamento, justificativa }) => tratamento === 'Justifica' && !justificativa,
  );
  return semJustificativa ? 'ha_politicas_violadas_sem_justificativas_no_plano' : undefined;
}

function abrirPoliticas(idPlano: number): void {
  const argumentos = { idPlano, abrirEmPoliticas: true };
  if (navegador.getCurrentRoute()?.name === '/plano') substituirRota('/plano', argumentos);
  else void abrirRota('/plano', argumentos);
}
