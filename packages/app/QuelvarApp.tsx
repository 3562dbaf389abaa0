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

/** "?partes" shows every shared part on one page, to those who design the app; shipped builds leave it out. */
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
  return (
    <ProvedorDeEscopo escopo={escopoDoApp}>
      <SafeAreaProvider>
        {/* What has a coloured top asks for light icons itself. */}
        <StatusBar style="dark" />
        <SuperficieDaFrente>
          <LimiteDeErros>
            <AberturaDoArmazem>
              <ServicosDoApp />
              {/* The data are read while the letters load. */}
              {fontesProntas || semFontes ? (
                <>
                  <Icones />
                  <Conteudo />
                </>
              ) : (
                <AindaSemTela />
              )}
            </AberturaDoArmazem>
          </LimiteDeErros>
        </SuperficieDaFrente>
      </SafeAreaProvider>
    </ProvedorDeEscopo>
  );
}

/** Loads them behind the first screen, so that later ones have theirs at once. */
function Icones() {
  useFonts(fontesDeIcones);
  return null;
}

/** What runs beside the screens. */
function ServicosDoApp() {
  const links = useDoEscopo(DeepLinkService);
  const idiomas = useDoEscopo(InternacionalizacaoBloc);
  useAoAbrir(() => {
    idiomas.enviar({ caso: 'CarregarTraducoesEvent' });
    void links.iniciarDeepLinks();
  });
  useAoMudar(useDoEscopo(UsuarioBloc), (state) => {
    // While somebody's data are on the way the colours of the login stay.
    if (rotaDoEstado(state) !== '/') atualizarTema(state);
  });
  return null;
}
