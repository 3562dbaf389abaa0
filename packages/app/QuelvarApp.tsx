import { useFonts } from 'expo-font';
import { StatusBar } from 'expo-status-bar';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { ProvedorDeEscopo, useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { InternacionalizacaoBloc } from '#/core/i18n/InternacionalizacaoBloc';
import { DeepLinkService } from '#/core/links/DeepLinkService';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AindaSemTela } from '#/platform/AindaSemTela';
import { fontesDeIcones, fontesDeTexto } from '#/ui/fontes';
import { escopoDoApp } from './escopos';
import { AberturaDoArmazem } from './inicio/AberturaDoArmazem';
import { LimiteDeErros } from './LimiteDeErros';
import { Navegador } from './Navegador';
import { rotaDoEstado } from './rotaDoEstado';
import { SuperficieDaFrente } from './SuperficieDaFrente';
import { atualizarTema } from './tema';

/** Chooses the page with all shared parts if the address contains "?partes". Shipped builds don't have that page. */
function escolherConteudo(): typeof Navegador {
  if (__DEV__ || process.env['EXPO_PUBLIC_PARTES']) {
    if (globalThis.location?.search === '?partes')
      return (require('./Partes') as typeof import('./Partes')).Partes;
  }
  return Navegador;
}
const Conteudo = escolherConteudo();

export function QuelvarApp() {
  const [fontesProntas, semFontes] = useFonts(fontesDeTexto);
  const comTextos = fontesProntas || semFontes !== null;
  return (
    <ProvedorDeEscopo escopo={escopoDoApp}>
      <SafeAreaProvider>
        {/* Screens with a coloured top set light icons themselves. */}
        <StatusBar style="dark" />
        {comTextos && <Icones />}
        <SuperficieDaFrente>
          <LimiteDeErros>
            <AberturaDoArmazem>
              <ServicosDoApp />
              {/* While the fonts load, the stored data are read already. */}
              {comTextos ? <Conteudo /> : <AindaSemTela />}
            </AberturaDoArmazem>
          </LimiteDeErros>
        </SuperficieDaFrente>
      </SafeAreaProvider>
    </ProvedorDeEscopo>
  );
}

/** Loads the icon fonts while the stored data are read, so that most screens have their icons at once. */
function Icones() {
  useFonts(fontesDeIcones);
  return null;
}

/** What runs beside the screens, even without a login. */
function ServicosDoApp() {
  const links = useDoEscopo(DeepLinkService);
  const idiomas = useDoEscopo(InternacionalizacaoBloc);
  useAoAbrir(() => {
    idiomas.enviar({ caso: 'CarregarTraducoesEvent' });
    void links.iniciarDeepLinks();
  });
  useAoMudar(useDoEscopo(UsuarioBloc), (state) => {
    // While the data of a new login load, keep the colours of the login screen.
    if (rotaDoEstado(state) !== '/') atualizarTema(state);
  });
  return null;
}
