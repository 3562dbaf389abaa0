import { type RouteProp, useRoute } from '@react-navigation/native';
import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useBloc, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { BuscaUniversalResultadosList } from '#/features/busca/BuscaUniversalResultadosList';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import {
  esperaNovidades,
  falhouAoSincronizar,
  TabelaDeEventosBloc,
} from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { Botao } from '#/ui/componentes/Botao';
import { BotaoFlutuante } from '#/ui/componentes/BotaoFlutuante';
import { icone } from '#/ui/componentes/icone';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { ListaAgrupadaController } from '#/ui/listas/ListaAgrupadaController';
import type { Rotas } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { abrirMenuAdicionar } from './adicionar/abrirMenuAdicionar';
import { AgendaEmEspera } from './agenda/AgendaEmEspera';
import { diaAtual } from './agenda/dias';
import { LinhaDoTempo } from './agenda/LinhaDoTempo';
import { SemAutorizacoesPendentes } from './agenda/SemAutorizacoesPendentes';
import { abrirResultadoDaBusca } from './busca/abrirResultadoDaBusca';
import { criarBuscaUniversalBloc } from './busca/criarBuscaUniversalBloc';
import { HomeCampoDePesquisa } from './busca/HomeCampoDePesquisa';
import { ContextoDaHome, useHomeEventos } from './contexto';
import { HomeBarra } from './HomeBarra';
import { eventosVisiveis, HomeEventosBloc } from './HomeEventosBloc';
import { HomeShell } from './HomeShell';
import { useMensagensDaHome } from './useMensagensDaHome';
import { useSincronizarHome } from './useSincronizarHome';

/** Where everybody lands: what happened to their expenses and trips, and what lies ahead. */
export function HomePage() {
  const { params } = useRoute<RouteProp<Rotas, '/home'>>();
  const bloc = useBlocDaTela(
    (ler) =>
      new HomeEventosBloc(ler(TabelaDeEventosBloc), ler(PlanoRepository), {
        abrirPesquisa: params?.abrirPesquisaUniversal === true,
      }),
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
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { fundo } = usePaleta();
  const sincronizar = useSincronizarHome();
  const home = useHomeEventos();
  const [{ pesquisando }] = useEstado(home);
  const busca = useBlocDaTela(criarBuscaUniversalBloc);
  useMensagensDaHome(home);
  const irParaHoje = () => {
    const dia = diaAtual(eventosVisiveis(home.state));
    if (dia) agenda.rolarParaData(dia);
  };
  const adicionar = usuario && !usuario.usuarioAgencia ? () => abrirMenuAdicionar(usuario) : undefined;
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      {pesquisando ? (
        <HomeCampoDePesquisa busca={busca} />
      ) : (
        <HomeBarra aoSincronizar={sincronizar} aoIrParaHoje={irParaHoje} />
      )}
      <BuscaUniversalResultadosList
        bloc={busca}
        aoEscolher={(resultado) => usuario && abrirResultadoDaBusca(resultado, usuario)}
      >
        <Agenda agenda={agenda} aoAtualizar={sincronizar} aoAdicionar={adicionar} />
      </BuscaUniversalResultadosList>
      {adicionar && !pesquisando && (
        <BotaoFlutuante
          icon={icone('add')}
          accessibilityLabel={translate('adicionar')}
          onPress={adicionar}
          style={estilos.adicionar}
        />
      )}
    </View>
  );
}

interface AgendaProps {
  readonly agenda: ListaAgrupadaController;
  readonly aoAtualizar: () => void;
  /** Nothing for people of the agency. */
  readonly aoAdicionar: (() => void) | undefined;
}

function Agenda({ agenda, aoAtualizar, aoAdicionar }: AgendaProps) {
  const [state] = useEstado(useHomeEventos());
  const [tabela] = useBloc(TabelaDeEventosBloc);
  const eventos = useMemo(() => eventosVisiveis(state), [state]);
  if (state.caso === 'HomeEventosInicial' || state.caso === 'HomeEventosAguardando') {
    return <AgendaEmEspera />;
  }
  if (state.caso === 'HomeEventosFalha') return <FalhaDaHome aoRepetir={aoAtualizar} />;
  if (eventos.length === 0) {
    if (esperaNovidades(tabela)) return <AgendaEmEspera />;
    // Nothing came yet, which isn't the same as nothing to show.
    if (state.eventos.length === 0) {
      if (tabela.caso === 'TabelaDeEventosSemConexao')
        return <FalhaDaHome semConexao aoRepetir={aoAtualizar} />;
      if (falhouAoSincronizar(tabela)) return <FalhaDaHome aoRepetir={aoAtualizar} />;
    }
    return <EstadoVazioDaHome aoAdicionar={aoAdicionar} />;
  }
  return (
    <LinhaDoTempo
      controller={agenda}
      eventos={eventos}
      objetos={state.objetos}
      parada={state.carregamentoCompleto || state.pesquisando}
      aoAtualizar={aoAtualizar}
    />
  );
}

interface FalhaDaHomeProps {
  readonly semConexao?: boolean;
  readonly aoRepetir: () => void;
}

const FalhaDaHome = ({ semConexao = false, aoRepetir }: FalhaDaHomeProps) => (
  <Painel>
    <ConteudoComImagem
      imagem={semConexao ? 'sem_conexao' : 'falha_carregar_pagina'}
      titulo={translate(semConexao ? 'usuario_sem_internet' : 'falha_carregar_home')}
      rodape={<Botao onPress={aoRepetir}>{translate('tentar_novamente')}</Botao>}
    />
  </Painel>
);

const EstadoVazioDaHome = ({ aoAdicionar }: Pick<AgendaProps, 'aoAdicionar'>) => (
  <Painel topo={<SemAutorizacoesPendentes />}>
    <ConteudoComImagem
      imagem="calendar_zero"
      titulo={translate('nao_foram_encontrados_eventos')}
      subtitulo={translate('nenhum_evento_encontrado')}
      rodape={
        aoAdicionar && (
          <Botao icon={icone('add')} onPress={aoAdicionar}>
            {translate('adicionar')}
          </Botao>
        )
      }
    />
  </Painel>
);

const Painel = ({ topo, children }: { readonly topo?: ReactNode; readonly children: ReactNode }) => (
  <ScrollView contentContainerStyle={estilos.painel}>
    {topo}
    <View style={estilos.meio}>{children}</View>
  </ScrollView>
);

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  adicionar: { position: 'absolute', right: 16, bottom: 16, borderRadius: 28 },
  painel: { flexGrow: 1 },
  meio: { flex: 1, justifyContent: 'center', padding: 16 },
});
