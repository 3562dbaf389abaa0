import { translate } from '#/core/i18n/traducoes';
import { ehViolada, politicasParaExibir } from '#/features/planos/plano/abas/politicas/politicasDoPlano';
import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { Plano } from '#/models/planos';
import { politicaBloqueadaSemDesbloqueio } from '#/models/politicas';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { abrirRota, navegador, substituirRota } from '#/ui/navegacao';
import type { ModoDaSolicitacao } from './modoDaSolicitacao';

interface Solicitacao {
  readonly plano: Plano;
  readonly modo: ModoDaSolicitacao;
  /** Where expenses are on the screen, they get their payment methods first. */
  readonly completarDespesas: boolean;
  /** Of the plan's bloc, where one shows the plan. */
  readonly enviar?: ((evento: PlanoEvent) => void) | undefined;
}

/** Has people complete what a plan lacks, then sends them to the screen where it goes to its approvers. */
export async function verificarPendenciasESolicitar({
  plano,
  modo,
  completarDespesas,
  enviar,
}: Solicitacao): Promise<void> {
  const { id: idPlano } = plano;
  const { titulo } = modo;
  const pendencia = pendenciaDasPoliticas(plano);
  if (completarDespesas && plano.despesasSemFormaDePagamento.length > 0) {
    const completas = await abrirRota('/editar_despesas_sem_forma_de_pagamento', { idPlano, titulo });
    if (!completas && !pendencia) return;
  }
  if (pendencia) {
    if (await mostrarDialogoDescricao({ descricao: translate(pendencia) })) abrirPoliticas(idPlano);
    return;
  }
  if (modo.confirmacao && !(await mostrarDialogoDescricao({ descricao: translate(modo.confirmacao) })))
    return;
  // It may lead on to a page of the web application.
  enviar?.({ caso: 'PausarSincronizacaoDoPlanoEvent' });
  await abrirRota('/solicitar_autorizacao_ou_prestar_contas', { idPlano, titulo });
  enviar?.({ caso: 'RetomarSincronizacaoDoPlanoEvent' });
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
