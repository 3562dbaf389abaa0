import { NavigationContainer, useIsFocused } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { Fragment, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { useAoMudar, useBloc, useDoEscopo } from '#/base/react';
import { NoIdiomaAtual } from '#/core/i18n/NoIdiomaAtual';
import { UsuarioBloc, type UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AindaSemTela } from '#/platform/AindaSemTela';
import { TelaParada } from '#/platform/TelaParada';
import {
  abrirRotaSeNaoAtual,
  type NomeDaRota,
  navegador,
  type Rotas,
  trocarPilha,
  voltar,
} from '#/ui/navegacao';
import { ContextoDaSobreposicao, useFechavel } from '#/ui/sobreposicoes/contexto';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';
import { removerTodas } from '#/ui/sobreposicoes/sobreposicoes';
import { useBotaoVoltar } from '#/ui/useBotaoVoltar';
import { loginDe } from './escopos';
import { HomeShell } from './home/HomeShell';
import { Login } from './Login';
import { rotaDoEstado } from './rotaDoEstado';
import { rotas } from './rotas';
import { ServicosDoLogin } from './ServicosDoLogin';

const Pilha = createNativeStackNavigator<Rotas>();
const nomes = Object.keys(rotas) as NomeDaRota[];

const pedirNovaSenha = () => abrirRotaSeNaoAtual('/alterar_senha', { ehSenhaExpirada: true });

/** All screens. Each login makes new ones, with a scope of their own, so that nothing of the former user is left. */
export function Navegador() {
  const [state] = useBloc(UsuarioBloc);
  // Wait until it is known who uses the app: screens that are made now would be made again in a moment.
  if (state.statusAutenticacao === 'desconhecido') return <AindaSemTela />;
  const login = loginDe(state);
  if (!login) return <Telas login={login} />;
  return (
    <Login key={login} login={login}>
      <Telas login={login} />
    </Login>
  );
}

function Telas({ login }: { readonly login: string }) {
  const usuario = useDoEscopo(UsuarioBloc);
  const [inicial] = useState(() => rotaDoEstado(usuario.state));
  const atual = useRef(inicial);

  function navegarPorEstadoApp(state: UsuarioState) {
    // Another login will make new screens in a moment, which then choose the right one. The same holds for a change
    // before the screens are ready.
    if (loginDe(state) !== login || !navegador.isReady()) return;
    const rota = rotaDoEstado(state);
    if (rota !== atual.current) {
      atual.current = rota;
      trocarPilha(rota);
    }
    if (state.caso === 'deveAlterarSenha') pedirNovaSenha();
  }
  useAoMudar(usuario, navegarPorEstadoApp);

  function aoFicarPronto() {
    const { state } = usuario;
    navegarPorEstadoApp(state);
    // The back-end may have said that the password has expired before there were screens.
    if (state.caso === 'salvaUltimoAcesso' && state.usuario?.senhaExpirada) pedirNovaSenha();
  }

  return (
    <NavigationContainer ref={navegador} documentTitle={{ enabled: false }} onReady={aoFicarPronto}>
      <HospedeiroDeSobreposicoes>
        <Pilha.Navigator
          initialRouteName={inicial}
          // Otherwise, iOS 26 closes a half-filled web page at a swipe to the right anywhere on it, not only from the edge.
          screenOptions={{ headerShown: false, fullScreenGestureEnabled: false }}
          screenLayout={({ navigation, route, children }) => (
            <Tela nome={route.name} primeira={navigation.getState().routes[0]?.key === route.key}>
              {children}
            </Tela>
          )}
        >
          {nomes.map((nome) => (
            <Pilha.Screen key={nome} name={nome} getComponent={rotas[nome].tela} />
          ))}
        </Pilha.Navigator>
      </HospedeiroDeSobreposicoes>
      <SobreposicoesDoLogin login={login} />
      {login !== '' && <ServicosDoLogin />}
    </NavigationContainer>
  );
}

interface TelaProps {
  readonly nome: NomeDaRota;
  readonly primeira: boolean;
  readonly children: ReactNode;
}

function Tela({ nome, primeira, children }: TelaProps) {
  const { contexto, aoTocarEmVoltar } = useFechavel(voltar);
  useBotaoVoltar(!primeira, aoTocarEmVoltar);
  const { aba, cuidaDoIdioma } = rotas[nome];
  const Moldura = cuidaDoIdioma ? Fragment : NoIdiomaAtual;
  return (
    <TelaParada>
      {/* Ends every screen where the keyboard begins, so that the keyboard covers nothing. */}
      <KeyboardAvoidingView behavior="padding" enabled={useIsFocused()} style={estilos.tela}>
        <ContextoDaSobreposicao value={contexto}>
          <Moldura>{aba ? <HomeShell aba={aba}>{children}</HomeShell> : children}</Moldura>
        </ContextoDaSobreposicao>
      </KeyboardAvoidingView>
    </TelaParada>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });

/** At a logout, closes what is open over the screens, before it asks for objects that are gone. */
function SobreposicoesDoLogin({ login }: { readonly login: string }) {
  useAoMudar(useDoEscopo(UsuarioBloc), (state) => {
    if (loginDe(state) !== login) removerTodas();
  });
  // The same when Android ends this surface of the app.
  useLayoutEffect(() => removerTodas, []);
  return null;
}
