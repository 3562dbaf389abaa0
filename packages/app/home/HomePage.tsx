import { type RouteProp, useRoute } from '@react-navigation/native';
import { type ComponentProps, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBloc, useBlocDaTela, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { useAvisoDeAtualizacao } from '#/features/atualizacao/useAvisoDeAtualizacao';
import { useLembreteDoPerfil } from '#/features/autenticacao/perfil/lembrete/useLembreteDoPerfil';
import { BuscaUniversalResultadosList } from '#/features/busca/BuscaUniversalResultadosList';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { CapturasBloc } from '#/features/viagens/eventos/CapturasBloc';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { ListaAgrupadaController } from '#/ui/listas/ListaAgrupadaController';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import type { Rotas } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { useMenuAdicionar } from './adicionar/useMenuAdicionar';
import { CartaoSemAutorizacoesPendentes } from './agenda/CartaoSemAutorizacoesPendentes';
import { LinhaDoTempo } from './agenda/LinhaDoTempo';
import { abrirResultadoDaBusca } from './busca/abrirResultadoDaBusca';
import { criarBuscaUniversalBloc } from './busca/criarBuscaUniversalBloc';
import { HomeCampoDePesquisa } from './busca/HomeCampoDePesquisa';
import { ContextoDaHome, useHomeEventos } from './contexto';
import { HomeBarra } from './HomeBarra';
import { HomeEventosBloc } from './HomeEventosBloc';
import { HomeShell } from './HomeShell';
import { useDespesasRecusadas } from './useDespesasRecusadas';
import { useMensagensDaHome } from './useMensagensDaHome';
import { useSincronizarHome } from './useSincronizarHome';

/** The home screen, with the agenda of expenses and trips. */
export function HomePage() {
  const { params } = useRoute<RouteProp<Rotas, '/home'>>();
  const bloc = useBlocDaTela(
    (ler) =>
      new HomeEventosBloc(
        ler(TabelaDeEventosBloc),
        ler(CapturasBloc),
        ler(PlanoRepository),
        params?.abrirPesquisaUniversal,
      ),
  );
  const [agenda] = useState(() => new ListaAgrupadaController());
  return (
    <ContextoDaHome value={bloc}>
      <HomeShell aba="home" aoTocarDeNovo={() => agenda.rolarParaOTopo()}>
        <HomeView agenda={agenda} />
      </HomeShell>
    </ContextoDaHome>
  );
}

function HomeView({ agenda }: { readonly agenda: ListaAgrupadaController }) {
  const { fundo } = usePaleta();
  const sincronizarHome = useSincronizarHome();
  const home = useHomeEventos();
  const [{ pesquisando }] = useEstado(home);
  const busca = useBlocDaTela(criarBuscaUniversalBloc);
  useMensagensDaHome(home);
  useDespesasRecusadas();
  useAvisoDeAtualizacao();
  const irParaHoje = () => agenda.rolarParaOInicio();
  useAoVirarODia(irParaHoje);
  const adicionar = useMenuAdicionar();
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      {pesquisando ? (
        <HomeCampoDePesquisa busca={busca} />
      ) : (
        <HomeBarra aoSincronizar={sincronizarHome} aoIrParaHoje={irParaHoje} />
      )}
      <AcoesDaTela adicionar={!pesquisando && adicionar}>
        <BuscaUniversalResultadosList bloc={busca} aoEscolher={abrirResultadoDaBusca}>
          <Agenda agenda={agenda} aoAtualizar={sincronizarHome} />
        </BuscaUniversalResultadosList>
      </AcoesDaTela>
    </View>
  );
}

/** Calls the function when a new day begins, even if the app was in the background then. */
function useAoVirarODia(aoVirar: () => void): void {
  const { relogio } = useAgora('dia');
  const visto = useRef(relogio);
  const virar = useEffectEvent(aoVirar);
  useEffect(() => {
    if (visto.current === relogio) return;
    visto.current = relogio;
    virar();
  }, [relogio]);
}

interface AgendaProps {
  readonly agenda: ListaAgrupadaController;
  readonly aoAtualizar: () => void;
}

/** The agenda. Placeholders cover it until its first card is in place. */
function Agenda(props: AgendaProps) {
  const [{ caso, visiveis }] = useEstado(useHomeEventos());
  const buscando = useEmCurso(useDoEscopo(TabelaDeEventosBloc), SINCRONIZACAO_DA_AGENDA);
  const { fundo } = usePaleta();
  const [assentada, definirAssentada] = useState(false);
  const vazia = visiveis.length === 0;
  const esperando =
    caso === 'HomeEventosInicial' ||
    caso === 'HomeEventosAguardando' ||
    (caso !== 'HomeEventosFalha' && vazia && buscando);
  useLembreteDoPerfil(!esperando);
  return (
    <>
      {!esperando && (
        <ConteudoDaAgenda {...props} aoAssentar={assentada ? undefined : () => definirAssentada(true)} />
      )}
      {(esperando || (!vazia && !assentada)) && (
        <View style={[StyleSheet.absoluteFill, { backgroundColor: fundo }]}>
          <ListaEmEspera />
        </View>
      )}
    </>
  );
}

function ConteudoDaAgenda({
  agenda,
  aoAtualizar,
  aoAssentar,
}: AgendaProps & Pick<ComponentProps<typeof LinhaDoTempo>, 'aoAssentar'>) {
  const [state] = useEstado(useHomeEventos());
  const [daTabela] = useBloc(TabelaDeEventosBloc);
  if (state.visiveis.length > 0) {
    return (
      <LinhaDoTempo
        controller={agenda}
        eventos={state.visiveis}
        objetos={state.objetos}
        parada={state.carregamentoCompleto || state.pesquisando}
        aoAtualizar={aoAtualizar}
        aoAssentar={aoAssentar}
      />
    );
  }
  const falha = <FalhaAoCarregar texto={translate('falha_carregar_home')} aoRepetir={aoAtualizar} />;
  if (state.caso === 'HomeEventosFalha') return falha;
  // There may be no events yet, or events whose records aren't loaded. That doesn't mean that the agenda is empty.
  if (!state.eventos.some((evento) => state.objetos.get(evento))) {
    if (daTabela.caso === 'TabelaDeEventosSemConexao') return <SemInternet aoRepetir={aoAtualizar} />;
    if (daTabela.falhou) return falha;
  }
  return (
    <SemItens
      topo={<CartaoSemAutorizacoesPendentes />}
      imagem="calendar_zero"
      texto={translate(
        state.pendentesDeEmissao || state.emitidos
          ? 'nenhuma_viagem_com_este_filtro'
          : 'nenhum_evento_encontrado',
      )}
    />
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
});
