/*
 * Shows the ranking with a tab for each category, a podium and a short list, and lets people open
 * a comparison with somebody else. Opening the page sends the event for loading; after that, taps
 * on tabs and the button for synchronising send events too, and the page redraws from the bloc's
 * state. A list with people in it is shown whatever happened last, so failures then appear only in
 * the bar and in messages. Waiting, offline, empty and failure views are for an empty list.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAoAbrir, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { RankingItem } from '#/models/ranking';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoVoltar, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { DepoisDoVisivel } from '#/ui/componentes/DepoisDoVisivel';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import { avisoDaLista, useMensagens } from '#/ui/mensagens/mensagens';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { abrirVersus } from './abrirVersus';
import { Podio } from './Podio';
import { RankingBloc, type RankingState } from './RankingBloc';
import { RankingCard } from './RankingCard';
import { nomeDaCategoria } from './textos';

/** The ranking by categories. People see their own place, and can compare themselves with others. */
export function RankingPage() {
  const bloc = useBlocDaTela(RankingBloc);
  const [state, enviar] = useEstado(bloc);
  // Read from the running events and not from `caso`: choosing a category during a synchronisation
  // sets `caso` to 'CategoriaSelecionada' while the work goes on.
  const sincronizando = useEmCurso(bloc, ['SincronizarRankingEvent']);
  const { fundo, primaria } = usePaleta();
  const sincronizar = () => enviar({ caso: 'SincronizarRankingEvent' });
  // One event is enough, because the bloc follows loading with a synchronisation by itself.
  useAoAbrir(() => enviar({ caso: 'CarregarRankingEvent' }));
  useMensagens(bloc, {
    FalhaAoSincronizarRanking: ({ ranking }) => avisoDaLista(ranking, 'falha', 'falha_sincronizar_ranking'),
    RankingSemConexao: ({ ranking }) => avisoDaLista(ranking, 'aviso', 'aplicativo_sem_conexao'),
    RankingSincronizado: null,
  });

  // For an empty list, 'RankingCarregado' still counts as waiting: nothing was stored, but the
  // synchronisation is about to start. Only 'RankingSincronizado' means that there really is
  // nobody. Cases not named in the chain below end in the failure view.
  const { caso, ranking, categorias, categoria } = state;
  // The tabs work with indices and the bloc with keys. `Object.keys` and `Object.values` have the
  // same order, so index 2 means the same category in both.
  const chaves = Object.keys(categorias.categorias);
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <View style={{ backgroundColor: primaria }}>
        <BarraDoApp>
          <AcaoVoltar />
          <TituloDaBarra texto="Quelvar Ranking" />
          <Sincronizar
            sincronizando={sincronizando}
            falhou={caso === 'FalhaAoSincronizarRanking' || caso === 'RankingSemConexao'}
            aoTocar={sincronizar}
          />
        </BarraDoApp>
        {ranking.length > 0 && (
          <BarraDeAbas
            abas={Object.values(categorias.categorias).map(nomeDaCategoria)}
            selecionada={chaves.indexOf(categoria)}
            aoSelecionar={(indice) =>
              enviar({ caso: 'SelecionarCategoriaRankingEvent', categoria: chaves[indice] ?? categoria })
            }
          />
        )}
      </View>
      {ranking.length > 0 ? (
        <Lugares state={state} />
      ) : sincronizando || caso === 'RankingInicial' || caso === 'RankingCarregado' ? (
        <ListaEmEspera />
      ) : caso === 'RankingSemConexao' ? (
        <SemInternet aoRepetir={sincronizar} />
      ) : caso === 'RankingSincronizado' ? (
        <SemItens
          imagem="pagamentos_falha"
          texto={translate('ranking_vazio')}
          acao={{ rotulo: translate('sincronizar'), aoTocar: sincronizar }}
        />
      ) : (
        <FalhaAoCarregar texto={translate('falha_carregar_ranking')} aoRepetir={sincronizar} />
      )}
    </View>
  );
}

/**
 * Limits the rows only. The podium gets the whole ranking and picks its own three.
 */
const QUANTOS = 10;
/** How many rows fit on a large phone below the podium. The others are drawn later. */
const CABEM = 6;

/** The podium and the first ten. If the logged-in user isn't among them, they come last. */
function Lugares({ state }: { readonly state: RankingState }) {
  const { ranking, categorias, categoria, rankingUsuarioDaSessao: daSessao } = state;
  const { bottom } = useSafeAreaInsets();
  // The bloc has already sorted the list by the category shown, so the first ten are the best ten.
  const melhores = ranking.slice(0, QUANTOS);
  const desenhar = (item: RankingItem) => {
    // False for everybody if the user has no entry, and nobody can be compared then.
    const ehDaSessao = item.id === daSessao?.id;
    // Gives undefined without a user, false for the user's own row, and otherwise a function. The
    // card accepts only a function or undefined, hence the `|| undefined` below.
    const comparar = daSessao && !ehDaSessao && (() => abrirVersus({ daSessao, outro: item, categorias }));
    return (
      <RankingCard
        key={item.id}
        item={item}
        categoria={categoria}
        ehDaSessao={ehDaSessao}
        aoComparar={comparar || undefined}
      />
    );
  };
  // A user in row 12 sees ten rows, the dots and then their own row. A user in row 8 is already in
  // the second batch, and the check against `melhores` prevents a second row with the same key.
  // Drawing the later rows after the visible ones lets the podium and the first six appear sooner.
  return (
    <ScrollView contentContainerStyle={{ paddingBottom: bottom + MARGEM_DOS_CARTOES }}>
      <Podio ranking={ranking} categoria={categoria} />
      <View style={estilos.lista}>
        {melhores.slice(0, CABEM).map(desenhar)}
        <DepoisDoVisivel>
          {melhores.slice(CABEM).map(desenhar)}
          {daSessao && !melhores.some(({ id }) => id === daSessao.id) && (
            <>
              <Text aria-hidden style={estilos.reticencias}>
                ...
              </Text>
              {desenhar(daSessao)}
            </>
          )}
        </DepoisDoVisivel>
      </View>
    </ScrollView>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  lista: { gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES },
  reticencias: { textAlign: 'center', color: AppPalette.textoCinza },
});
