/*
 * Merges the Portuguese texts into one flat table. It is also the model for the other languages,
 * since the type of every translation key is taken from it.
 */
import autenticacaoPt from '#/core/assets/i18n/autenticacao/pt-br.json';
import autorizacoesPt from '#/core/assets/i18n/autorizacoes/pt-br.json';
import chatPt from '#/core/assets/i18n/chat/pt-br.json';
import conferenciaPt from '#/core/assets/i18n/conferencia/pt-br.json';
import pagamentosPt from '#/core/assets/i18n/pagamentos/pt-br.json';
import politicasPt from '#/core/assets/i18n/planos/politicas/pt-br.json';
import planosPt from '#/core/assets/i18n/planos/pt-br.json';
import raizPt from '#/core/assets/i18n/pt-br.json';
import rankingPt from '#/core/assets/i18n/ranking/pt-br.json';
import servicosPt from '#/core/assets/i18n/servicos/pt-br.json';

/**
 * Removing a key here makes each translate call that names it fail to compile, even if the other
 * languages still have it.
 */
export const ptBr = {
  ...raizPt,
  ...servicosPt,
  ...planosPt,
  ...politicasPt,
  ...autenticacaoPt,
  ...chatPt,
  ...autorizacoesPt,
  ...conferenciaPt,
  ...pagamentosPt,
  ...rankingPt,
};
