import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type Ref, useImperativeHandle, useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBloc } from '#/base/react';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import { estaSincronizando, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import type { Evento } from '#/models/assistencia';
import { CabecalhoDoDia } from './CabecalhoDoDia';
import { FimDaLinhaDoTempo } from './FimDaLinhaDoTempo';
import { indiceDeHoje, type LinhaDaAgenda, linhasDaAgenda } from './linhasDaAgenda';
import { PuxarParaAtualizar } from './PuxarParaAtualizar';
import { SemAutorizacoesPendentes } from './SemAutorizacoesPendentes';
import { tiposDeEvento } from './tiposDeEvento';

/** Lets the bars around the agenda scroll it. */
export interface ControleDaAgenda {
  readonly rolarParaOTopo: () => void;
  readonly rolarParaHoje: () => void;
}

interface LinhaDoTempoProps {
  readonly eventos: readonly Evento[];
  readonly objetos: MapaDeObjetos;
  /** There is nothing more to load, or not now. */
  readonly parada: boolean;
  readonly aoAtualizar: () => void;
  readonly ref: Ref<ControleDaAgenda>;
}

/** The events under their days. Only those in sight exist, however many there are. */
export function LinhaDoTempo({ eventos, objetos, parada, aoAtualizar, ref }: LinhaDoTempoProps) {
  const [tabela, enviar] = useBloc(TabelaDeEventosBloc);
  const linhas = useMemo(() => linhasDaAgenda(eventos), [eventos]);
  const dias = useMemo(() => linhas.flatMap(({ tipo }, i) => (tipo === 'dia' ? i : [])), [linhas]);
  const lista = useRef<FlashListRef<LinhaDaAgenda>>(null);
  const hoje = indiceDeHoje(linhas);

  const rolarParaHoje = (animated: boolean) => {
    if (hoje >= 0) void lista.current?.scrollToIndex({ index: hoje, animated });
  };
  useImperativeHandle(ref, () => ({
    rolarParaOTopo: () => lista.current?.scrollToTop({ animated: true }),
    rolarParaHoje: () => rolarParaHoje(true),
  }));

  // Trips to come are often the last to arrive: until people scroll themselves, today stays where they look.
  const tocada = useRef(false);
  useLayoutEffect(() => {
    if (!tocada.current && hoje > 0) void lista.current?.scrollToIndex({ index: hoje, animated: false });
  }, [hoje]);

  const carregarMais = () => {
    if (parada || estaSincronizando(tabela)) return;
    enviar({ tipo: 'CarregarMaisEventosEvent' });
  };
  return (
    <PuxarParaAtualizar aoAtualizar={aoAtualizar}>
      {(atualizacao) => (
        <FlashList
          {...atualizacao}
          ref={lista}
          data={linhas}
          keyExtractor={chaveDaLinha}
          getItemType={(linha) => (linha.tipo === 'dia' ? 'dia' : linha.evento.tipoEvento)}
          renderItem={({ item }) =>
            item.tipo === 'dia' ? (
              <CabecalhoDoDia dia={item.dia} />
            ) : (
              <Cartao evento={item.evento} objeto={objetos.get(item.evento)} />
            )
          }
          initialScrollIndex={Math.max(hoje, 0)}
          stickyHeaderIndices={dias}
          drawDistance={800}
          onScrollBeginDrag={() => {
            tocada.current = true;
          }}
          onEndReached={carregarMais}
          onEndReachedThreshold={1}
          ListHeaderComponent={<SemAutorizacoesPendentes />}
          ListFooterComponent={<FimDaLinhaDoTempo aoCarregarMais={carregarMais} />}
          contentContainerStyle={estilos.lista}
        />
      )}
    </PuxarParaAtualizar>
  );
}

const chaveDaLinha = (linha: LinhaDaAgenda): string =>
  linha.tipo === 'dia' ? `dia ${linha.dia}` : `${linha.evento.tipoEvento} ${linha.evento.id}`;

interface CartaoProps {
  readonly evento: Evento;
  readonly objeto: object | undefined;
}

function Cartao({ evento, objeto }: CartaoProps) {
  const tipo = tiposDeEvento[evento.tipoEvento];
  if (!tipo || !objeto) return null;
  return (
    <View style={estilos.cartao}>
      <tipo.Cartao evento={evento} objeto={objeto} />
    </View>
  );
}

const estilos = StyleSheet.create({
  // The last card can be scrolled clear of the floating button.
  lista: { paddingBottom: 88 },
  cartao: { paddingHorizontal: 12, paddingVertical: 5 },
});
