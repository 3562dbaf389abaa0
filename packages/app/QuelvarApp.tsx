import { useFonts } from 'expo-font';
import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { PaperProvider } from 'react-native-paper';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo, useAoMudar, useDoEscopo } from '#/base/react';
import { BoasVindasBloc } from '#/features/autenticacao/boas_vindas/BoasVindasBloc';
import { BoasVindasPage } from '#/features/autenticacao/boas_vindas/BoasVindasPage';
import { proverAutenticacao } from '#/features/autenticacao/escopo';
import { fontesDeIcones, fontesDeTexto } from '#/ui/fontes';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';
import { LimiteDeErros } from './LimiteDeErros';
import { atualizarTema, useTema } from './tema';

export function QuelvarApp() {
  const [escopo] = useState(() => proverAutenticacao(new Escopo()));
  const [fontesProntas, semFontes] = useFonts(fontesDeTexto);
  const tema = useTema();
  if (!fontesProntas && !semFontes) return null;
  return (
    <ProvedorDeEscopo escopo={escopo}>
      <SafeAreaProvider>
        <PaperProvider theme={tema}>
          <StatusBar style="light" />
          <LimiteDeErros>
            <HospedeiroDeSobreposicoes>
              <Inicio />
            </HospedeiroDeSobreposicoes>
          </LimiteDeErros>
        </PaperProvider>
      </SafeAreaProvider>
    </ProvedorDeEscopo>
  );
}

function Inicio() {
  // Behind the first screen, so that later ones have their icons at once.
  useFonts(fontesDeIcones);
  useAoMudar(useDoEscopo(BoasVindasBloc), (state) => {
    if (state.tipo === 'LicenciadoCarregado') atualizarTema(state);
  });
  return <BoasVindasPage />;
}
