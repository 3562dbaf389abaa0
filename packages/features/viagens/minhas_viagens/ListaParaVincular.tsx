/*
 * Draws one paged list and, while only trips without a plan are shown, lets people select some and
 * link them to a plan. The trips come from the bloc passed in; the filter and the selected ids
 * come from SelecaoParaVincularBloc, which keeps them apart for orders and rides. A tap on an
 * entry sends its id there, and the new state decides both the checkboxes and the main button.
 * That button hands the selected trips to the route that links them.
 */
import type { ReactElement } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useBloc, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { ListaBloc } from '#/core/paginacao/ListaBloc';
import { aceitaPlano, servicoParaVincular } from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { CorridaDeTaxi } from '#/models/corridas';
import type { Pedido } from '#/models/pedidos';
import { type AcaoDaTela, AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { estilosDeTexto } from '#/ui/fontes';
import { ItensDaLista, type ItensDaListaProps } from '#/ui/listas/ItensDaLista';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { type ListaDeViagens, SelecaoParaVincularBloc } from './SelecaoParaVincularBloc';

interface Selecao {
  /** Whether the trip is selected; undefined while people can't select any. */
  readonly selecionado: boolean | undefined;
  /**
   * Takes the id, so that one function serves all entries.
   */
  readonly aoSelecionar: (id: number) => void;
}

interface ListaParaVincularProps<T extends Pedido | CorridaDeTaxi>
  extends Pick<ItensDaListaProps<T>, 'vazia' | 'semAchados' | 'falha'> {
  /**
   * Names the set of selected ids in the shared state, so an order and a ride with the same id
   * don't get mixed up. It must fit `bloc`.
   */
  readonly lista: ListaDeViagens;
  readonly bloc: ListaBloc<T>;
  /**
   * Draws one entry. The caller passes `selecao` on to the entry, which knows by it whether to
   * show a checkbox.
   */
  readonly desenhar: (viagem: T, selecao: Selecao) => ReactElement;
  readonly adicionar: AcaoDaTela | undefined;
}

/**
 * Serves both as the filter of the list and for the count on the button, so the two can't disagree
 * about which trips qualify.
 */
const semPlano = <T extends Pedido | CorridaDeTaxi>(viagens: readonly T[]) => viagens.filter(aceitaPlano);

/** A list of orders or rides. People can select those without a plan to link them to one. */
export function ListaParaVincular<T extends Pedido | CorridaDeTaxi>({
  lista,
  bloc,
  desenhar,
  adicionar,
  ...textos
}: ListaParaVincularProps<T>) {
  // These are the trips loaded so far; a selected id that isn't among them is left out of the
  // count and of what is linked.
  const [{ itens }] = useEstado(bloc);
  const [selecao, enviar] = useBloc(SelecaoParaVincularBloc);
  const { somenteSemPlano } = selecao;
  const selecionados = selecao[lista];
  const aoSelecionar = (id: number) => enviar({ caso: 'SelecionarViagemEvent', lista, id });
  // Leave out trips that have got a plan since they were selected.
  const escolhidos = somenteSemPlano ? semPlano(itens).filter(({ id }) => selecionados.has(id)) : [];
  return (
    <AcoesDaTela
      principal={
        escolhidos.length > 0 && {
          rotulo: `${translate('vincular_a_plano')} (${escolhidos.length})`,
          // The route gets what servicoParaVincular makes of each trip, one form for orders and
          // rides alike.
          aoTocar: () =>
            void abrirRota('/vincular_servico', { servicos: escolhidos.map(servicoParaVincular) }),
        }
      }
      adicionar={adicionar}
    >
      <ItensDaLista
        // The key makes another list of it, so that it starts at its top.
        key={String(somenteSemPlano)}
        bloc={bloc}
        filtrar={somenteSemPlano ? semPlano : undefined}
        desenhar={(viagem) =>
          desenhar(viagem, {
            selecionado: somenteSemPlano ? selecionados.has(viagem.id) : undefined,
            aoSelecionar,
          })
        }
        topo={somenteSemPlano ? instrucao : undefined}
        {...textos}
      />
    </AcoesDaTela>
  );
}

/**
 * Stands outside the component, so it stays the same function from one drawing to the next.
 */
const instrucao = () => (
  <Text style={estilos.instrucao}>{translate('selecione_servicos_para_vincular')}</Text>
);

const estilos = StyleSheet.create({
  instrucao: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 20,
    paddingHorizontal: 4,
    paddingBottom: 12,
    color: AppPalette.textoCinza,
  },
});
