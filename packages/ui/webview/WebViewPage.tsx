/*
 * Connects a `WebViewBloc` to the web view on the screen. The bloc's state decides which address
 * the web view loads and whether a cover hides it; the web view's callbacks return to the bloc as
 * events. Scripts take another path: the bloc runs them through `controle`, which points to the
 * current web view, so they never pass through the state. The web view stays mounted behind the
 * cover, because the login happens there and people may have typed something.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAoAbrir, useBlocDaTela, useDoEscopo, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { cookiesDaVisaoWeb } from '#/platform/cookiesDaVisaoWeb';
import { VisaoWeb } from '#/platform/VisaoWeb';
import type { ControleDaVisaoWeb } from '#/platform/VisaoWeb.tipos';
import { AcaoDaBarra, AcaoVoltar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { navegador, voltar } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { escondidoSe } from '#/ui/sobreposicoes/escondidoSe';
import { acessoWeb } from './AcessoWeb';
import type { ArgumentosDaWebView } from './destinoNaWeb';
import { entregarArquivo } from './entregarArquivo';
import { LOGIN_RECUSADO } from './scriptsDeLogin';
import { WebViewBloc, type WebViewState } from './WebViewBloc';

/** Shows a page of the web system in the app. */
export function WebViewPage() {
  const argumentos = useRoute<RouteProp<{ '/webview': ArgumentosDaWebView }, '/webview'>>().params;
  const { titulo, usaQToken = false } = argumentos;
  const { pessoa, qtoken } = useDoEscopo(acessoWeb);
  const { bottom } = useSafeAreaInsets();
  // Shared by the bloc, which runs scripts and clears the cache through it, and by the back
  // button.
  const controle = useRef<ControleDaVisaoWeb>(null);
  const bloc = useBlocDaTela(
    (ler) =>
      new WebViewBloc({
        raiz: ler(ClienteAberto).enderecoDoBackend,
        argumentos,
        acesso: ler(acessoWeb),
        conexao: ler(ConnectivityService),
        cookies: cookiesDaVisaoWeb,
        visao: {
          // Looks up the web view at the moment of the call: the bloc exists before the first one,
          // and another attempt to log in replaces it. If there is none yet, nothing happens.
          executar: (script) => controle.current?.executar(script),
          limparCache: () => controle.current?.limparCache(),
        },
      }),
  );
  const [state, enviar] = useEstado(bloc);
  // The bloc loads nothing by itself; this event starts the first attempt.
  useAoAbrir(() => enviar({ caso: 'AbrirPaginaEvent' }));

  const { usuario } = pessoa.state;
  // Agency users get the button on every page, others only where the arguments ask for it. Without
  // a known user, or without an authenticator in the scope, there is no button.
  const comQToken = usuario !== undefined && (usuario.usuarioAgencia || usaQToken);
  // An open page is covered, too, when the connection is lost, and appears again unchanged when it
  // returns.
  const coberta = state.semConexao || state.caso !== 'PaginaAberta';
  return (
    <View style={estilos.tela}>
      <BarraDoApp>
        {navegador.canGoBack() && (
          <AcaoVoltar
            aoTocar={() => {
              // Comes before leaving, while the web view is still on the screen to do it.
              controle.current?.limparCache();
              voltar();
            }}
          />
        )}
        <TituloDaBarra texto={titulo} />
        {qtoken && comQToken && <AcaoDaBarra nome="vpn-key" rotulo="QToken" aoTocar={qtoken.abrir} />}
      </BarraDoApp>
      <View style={[estilos.tela, { marginBottom: bottom }]}>
        {state.visao && (
          <View style={estilos.tela} {...escondidoSe(coberta)}>
            <VisaoWeb
              key={state.visao.numero}
              // React takes refs away from a covered screen, but people may still be logged in there.
              ref={(visao) => {
                // With a new key, React first passes null for the old web view and then the new
                // one. Ignoring null keeps the last one, so the renewal's script still finds it.
                controle.current = visao ?? controle.current;
              }}
              {...state.visao}
              titulo={titulo}
              textosDoArquivo={{
                baixando: translate('baixando_arquivo'),
                semPermissao: translate('sem_permissao_para_baixar'),
              }}
              aoComecar={() => enviar({ caso: 'CarregamentoEvent', fase: 'comecou' })}
              aoTerminar={() => enviar({ caso: 'CarregamentoEvent', fase: 'terminou' })}
              aoFalhar={(erro) => enviar({ caso: 'CarregamentoEvent', fase: 'falhou', erro })}
              aoBaixar={entregarArquivo}
              aoEscrever={(texto) => {
                // Pages can write any text; these two have a meaning here and the rest is ignored.
                if (texto === 'ModalQTokenAberto') enviar({ caso: 'QTokenPedidoEvent' });
                // A refused login loads like any other page, so the web view wouldn't report a
                // failure. During the login this one ends the attempt at once instead of after 60
                // seconds.
                if (texto === LOGIN_RECUSADO) enviar({ caso: 'CarregamentoEvent', fase: 'falhou' });
              }}
            />
          </View>
        )}
        {coberta && (
          <Capa state={state} titulo={titulo} aoTentar={() => enviar({ caso: 'AbrirPaginaEvent' })} />
        )}
      </View>
    </View>
  );
}

interface CapaProps {
  /**
   * A missing connection comes first, even after a failure: a button to retry wouldn't help then.
   * After that comes the failure, and everything else is loading.
   */
  readonly state: WebViewState;
  readonly titulo: string;
  /**
   * Starts over with two new attempts to log in, each in a new web view.
   */
  readonly aoTentar: () => void;
}

/** Covers the page while it loads, has failed or has no connection. */
function Capa({ state: { semConexao, mensagem, caso }, titulo, aoTentar }: CapaProps) {
  const { primaria } = usePaleta();
  return (
    <View style={[StyleSheet.absoluteFill, estilos.capa]}>
      {semConexao ? (
        <ConteudoComImagem
          imagem="sem_conexao"
          titulo={preencherParametros(translate('sem_conexao_webview'), [titulo])}
        />
      ) : caso === 'FalhaAoAbrirPagina' ? (
        <ConteudoComImagem
          imagem="falha_carregar_pagina"
          titulo={mensagem && translate(mensagem)}
          rodape={
            <Botao mode="contained" onPress={aoTentar}>
              {translate('tentar_novamente')}
            </Botao>
          }
        />
      ) : (
        <IndicadorDeCarregamento cor={primaria} tamanho={100} />
      )}
    </View>
  );
}

/**
 * The cover fills only the area below the bar, so people can always go back. Its background hides
 * the page behind it.
 */
const estilos = StyleSheet.create({
  tela: { flex: 1 },
  capa: { justifyContent: 'center', padding: 16, backgroundColor: AppPalette.branco },
});
