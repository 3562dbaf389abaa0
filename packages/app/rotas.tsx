import type { ComponentType } from 'react';
import { ClimaPage } from '#/features/assistente_de_viagem/clima/ClimaPage';
import { QuelvarGoPage } from '#/features/assistente_de_viagem/quelvar_go/QuelvarGoPage';
import { DetalhesTrajetoPage } from '#/features/assistente_de_viagem/trajeto/DetalhesTrajetoPage';
import { LoginPage } from '#/features/autenticacao/login/LoginPage';
import { PerfilPage } from '#/features/autenticacao/perfil/PerfilPage';
import { AlterarSenhaPage } from '#/features/autenticacao/senha/AlterarSenhaPage';
import { AutorizacoesAjudaPage } from '#/features/autorizacoes/ajuda/AutorizacoesAjudaPage';
import { AutorizacoesPage } from '#/features/autorizacoes/lista/AutorizacoesPage';
import { SolicitarAutorizacaoOuPrestarContasPage } from '#/features/autorizacoes/solicitacao/SolicitarAutorizacaoOuPrestarContasPage';
import { AutorizacoesTravelPage } from '#/features/autorizacoes/travel/AutorizacoesTravelPage';
import { ConversaPage } from '#/features/chat_ranking/conversa/ConversaPage';
import { ConversasPage } from '#/features/chat_ranking/conversas/ConversasPage';
import { NovaConversaPage } from '#/features/chat_ranking/nova_conversa/NovaConversaPage';
import { RankingPage } from '#/features/chat_ranking/ranking/RankingPage';
import { PlanosConferenciaPage } from '#/features/conferencia_pagamentos/conferencia/PlanosConferenciaPage';
import { PagamentosPage } from '#/features/conferencia_pagamentos/pagamentos/PagamentosPage';
import { DespesasSemFormaDePagamentoPage } from '#/features/despesas/sem_forma_de_pagamento/DespesasSemFormaDePagamentoPage';
import { PlanosPage } from '#/features/planos/lista/PlanosPage';
import { PlanoScreen } from '#/features/planos/plano/PlanoScreen';
import { DisponibilidadePage } from '#/features/viagens/disponibilidade/DisponibilidadePage';
import { MinhasViagensPage } from '#/features/viagens/minhas_viagens/MinhasViagensPage';
import { VincularServicoPage } from '#/features/viagens/vincular_servico/VincularServicoPage';
import type { NomeDaRota } from '#/ui/navegacao';
import { WebViewPage } from '#/ui/webview/WebViewPage';
import type { NomeDaAba } from './home/casca/abas';
import { HomePage } from './home/HomePage';
import { HomeShell } from './home/HomeShell';
import { AguardeInicialPage } from './inicio/AguardeInicialPage';
import { ErroCarregamentoPage } from './inicio/ErroCarregamentoPage';
import { LeituraDeQrCode } from './LeituraDeQrCode';

/** The main screens keep the tabs below them. */
const comAbas = (aba: NomeDaAba, Tela: ComponentType) => () => (
  <HomeShell aba={aba}>
    <Tela />
  </HomeShell>
);

/** Which screen opens under which name. */
export const rotas: Readonly<Record<NomeDaRota, ComponentType>> = {
  '/': AguardeInicialPage,
  '/erro': ErroCarregamentoPage,
  '/home': HomePage,
  '/login': LoginPage,
  '/webview': WebViewPage,
  '/qr_code_scan': LeituraDeQrCode,
  '/autorizacoes': AutorizacoesPage,
  '/autorizacoes_ajuda': AutorizacoesAjudaPage,
  '/planos': comAbas('planos', PlanosPage),
  '/editar_despesas_sem_forma_de_pagamento': DespesasSemFormaDePagamentoPage,
  '/plano': comAbas('planos', PlanoScreen),
  '/servicos': comAbas('servicos', MinhasViagensPage),
  '/autorizacoes_travel': AutorizacoesTravelPage,
  '/chats': ConversasPage,
  '/chat_new': NovaConversaPage,
  '/chat': ConversaPage,
  '/planosConferencia': PlanosConferenciaPage,
  '/pagamentos': PagamentosPage,
  '/quelvar_go': QuelvarGoPage,
  '/alterar_senha': AlterarSenhaPage,
  '/ranking': RankingPage,
  '/vincular_servico': VincularServicoPage,
  '/perfil': PerfilPage,
  '/clima': ClimaPage,
  '/detalhes_trajeto': DetalhesTrajetoPage,
  '/solicitar_autorizacao_ou_prestar_contas': SolicitarAutorizacaoOuPrestarContasPage,
  '/disponibilidade': DisponibilidadePage,
};
