/*
 * Puts together the screen of trips: a bar with actions, tabs and the list of the selected tab.
 * Whether the user has an access profile decides if rides and the filter for trips without a plan
 * exist at all. The selected tab decides both which list is drawn and which bloc the synchronise
 * button works on. The filter lives in SelecaoParaVincularBloc, where the button in the bar
 * switches it and ListaParaVincular reads it, so it holds for both tabs.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBloc, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { CorridaDeTaxiListItem } from '#/features/viagens/corridas/CorridaDeTaxiListItem';
import { CorridasDeTaxiBloc } from '#/features/viagens/corridas/CorridasDeTaxiBloc';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import type { Pedido } from '#/models/pedidos';
import { semPerfilAcesso } from '#/models/usuarios';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoDaBarra, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import type { AcaoDaTela } from '#/ui/componentes/AcoesDaTela';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { ListaParaVincular } from './ListaParaVincular';
import { MinhasViagensBloc } from './MinhasViagensBloc';
import { PedidoListItem } from './PedidoListItem';
import { SelecaoParaVincularBloc } from './SelecaoParaVincularBloc';

interface MinhasViagensPageProps {
  /** Opens a menu of what people can add or book. */
  readonly adicionar?: AcaoDaTela | undefined;
}

/** The user's travel orders and rides. People can link those without a plan to one. */
export function MinhasViagensPage({ adicionar }: MinhasViagensPageProps) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { fundo, primaria } = usePaleta();
  // 0 stands for orders and 1 for rides, in the order of `abas` below.
  const [aba, mudarPara] = useState(0);
  // People without an access profile have neither plans nor rides.
  const comPlanos = usuario !== undefined && !semPerfilAcesso(usuario);
  // Checks `comPlanos` too, because `aba` may still be 1 when the user changes. Then the orders
  // are shown and their tab is marked, as `selecionada` is derived from this value and not from
  // `aba`.
  const emCorridas = comPlanos && aba === 1;
  // The two tabs are different components, so React builds the list anew on a change of tab
  // instead of reusing one for the other's items.
  const Lista = emCorridas ? CorridasDeTaxiTab : MinhasViagensTab;
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <View style={{ backgroundColor: primaria }}>
        <BarraDoApp>
          <View style={estilos.logotipo}>
            <LogotipoView branco altura={32} largura={150} corDoErro={AppPalette.sobrePrimaria} />
          </View>
          {comPlanos && <VerServicosNaoVinculadosButton />}
          <SincronizarViagensButton qual={emCorridas ? CorridasDeTaxiBloc : MinhasViagensBloc} />
        </BarraDoApp>
        <BarraDeAbas
          abas={[translate('minhas_viagens'), ...(comPlanos ? [translate('mobilidade_urbana')] : [])]}
          selecionada={Number(emCorridas)}
          aoSelecionar={mudarPara}
        />
      </View>
      <Lista adicionar={adicionar} />
    </View>
  );
}

/**
 * Leaves out any further arguments of the tap, and is the same function for all cards.
 */
const abrir = (pedido: Pedido): void => abrirDetalhesDoPedido(pedido);

/**
 * `lista` and `bloc` must name the same kind of trip: the ids selected under "pedidos" are looked
 * up among the items of this bloc. `vazia` is for a list without any trips, `semAchados` for one
 * in which the filter finds none.
 */
const MinhasViagensTab = ({ adicionar }: MinhasViagensPageProps) => (
  <ListaParaVincular
    lista="pedidos"
    bloc={useDoEscopo(MinhasViagensBloc)}
    desenhar={(pedido, selecao) => <PedidoListItem pedido={pedido} aoTocar={abrir} {...selecao} />}
    adicionar={adicionar}
    vazia={{ imagem: 'minhas_viagens_vazio', texto: 'nenhuma_viagem_encontrada' }}
    semAchados={{ imagem: 'minhas_viagens_vazio', texto: 'nenhuma_viagem_sem_plano_vinculado' }}
    falha="falha_carregamento_servicos"
  />
);

/**
 * The counterpart for rides, with its own set of selected ids. No `aoTocar` is passed here, unlike
 * for orders.
 */
const CorridasDeTaxiTab = ({ adicionar }: MinhasViagensPageProps) => (
  <ListaParaVincular
    lista="corridas"
    bloc={useDoEscopo(CorridasDeTaxiBloc)}
    desenhar={(corrida, selecao) => <CorridaDeTaxiListItem corrida={corrida} {...selecao} />}
    adicionar={adicionar}
    vazia={{ imagem: 'mobilidade_urbana_vazio', texto: 'nenhuma_corrida_encontrada' }}
    semAchados={{ imagem: 'mobilidade_urbana_vazio', texto: 'nenhuma_corrida_sem_plano_vinculado' }}
    falha="falha_carregar_corridas_taxi"
  />
);

/**
 * The label tells what a tap will do, not what is shown now: while the filter is on, it offers to
 * show all trips.
 */
function VerServicosNaoVinculadosButton() {
  const [{ somenteSemPlano }, enviar] = useBloc(SelecaoParaVincularBloc);
  return (
    <AcaoDaBarra
      nome={somenteSemPlano ? 'link' : 'link-off'}
      rotulo={translate(somenteSemPlano ? 'ver_todas_as_viagens' : 'ver_servicos_nao_vinculados')}
      aoTocar={() => enviar({ caso: 'AlternarSemPlanoVinculadoEvent' })}
    />
  );
}

interface SincronizarListaProps {
  /**
   * The class itself, not an instance; it serves as the key for finding the bloc in the scope.
   */
  readonly qual: typeof MinhasViagensBloc | typeof CorridasDeTaxiBloc;
}

function SincronizarViagensButton({ qual }: SincronizarListaProps) {
  // The type argument names both blocs, since `qual` changes with the tab while this button stays
  // in place.
  const bloc = useDoEscopo<MinhasViagensBloc | CorridasDeTaxiBloc>(qual);
  const [{ caso }] = useEstado(bloc);
  return (
    <Sincronizar
      sincronizando={useEmCurso(bloc, ['SincronizarListaEvent'])}
      falhou={caso === 'FalhaAoSincronizarLista' || caso === 'ListaSemConexao'}
      aoTocar={() => bloc.enviar({ caso: 'SincronizarListaEvent' })}
    />
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  logotipo: { flex: 1, alignItems: 'flex-start', marginBottom: -10 },
});
