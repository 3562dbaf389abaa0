// Written by `npm run pictures`.
import atualizar_agora from '#/core/assets/imagens/atualizar_agora.png';
import ausencia_de_plano_elegivel from '#/core/assets/imagens/ausencia_de_plano_elegivel.png';
import ausencia_de_politicas_aba from '#/core/assets/imagens/ausencia_de_politicas_aba.png';
import autorizacoes_travel_falha from '#/core/assets/imagens/autorizacoes_travel_falha.png';
import autorizacoes_travel_vazio from '#/core/assets/imagens/autorizacoes_travel_vazio.png';
import avaliar_app from '#/core/assets/imagens/avaliar_app.png';
import busca_empty from '#/core/assets/imagens/busca_empty.png';
import calendar_zero from '#/core/assets/imagens/calendar_zero.png';
import camera_falha from '#/core/assets/imagens/camera_falha.png';
import checklist from '#/core/assets/imagens/checklist.png';
import conversas_vazio from '#/core/assets/imagens/conversas_vazio.png';
import falha_ao_criar_despesa from '#/core/assets/imagens/falha_ao_criar_despesa.png';
import falha_carregar_pagina from '#/core/assets/imagens/falha_carregar_pagina.png';
import galeria_sem_permissao from '#/core/assets/imagens/galeria_sem_permissao.png';
import home_carregamento_finalizado from '#/core/assets/imagens/home_carregamento_finalizado.png';
import localizacao from '#/core/assets/imagens/localizacao.png';
import localizacao_sem_permissao from '#/core/assets/imagens/localizacao_sem_permissao.png';
import logo_apple_maps from '#/core/assets/imagens/logo_apple_maps.png';
import logo_google_maps from '#/core/assets/imagens/logo_google_maps.png';
import logo_waze from '#/core/assets/imagens/logo_waze.png';
import minhas_viagens_vazio from '#/core/assets/imagens/minhas_viagens_vazio.png';
import minhas_viagens_vazio_quelvar from '#/core/assets/imagens/minhas_viagens_vazio_quelvar.png';
import mobilidade_urbana_vazio from '#/core/assets/imagens/mobilidade_urbana_vazio.png';
import pagamentos_falha from '#/core/assets/imagens/pagamentos_falha.png';
import pagamentos_vazio from '#/core/assets/imagens/pagamentos_vazio.png';
import plano_despesas_vazio from '#/core/assets/imagens/plano_despesas_vazio.png';
import plano_historico_vazio from '#/core/assets/imagens/plano_historico_vazio.png';
import plano_planejamento_vazio from '#/core/assets/imagens/plano_planejamento_vazio.png';
import plano_servicos_vazio from '#/core/assets/imagens/plano_servicos_vazio.png';
import ranking_coroa_quelvar from '#/core/assets/imagens/ranking_coroa_quelvar.png';
import ranking_espadas_quelvar from '#/core/assets/imagens/ranking_espadas_quelvar.png';
import ranking_ir_para_versus_quelvar from '#/core/assets/imagens/ranking_ir_para_versus_quelvar.png';
import ranking_trofeu_quelvar from '#/core/assets/imagens/ranking_trofeu_quelvar.png';
import ranking_versus_quelvar from '#/core/assets/imagens/ranking_versus_quelvar.png';
import sem_conexao from '#/core/assets/imagens/sem_conexao.png';
import warning_quelvar from '#/core/assets/imagens/warning_quelvar.png';

/** The illustrations, and the logos of map apps. */
export const imagens = {
  atualizar_agora,
  ausencia_de_plano_elegivel,
  ausencia_de_politicas_aba,
  autorizacoes_travel_falha,
  autorizacoes_travel_vazio,
  avaliar_app,
  busca_empty,
  calendar_zero,
  camera_falha,
  checklist,
  conversas_vazio,
  falha_ao_criar_despesa,
  falha_carregar_pagina,
  galeria_sem_permissao,
  home_carregamento_finalizado,
  localizacao,
  localizacao_sem_permissao,
  logo_apple_maps,
  logo_google_maps,
  logo_waze,
  minhas_viagens_vazio,
  minhas_viagens_vazio_quelvar,
  mobilidade_urbana_vazio,
  pagamentos_falha,
  pagamentos_vazio,
  plano_despesas_vazio,
  plano_historico_vazio,
  plano_planejamento_vazio,
  plano_servicos_vazio,
  ranking_coroa_quelvar,
  ranking_espadas_quelvar,
  ranking_ir_para_versus_quelvar,
  ranking_trofeu_quelvar,
  ranking_versus_quelvar,
  sem_conexao,
  warning_quelvar,
};
