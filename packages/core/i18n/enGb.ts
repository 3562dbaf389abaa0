/*
 * Merges the English texts, one JSON file for the root and one for each area, into the flat table
 * that tabelas gives for "en-gb".
 */
import autenticacaoEn from '#/core/assets/i18n/autenticacao/en-gb.json';
import autorizacoesEn from '#/core/assets/i18n/autorizacoes/en-gb.json';
import chatEn from '#/core/assets/i18n/chat/en-gb.json';
import conferenciaEn from '#/core/assets/i18n/conferencia/en-gb.json';
import raizEn from '#/core/assets/i18n/en-gb.json';
import pagamentosEn from '#/core/assets/i18n/pagamentos/en-gb.json';
import planosEn from '#/core/assets/i18n/planos/en-gb.json';
import politicasEn from '#/core/assets/i18n/planos/politicas/en-gb.json';
import rankingEn from '#/core/assets/i18n/ranking/en-gb.json';
import servicosEn from '#/core/assets/i18n/servicos/en-gb.json';

/**
 * Of two equal keys the later spread would win silently. The test of tabelas refuses such
 * duplicates, so the order has no effect.
 */
export const enGb = {
  ...raizEn,
  ...servicosEn,
  ...planosEn,
  ...politicasEn,
  ...autenticacaoEn,
  ...chatEn,
  ...autorizacoesEn,
  ...conferenciaEn,
  ...pagamentosEn,
  ...rankingEn,
};
