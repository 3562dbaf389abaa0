import autenticacaoEn from '#/core/assets/i18n/autenticacao/en-gb.json';
import autenticacaoEs from '#/core/assets/i18n/autenticacao/es-es.json';
import autenticacaoPt from '#/core/assets/i18n/autenticacao/pt-br.json';
import autorizacoesEn from '#/core/assets/i18n/autorizacoes/en-gb.json';
import autorizacoesEs from '#/core/assets/i18n/autorizacoes/es-es.json';
import autorizacoesPt from '#/core/assets/i18n/autorizacoes/pt-br.json';
import chatEn from '#/core/assets/i18n/chat/en-gb.json';
import chatEs from '#/core/assets/i18n/chat/es-es.json';
import chatPt from '#/core/assets/i18n/chat/pt-br.json';
import conferenciaEn from '#/core/assets/i18n/conferencia/en-gb.json';
import conferenciaEs from '#/core/assets/i18n/conferencia/es-es.json';
import conferenciaPt from '#/core/assets/i18n/conferencia/pt-br.json';
import raizEn from '#/core/assets/i18n/en-gb.json';
import raizEs from '#/core/assets/i18n/es-es.json';
import pagamentosEn from '#/core/assets/i18n/pagamentos/en-gb.json';
import pagamentosEs from '#/core/assets/i18n/pagamentos/es-es.json';
import pagamentosPt from '#/core/assets/i18n/pagamentos/pt-br.json';
import planosEn from '#/core/assets/i18n/planos/en-gb.json';
import planosEs from '#/core/assets/i18n/planos/es-es.json';
import politicasEn from '#/core/assets/i18n/planos/politicas/en-gb.json';
import politicasEs from '#/core/assets/i18n/planos/politicas/es-es.json';
import politicasPt from '#/core/assets/i18n/planos/politicas/pt-br.json';
import planosPt from '#/core/assets/i18n/planos/pt-br.json';
import raizPt from '#/core/assets/i18n/pt-br.json';
import rankingEn from '#/core/assets/i18n/ranking/en-gb.json';
import rankingEs from '#/core/assets/i18n/ranking/es-es.json';
import rankingPt from '#/core/assets/i18n/ranking/pt-br.json';
import servicosEn from '#/core/assets/i18n/servicos/en-gb.json';
import servicosEs from '#/core/assets/i18n/servicos/es-es.json';
import servicosPt from '#/core/assets/i18n/servicos/pt-br.json';

const ptBr = {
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
const enGb = {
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
const esEs = {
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

/** Every text of the app. The compiler refuses a key that is not there, and a language that lacks one. */
export const tabelas = { 'pt-br': ptBr, 'en-gb': enGb, 'es-es': esEs } satisfies Readonly<
  Record<string, Readonly<Record<keyof typeof ptBr, string>>>
>;
