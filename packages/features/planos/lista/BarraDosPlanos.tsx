import { useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { AcaoDaBarra, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { semContorno } from '#/ui/semContorno';
import { useBotaoVoltar } from '#/ui/useBotaoVoltar';
import type { PlanosBloc } from './PlanosBloc';
import type { PlanosState } from './PlanosState';

interface BarraDosPlanosProps {
  readonly state: PlanosState;
  readonly enviar: PlanosBloc['enviar'];
}

/** A search begins with the fourth letter. */
const MINIMO_PARA_PESQUISAR = 4;

/** The logo with the list's actions, or the search in their place. */
export function BarraDosPlanos({ state, enviar }: BarraDosPlanosProps) {
  const { emPesquisa, exibirFiltros, incluirPlanosDeOutros } = state;
  // It is still there when people come back to the search.
  const [texto, definirTexto] = useState('');
  const { primaria, sobrePrimaria } = usePaleta();

  const encerrar = () => enviar({ caso: 'EncerrarPesquisaDePlanosEvent' });
  useBotaoVoltar(emPesquisa, encerrar);
  const pesquisar = (novo: string) => {
    if (novo.length >= MINIMO_PARA_PESQUISAR) enviar({ caso: 'PesquisarPlanosEvent', texto: novo });
  };
  return (
    <View style={{ backgroundColor: primaria }}>
      {emPesquisa ? (
        <BarraDoApp style={estilos.barra}>
          <AcaoDaBarra nome="arrow-back" rotulo={translate('voltar')} aoTocar={encerrar} />
          <TextInput
            autoFocus
            value={texto}
            onChangeText={(novo) => {
              definirTexto(novo);
              pesquisar(novo);
            }}
            placeholder={translate('pesquisa_planos_por_titulo_ou_numero')}
            placeholderTextColor={AppPalette.branco70}
            returnKeyType="search"
            style={[estilos.campo, { color: sobrePrimaria }]}
          />
          {texto !== '' && (
            <BotaoFechar
              tamanho={20}
              cor={sobrePrimaria}
              rotulo={translate('limpar')}
              aoTocar={() => definirTexto('')}
            />
          )}
          <AcaoDaBarra
            nome="filter-list"
            rotulo={translate('filtrar')}
            aoTocar={() =>
              enviar({
                caso: 'DefinirFiltrosDaPesquisaEvent',
                exibirFiltros: !exibirFiltros,
                incluirPlanosDeOutros,
              })
            }
          />
        </BarraDoApp>
      ) : (
        <BarraDoApp style={estilos.barra}>
          <View style={estilos.logotipo}>
            <LogotipoView branco altura={32} largura={150} corDoErro={sobrePrimaria} />
          </View>
          <AcaoDaBarra
            nome="search"
            rotulo={translate('pesquisar')}
            aoTocar={() => {
              enviar({ caso: 'IniciarPesquisaDePlanosEvent' });
              pesquisar(texto);
            }}
          />
          <Sincronizar
            sincronizando={state.caso === 'PlanosSincronizando'}
            falhou={state.caso === 'PlanosFalhaAoSincronizar' || state.caso === 'PlanosSemConexao'}
            aoTocar={() => enviar({ caso: 'SincronizarPlanosEvent' })}
          />
        </BarraDoApp>
      )}
      {emPesquisa && exibirFiltros && (
        <FiltroDeOutros
          marcado={incluirPlanosDeOutros}
          aoTocar={() => {
            enviar({
              caso: 'DefinirFiltrosDaPesquisaEvent',
              exibirFiltros: true,
              incluirPlanosDeOutros: !incluirPlanosDeOutros,
            });
            pesquisar(texto);
          }}
        />
      )}
      <BarraDeAbas abas={[translate('meus_planos')]} selecionada={0} aoSelecionar={() => undefined} />
    </View>
  );
}

interface FiltroDeOutrosProps {
  readonly marcado: boolean;
  readonly aoTocar: () => void;
}
const FiltroDeOutros = ({ marcado, aoTocar }: FiltroDeOutrosProps) => (
  <Pressable role="checkbox" aria-checked={marcado} onPress={aoTocar} style={estilos.filtro}>
    {icone(marcado ? 'check-box' : 'check-box-outline-blank')({
      size: 24,
      color: AppPalette.sobrePrimaria,
    })}
    <Text style={estilos.textoDoFiltro}>{translate('ver_planos_de_outros_usuarios')}</Text>
  </Pressable>
);

const estilos = StyleSheet.create({
  // What follows belongs to the bar.
  barra: { elevation: 0 },
  logotipo: { flex: 1, alignItems: 'flex-start', paddingLeft: 12, marginBottom: -10 },
  campo: { ...estilosDeTexto.bodyLarge, flex: 1, minWidth: 0, height: 48, ...semContorno },
  filtro: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingHorizontal: 16 },
  textoDoFiltro: { ...estilosDeTexto.bodyMedium, flexShrink: 1, color: AppPalette.sobrePrimaria },
});
