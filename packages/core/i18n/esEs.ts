/*
 * Merges the Spanish texts of the root file and of the areas into the flat table that tabelas
 * gives for "es-es".
 */
import autenticacaoEs from '#/core/assets/i18n/autenticacao/es-es.json';
import autorizacoesEs from '#/core/assets/i18n/autorizacoes/es-es.json';
import chatEs from '#/core/assets/i18n/chat/es-es.json';
import conferenciaEs from '#/core/assets/i18n/conferencia/es-es.json';
import raizEs from '#/core/assets/i18n/es-es.json';
import pagamentosEs from '#/core/assets/i18n/pagamentos/es-es.json';
import planosEs from '#/core/assets/i18n/planos/es-es.json';
import politicasEs from '#/core/assets/i18n/planos/politicas/es-es.json';
import rankingEs from '#/core/assets/i18n/ranking/es-es.json';
import servicosEs from '#/core/assets/i18n/servicos/es-es.json';

/**
 * A key that ptBr has and this table lacks stops tabelas from compiling, so a new text must be
 * added to the Spanish files too.
 */
export const esEs = {
  ...raizEs,
  ...servicosEs,
  ...planosEs,
  ...politicasEs,
  ...autenticacaoEs,
  ...chatEs,
  ...autorizacoesEs,
  ...conferenciaEs,
  ...pagamentosEs,
  ...rankingEs,
};
