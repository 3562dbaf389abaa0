import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDoEscopo, useEmCurso } from '#/base/react';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import type { Evento } from '#/models/assistencia';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import type { ListaAgrupadaController } from '#/ui/listas/ListaAgrupadaController';
import { ListaAgrupadaSelecionavel } from '#/ui/listas/ListaAgrupadaSelecionavel';
import { useAgora, useConformeAHora } from '#/ui/useAgora';
import { CabecalhoDoDia } from './CabecalhoDoDia';
import { CartaoSemAutorizacoesPendentes } from './CartaoSemAutorizacoesPendentes';
import { capturasDaAgenda } from './capturasDaAgenda';
import { diaAtual, diaDe, voosDaNoite } from './dias';
import { FimDaLinhaDoTempo } from './FimDaLinhaDoTempo';
import { PuxarParaAtualizar } from './PuxarParaAtualizar';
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
  const sincronizando = useEmCurso(tabela, SINCRONIZACAO_DA_AGENDA);
  const hoje = useAgora('dia');
  // What is still going on is no matter of yesterday.
  const noAr = useConformeAHora('minuto', (agora) =>
    voosDaNoite(eventos, objetos, agora).map(chaveDe).join(),
  );
  const voos = noAr === '' ? [] : noAr.split(',');
  const dataDe = (evento: Evento) => (voos.length > 0 && voos.includes(chaveDe(evento)) ? hoje : evento.data);
  // Made here and not below, where they would be new with each drawing, and all events grouped anew.
  const comparar = (um: Evento, outro: Evento) => dataDe(um).comparar(dataDe(outro));
  const grupoDe = (evento: Evento) => diaDe(dataDe(evento));
  const inicio = voos.length > 0 ? hoje : diaAtual(eventos, hoje);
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
          chave={chaveDe}
          tipoDe={({ tipoEvento }) => tipoEvento}
          comparar={comparar}
          grupoDe={grupoDe}
          // Trips to come are often the last to arrive.
          grupoInicial={inicio}
          // Who has only trips ahead comes to see the next one.
          inicioNoAlto={inicio !== undefined && inicio.comparar(hoje) > 0}
          desenharSeparador={(dia) => <CabecalhoDoDia dia={dia} />}
          desenhar={(evento) => <Cartao evento={evento} objeto={objetos.get(evento)} />}
          aoChegarAoFim={carregarMais}
          pronta={!sincronizando}
          ListHeaderComponent={<CartaoSemAutorizacoesPendentes />}
          rodape={<FimDaLinhaDoTempo aoCarregarMais={carregarMais} />}
          contentContainerStyle={estilos.lista}
        />
      )}
    </PuxarParaAtualizar>
  );
}

const chaveDe = ({ tipoEvento, id }: Evento): string => `${tipoEvento} ${id}`;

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
  lista: { paddingBottom: 16 },
  cartao: { paddingHorizontal: MARGEM_DOS_CARTOES, paddingVertical: ESPACO_ENTRE_CARTOES / 2 },
});
