import { FlashList, type FlashListRef } from '@shopify/flash-list';
import {
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
} from 'react';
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

/** About a screen. */
const LINHAS_DE_FOLGA = 8;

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

  const rolarPara = (index: number, viewOffset = 0) =>
    void lista.current?.scrollToIndex({ index, viewOffset, animated: true });
  useImperativeHandle(ref, () => ({
    // To a row, since only then long ways are cut short; and on to what stands above the first one.
    rolarParaOTopo: () => rolarPara(0, -(lista.current?.getFirstItemOffset() ?? 0)),
    rolarParaHoje: () => rolarPara(hoje),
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
  /** Older events are fetched before people get to the end, and as long as they are there. */
  const continuar = () => {
    const { endIndex = 0 } = lista.current?.computeVisibleIndices() ?? {};
    if (endIndex >= linhas.length - LINHAS_DE_FOLGA) carregarMais();
  };
  const aoTerminar = useEffectEvent(continuar);
  const pronta = tabela.tipo === 'DadosDeViagemSincronizados';
  useEffect(() => {
    if (pronta) aoTerminar();
  }, [pronta]);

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
          onViewableItemsChanged={continuar}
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
