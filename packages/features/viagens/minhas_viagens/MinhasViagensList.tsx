/*
 * Draws the orders of a given state as cards and sends taps back as events, keeping no state of
 * its own. If nothing is visible, SemViagens picks the message from the state's case and the
 * filter.
 */
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import type { Pedido } from '#/models/pedidos';
import { estilosDeTexto } from '#/ui/fontes';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import { AppPalette } from '#/ui/paleta';
import type { MinhasViagensBloc, MinhasViagensState } from './MinhasViagensBloc';
import { PedidoListItem } from './PedidoListItem';

interface MinhasViagensListProps {
  readonly state: MinhasViagensState;
  readonly enviar: MinhasViagensBloc['enviar'];
}

const chave = ({ id }: Pedido): string => String(id);
/**
 * Passes on the order alone, and stays the same function between drawings.
 */
const abrir = (pedido: Pedido): void => abrirDetalhesDoPedido(pedido);

/**
 * Whether there is more to load depends on all loaded orders, not on the visible ones: if the
 * filter hides a whole page, a later page may still have orders without a plan.
 */
export function MinhasViagensList({ state, enviar }: MinhasViagensListProps) {
  const { caso, pedidos, ehUltimaPagina, somenteSemPlano, selecionados } = state;
  // An order is without a plan if its `idPlano` is undefined; any other value hides it while the
  // filter is on.
  const visiveis = somenteSemPlano ? pedidos.filter(({ idPlano }) => idPlano === undefined) : pedidos;
  const selecionar = (id: number) => enviar({ caso: 'SelecionarPedidoEvent', id });
  return (
    <>
      {somenteSemPlano && visiveis.length > 0 && (
        <View style={estilos.instrucao}>
          <Text style={estilos.texto}>{translate('selecione_servicos_para_vincular')}</Text>
        </View>
      )}
      <DynamicListViewWidget
        emCartoes
        itens={visiveis}
        chave={chave}
        desenhar={(pedido) => (
          <PedidoListItem
            pedido={pedido}
            aoTocar={abrir}
            selecionado={somenteSemPlano ? selecionados.includes(pedido.id) : undefined}
            aoSelecionar={selecionar}
          />
        )}
        carregando={caso === 'CarregandoMaisViagensState'}
        temMais={pedidos.length > 0 && !ehUltimaPagina}
        aoCarregarMais={() => enviar({ caso: 'CarregarMaisMinhasViagensEvent' })}
        vazio={<SemViagens state={state} enviar={enviar} />}
      />
    </>
  );
}

/** Something is on its way that may bring trips. */
const EM_ESPERA: readonly MinhasViagensState['caso'][] = [
  'MinhasViagensInicialState',
  'CarregandoMinhasViagensState',
  'MinhasViagensCarregadasState',
  'SincronizandoMinhasViagensState',
];

/**
 * The order of the checks matters, since the first that fits decides what people see.
 */
function SemViagens({ state, enviar }: MinhasViagensListProps) {
  const { caso, pedidos, somenteSemPlano } = state;
  const repetir = () => enviar({ caso: 'CarregarMinhasViagensEvent' });
  // Comes first because orders have been loaded and merely don't pass the filter. With three
  // orders that all have a plan, a message about the network or an empty account would mislead.
  if (somenteSemPlano && pedidos.length > 0) {
    return <SemItens imagem="minhas_viagens_vazio" texto={translate('nenhuma_viagem_sem_plano_vinculado')} />;
  }
  if (caso === 'SemConexaoState') return <SemInternet aoRepetir={repetir} />;
  // Failures to load and to synchronise look the same here, and for both, trying again loads the
  // list from the start.
  if (caso === 'FalhaAoCarregarMinhasViagensState' || caso === 'FalhaAoSincronizarMinhasViagensState') {
    return <FalhaAoCarregar texto={translate('falha_carregamento_servicos')} aoRepetir={repetir} />;
  }
  // A list that has been loaded but is empty still counts as waiting, since synchronising may
  // bring orders.
  if (EM_ESPERA.includes(caso)) return <ListaEmEspera />;
  // What remains are the cases in which nothing more is expected.
  return <SemItens imagem="minhas_viagens_vazio" texto={translate('nenhuma_viagem_encontrada')} />;
}

const estilos = StyleSheet.create({
  instrucao: { paddingHorizontal: 16, paddingTop: 12 },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.textoCinza },
});
