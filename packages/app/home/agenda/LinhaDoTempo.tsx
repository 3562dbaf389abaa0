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
  /** Whether no more events can be loaded, at least not now. */
  readonly parada: boolean;
  readonly aoAtualizar: () => void;
  readonly controller: ListaAgrupadaController;
  /** Called once, when the first card is in its place. */
  readonly aoAssentar?: (() => void) | undefined;
}

/** The agenda: events below their days. It opens at today, and loads older events as people scroll on. */
export function LinhaDoTempo({
  eventos,
  objetos,
  parada,
  aoAtualizar,
  controller,
  aoAssentar,
}: LinhaDoTempoProps) {
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const sincronizando = useEmCurso(tabela, SINCRONIZACAO_DA_AGENDA);
  const hoje = useAgora('dia');
  // Show flights that are still in the air under today, even if they left yesterday.
  const noAr = useConformeAHora('minuto', (agora) =>
    voosDaNoite(eventos, objetos, agora).map(chaveDe).join(),
  );
  const voos = noAr === '' ? [] : noAr.split(',');
  const dataDe = (evento: Evento) => (voos.length > 0 && voos.includes(chaveDe(evento)) ? hoje : evento.data);
  // Defined here, so that they stay the same functions between drawings. In the JSX they would be new each time, and
  // all events would be grouped anew.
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
          aoAssentar={aoAssentar}
          elementos={eventos}
          chave={chaveDe}
          // Until a row is drawn, the list takes it for as high as others of its kind. Trips ahead have larger cards than
          // past ones: in one kind, many that arrive at once would move what people look at.
          tipoDe={({ tipoEvento, data }) => `${tipoEvento} ${data.comparar(hoje) < 0}`}
          comparar={comparar}
          grupoDe={grupoDe}
          // Stay at this day while trips in the future arrive above it.
          grupoInicial={inicio}
          // If all events are in the future, show the next one at the top.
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

/** Memoised: the list draws all its rows again whenever an event arrives, but most cards don't change. */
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
