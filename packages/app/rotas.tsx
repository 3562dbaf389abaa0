/*
 * Ties route names to screens in two places: a type-level list of the arguments that screens take,
 * and the table `rotas` with a function that gives the component. The list is merged into
 * '#/ui/navegacao' and exists for the type checker alone, while the table is there at run time.
 * Both use the same paths as keys, such as '/plano', and have to change together. Among these
 * names, `rotaDoEstado` picks '/', '/erro', '/login' or '/home' as the bottom of the stack.
 */
import type { ComponentType } from 'react';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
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
import { VoosDisponiveisPage } from '#/features/viagens/disponibilidade/VoosDisponiveisPage';
import { VincularServicoPage } from '#/features/viagens/vincular_servico/VincularServicoPage';
import type { Lugar } from '#/models/corridas';
import type { BuscaDeVoos } from '#/models/disponibilidade';
import type { Plano } from '#/models/planos';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';
import { QrCodeScannerPage } from '#/ui/componentes/lerQrCode';
import type { NomeDaRota } from '#/ui/navegacao';
import type { ArgumentosDaWebView } from '#/ui/webview/destinoNaWeb';
import { WebViewPage } from '#/ui/webview/WebViewPage';
import type { NomeDaAba } from './home/casca/abas';
import { HomePage } from './home/HomePage';
import { ServicosPage } from './home/ServicosPage';
import { AguardeInicialPage } from './inicio/AguardeInicialPage';
import { ErroCarregamentoPage } from './inicio/ErroCarregamentoPage';

/**
 * An entry of the table. `tela` has to be called to get the component, which is typed as one
 * without props of its own. The other two fields may be left out: '/planos' and '/plano' both mark
 * the tab 'planos', '/home' names no tab here, and '/perfil' alone sets `cuidaDoIdioma`. That flag
 * is typed as true, so a screen without it omits the field instead of writing false.
 */
interface Rota {
  /** A function that gives the screen's component, so that its code is only loaded when people first open it. */
  readonly tela: () => ComponentType;
  /** For main screens: the tab that is marked below them. */
  readonly aba?: NomeDaAba;
  /** For screens that hold `NoIdiomaAtual` themselves, below what people type: it stays when the language changes. */
  readonly cuidaDoIdioma?: true;
}

/**
 * Adds keys to that module's `TelasDoApp` rather than declaring a new interface; TypeScript treats
 * it so because this file has imports and is a module itself. The type behind a key is the
 * screen's argument. Plain undefined means that it takes none, as with '/ranking'. An object or
 * undefined means that the argument may be missing, as with '/home'. An object alone, as with
 * '/chat', is required. A new screen also needs its entry in `rotas`, whose Record type rejects a
 * table that lacks a name or has an unknown one.
 */
declare module '#/ui/navegacao' {
  /** The arguments of each screen. */
  interface TelasDoApp {
    '/': undefined;
    '/erro': undefined;
    '/home': { readonly abrirPesquisaUniversal?: boolean } | undefined;
    '/login': undefined;
    '/webview': ArgumentosDaWebView;
    /** Takes a hint on where to find the code. Its result is the code's text. */
    '/qr_code_scan': { readonly dialogo_ajuda: string | undefined };
    /** Takes the plan that should be seen first. */
    '/autorizacoes': { readonly idPlano: number } | undefined;
    '/autorizacoes_ajuda': undefined;
    '/planos': undefined;
    /** Its result is true once all expenses have a way of payment. */
    '/editar_despesas_sem_forma_de_pagamento': { readonly idPlano: number; readonly titulo: ChaveDeTraducao };
    '/plano': {
      /**
       * Optional like `plano` below, so the type accepts one of them, both or neither, and the
       * screen can't count on either being there.
       */
      readonly idPlano?: number;
      /** The plan itself, if the caller has it. */
      readonly plano?: Plano;
      /**
       * Independent of the next flag: the type lets a caller set both at once, or leave both out.
       */
      readonly abrirEmDespesas?: boolean;
      readonly abrirEmPoliticas?: boolean;
    };
    '/servicos': undefined;
    '/autorizacoes_travel': undefined;
    '/chats': undefined;
    '/chat_new': undefined;
    '/chat': { readonly idConversa: string };
    /** Takes a plan to open at once. */
    '/planosConferencia': { readonly idPlano: number } | undefined;
    '/pagamentos': undefined;
    /** Takes the destination, if it is known. */
    '/quelvar_go': { readonly destino: Lugar } | undefined;
    '/alterar_senha': { readonly ehSenhaExpirada: boolean };
    '/ranking': undefined;
    '/vincular_servico': { readonly servicos: readonly ServicoDoPlano[] };
    '/perfil': undefined;
    '/clima': VooDaRota;
    '/detalhes_trajeto': VooDaRota;
    '/solicitar_autorizacao_ou_prestar_contas': {
      /**
       * Required, unlike in '/plano': this screen is given the id and no plan object.
       */
      readonly idPlano: number;
      /**
       * A translation key, as `translate` takes it, not finished text. Callers pass it
       * untranslated.
       */
      readonly titulo: ChaveDeTraducao;
    };
    '/disponibilidade': undefined;
    '/voos_disponiveis': BuscaDeVoos;
  }
}

/** The component of each screen. */
export const rotas: Readonly<Record<NomeDaRota, Rota>> = {
  '/': { tela: () => AguardeInicialPage },
  '/erro': { tela: () => ErroCarregamentoPage },
  '/home': { tela: () => HomePage },
  '/login': { tela: () => LoginPage },
  '/webview': { tela: () => WebViewPage },
  '/qr_code_scan': { tela: () => QrCodeScannerPage },
  '/autorizacoes': { tela: () => AutorizacoesPage },
  '/autorizacoes_ajuda': { tela: () => AutorizacoesAjudaPage },
  '/planos': { tela: () => PlanosPage, aba: 'planos' },
  '/editar_despesas_sem_forma_de_pagamento': { tela: () => DespesasSemFormaDePagamentoPage },
  '/plano': { tela: () => PlanoScreen, aba: 'planos' },
  '/servicos': { tela: () => ServicosPage, aba: 'servicos' },
  '/autorizacoes_travel': { tela: () => AutorizacoesTravelPage },
  '/chats': { tela: () => ConversasPage },
  '/chat_new': { tela: () => NovaConversaPage },
  '/chat': { tela: () => ConversaPage },
  '/planosConferencia': { tela: () => PlanosConferenciaPage },
  '/pagamentos': { tela: () => PagamentosPage },
  '/quelvar_go': { tela: () => QuelvarGoPage },
  '/alterar_senha': { tela: () => AlterarSenhaPage },
  '/ranking': { tela: () => RankingPage },
  '/vincular_servico': { tela: () => VincularServicoPage },
  '/perfil': { tela: () => PerfilPage, cuidaDoIdioma: true },
  '/clima': { tela: () => ClimaPage },
  '/detalhes_trajeto': { tela: () => DetalhesTrajetoPage },
  '/solicitar_autorizacao_ou_prestar_contas': { tela: () => SolicitarAutorizacaoOuPrestarContasPage },
  '/disponibilidade': { tela: () => DisponibilidadePage },
  '/voos_disponiveis': { tela: () => VoosDisponiveisPage },
};
