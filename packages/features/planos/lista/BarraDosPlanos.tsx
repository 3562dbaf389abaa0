/*
 * Draws the bar above the list of plans from the bloc's state and answers each touch by sending
 * events back to the bloc. Whether the search is open, the filters are shown or other people's
 * plans are included is decided by the state, so the bar changes only when a new state comes in.
 * The one thing it keeps itself is the typed text, which it sends again when the search is
 * reopened or the filter changes.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { EscritaLivre } from '#/base/Escrita';
import { translate } from '#/core/i18n/traducoes';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoDaBarra, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDePesquisa, bastaParaPesquisar } from '#/ui/componentes/BarraDePesquisa';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { AppPalette, usePaleta } from '#/ui/paleta';
import type { PlanosBloc } from './PlanosBloc';
import type { PlanosState } from './PlanosState';

interface BarraDosPlanosProps {
  readonly state: PlanosState;
  /**
   * Typed after the bloc's own method, so that only events the bloc accepts can be sent.
   */
  readonly enviar: PlanosBloc['enviar'];
}

/** The app bar above the plans: the logo with buttons, or the search field. */
export function BarraDosPlanos({ state, enviar }: BarraDosPlanosProps) {
  const { caso, emPesquisa, exibirFiltros, incluirPlanosDeOutros } = state;
  // Worked out here, so that the bar is drawn again only when one of them changes, not with each state.
  const sincronizando = caso === 'PlanosSincronizando';
  // Since caso holds one value at a time, sincronizando and falhou are never both true.
  const falhou = caso === 'PlanosFalhaAoSincronizar' || caso === 'PlanosSemConexao';
  // Kept here, so that the text is still there when people come back to the search.
  const [escrita] = useState(() => new EscritaLivre());
  const { primaria, sobrePrimaria } = usePaleta();

  const pesquisar = (novo: string) => enviar({ caso: 'PesquisarPlanosEvent', texto: novo });
  // Asks again for the kept text. Text that bastaParaPesquisar turns down sends nothing, so
  // reopening the search doesn't have to start a request.
  const repetir = () => {
    if (bastaParaPesquisar(escrita.ler())) pesquisar(escrita.ler());
  };
  // The filter row needs both emPesquisa and exibirFiltros. The latter may therefore stay true
  // while the search is closed without the row showing under the logo.
  return (
    <View style={{ backgroundColor: primaria }}>
      {emPesquisa ? (
        <BarraDePesquisa
          dica={translate('pesquisa_planos_por_titulo_ou_numero')}
          escrita={escrita}
          aoPesquisar={pesquisar}
          aoFechar={() => enviar({ caso: 'EncerrarPesquisaDePlanosEvent' })}
        >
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
        </BarraDePesquisa>
      ) : (
        <BarraDoApp>
          <View style={estilos.logotipo}>
            <LogotipoView branco altura={32} largura={150} corDoErro={sobrePrimaria} />
          </View>
          <AcaoDaBarra
            nome="search"
            rotulo={translate('pesquisar')}
            aoTocar={() => {
              // Opens the search before asking for the kept text, so that the bloc gets the query
              // after it has been told that a search begins.
              enviar({ caso: 'IniciarPesquisaDePlanosEvent' });
              repetir();
            }}
          />
          <Sincronizar
            sincronizando={sincronizando}
            falhou={falhou}
            aoTocar={() => enviar({ caso: 'SincronizarPlanosEvent' })}
          />
        </BarraDoApp>
      )}
      {emPesquisa && exibirFiltros && (
        <FiltroDeOutros
          marcado={incluirPlanosDeOutros}
          aoTocar={() => {
            // The event carries both settings, so exibirFiltros is repeated as true to keep the
            // row open while the other one flips.
            enviar({
              caso: 'DefinirFiltrosDaPesquisaEvent',
              exibirFiltros: true,
              incluirPlanosDeOutros: !incluirPlanosDeOutros,
            });
            // Must follow the new filter: the results on show were asked for with the old one. If
            // the box was empty, the bloc first gets incluirPlanosDeOutros: true and then the same
            // text again.
            repetir();
          }}
        />
      )}
      <BarraDeAbas abas={[translate('meus_planos')]} selecionada={0} aoSelecionar={() => undefined} />
    </View>
  );
}

interface FiltroDeOutrosProps {
  /**
   * Comes from the bloc's state. The box keeps no state of its own, so a touch shows only after
   * the bloc has answered with a new value.
   */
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
  logotipo: { flex: 1, alignItems: 'flex-start', marginBottom: -10 },
  filtro: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingHorizontal: 16 },
  textoDoFiltro: { ...estilosDeTexto.bodyMedium, flexShrink: 1, color: AppPalette.sobrePrimaria },
});
