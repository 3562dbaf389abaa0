import { NavigationContainer, useIsFocused } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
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

/** All screens. With each login they begin anew, in a scope of their own: nothing of the former user is left. */
export function Navegador() {
  const [state] = useBloc(UsuarioBloc);
  // Screens that are about to be made anew would only keep people waiting.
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
    // With another login these screens are about to go. What comes before they are ready is looked at then.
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
    // The back-end may have said so before there were screens.
    if (state.caso === 'salvaUltimoAcesso' && state.usuario?.senhaExpirada) pedirNovaSenha();
  }

  return (
    <NavigationContainer ref={navegador} documentTitle={{ enabled: false }} onReady={aoFicarPronto}>
      <HospedeiroDeSobreposicoes>
        <Pilha.Navigator
          initialRouteName={inicial}
          screenOptions={{ headerShown: false }}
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
  const { aba } = rotas[nome];
  return (
    <TelaParada>
      {/* Every screen ends where the keyboard begins, so that it covers nothing. */}
      <KeyboardAvoidingView behavior="padding" enabled={useIsFocused()} style={estilos.tela}>
        <ContextoDaSobreposicao value={contexto}>
          <NoIdiomaAtual>{aba ? <HomeShell aba={aba}>{children}</HomeShell> : children}</NoIdiomaAtual>
        </ContextoDaSobreposicao>
      </KeyboardAvoidingView>
    </TelaParada>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });

/** What was open over the screens goes with them, before it could look for what is no longer there. */
function SobreposicoesDoLogin({ login }: { readonly login: string }) {
  useAoMudar(useDoEscopo(UsuarioBloc), (state) => {
    if (loginDe(state) !== login) removerTodas();
  });
  // The same where Android ends the surface.
  useLayoutEffect(() => removerTodas, []);
  return null;
}
