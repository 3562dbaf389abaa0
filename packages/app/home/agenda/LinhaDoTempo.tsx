import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDoEscopo, useEmCurso } from '#/base/react';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import type { Evento } from '#/models/assistencia';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import type { ListaAgrupadaController } from '#/ui/listas/ListaAgrupadaController';
import { ListaAgrupadaSelecionavel } from '#/ui/listas/ListaAgrupadaSelecionavel';
import { useAgora } from '#/ui/useAgora';
import { CabecalhoDoDia } from './CabecalhoDoDia';
import { capturasDaAgenda } from './capturasDaAgenda';
import { diaAtual, diaDe } from './dias';
import { FimDaLinhaDoTempo } from './FimDaLinhaDoTempo';
import { PuxarParaAtualizar } from './PuxarParaAtualizar';
import { SemAutorizacoesPendentes } from './SemAutorizacoesPendentes';
import { tiposDeEvento } from './tiposDeEvento';

interface LinhaDoTempoProps {
  readonly eventos: readonly Evento[];
  readonly objetos: MapaDeObjetos;
  /** There is nothing more to load, or not now. */
  readonly parada: boolean;
  readonly aoAtualizar: () => void;
  readonly controller: ListaAgrupadaController;
}

/** The events under their days, from today on. Older ones come as people scroll back. */
export function LinhaDoTempo({ eventos, objetos, parada, aoAtualizar, controller }: LinhaDoTempoProps) {
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const sincronizando = useEmCurso(tabela, ...SINCRONIZACAO_DA_AGENDA);
  const hoje = useAgora('dia');
  const carregarMais = () => {
    if (!parada && !sincronizando) tabela.enviar({ caso: 'CarregarMaisEventosEvent' });
  };
  return (
    <PuxarParaAtualizar aoAtualizar={aoAtualizar}>
      {(atualizacao) => (
        <ListaAgrupadaSelecionavel
          {...atualizacao}
          controller={controller}
          elementos={eventos}
          chave={({ tipoEvento, id }) => `${tipoEvento} ${id}`}
          tipoDe={({ tipoEvento }) => tipoEvento}
          comparar={porData}
          grupoDe={diaDe}
          // Trips to come are often the last to arrive.
          grupoInicial={diaAtual(eventos, hoje)}
          desenharSeparador={(dia) => <CabecalhoDoDia dia={dia} />}
          desenhar={(evento) => <Cartao evento={evento} objeto={objetos.get(evento)} />}
          aoChegarAoFim={carregarMais}
          pronta={!sincronizando}
          ListHeaderComponent={<SemAutorizacoesPendentes />}
          ListFooterComponent={<FimDaLinhaDoTempo aoCarregarMais={carregarMais} />}
          contentContainerStyle={estilos.lista}
        />
      )}
    </PuxarParaAtualizar>
  );
}

const porData = (um: Evento, outro: Evento): number => um.data.comparar(outro.data);

interface CartaoProps {
  readonly evento: Evento;
  readonly objeto: object | undefined;
}

/** Lists draw all their rows again whenever something comes in; most cards stay as they are. */
const Cartao = memo(({ evento, objeto }: CartaoProps) => {
  const tipo = tiposDeEvento[evento.tipoEvento] ?? capturasDaAgenda[evento.tipoEvento];
  if (!tipo || !objeto) return null;
  return (
    <View style={estilos.cartao}>
      <tipo.Cartao evento={evento} objeto={objeto} />
    </View>
  );
});

const estilos = StyleSheet.create({
  // The last card can be scrolled clear of the floating button.
  lista: { paddingBottom: 88 },
  cartao: { paddingHorizontal: MARGEM_DOS_CARTOES, paddingVertical: ESPACO_ENTRE_CARTOES / 2 },
});
