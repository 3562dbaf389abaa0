/*
 * Opens a full screen that compares the logged-in user with one other person. The caller passes
 * the user's entry and the categories as they are; the other person's entry is fetched again,
 * because the one from the list may lack categories. Once it is there, a large comparison for
 * 'geral' comes first and a small one for each other category follows. Until then the screen shows
 * waiting, offline or failure, the last two with a way to retry.
 */
import { ScrollView, StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { RankingRepository } from '#/features/chat_ranking/dados/RankingRepository';
import type { CategoriasDoRanking, RankingItem } from '#/models/ranking';
import { Cartao, ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { FalhaAoCarregar, ListaEmEspera, SemInternet } from '#/ui/listas/situacoes';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { Confronto } from './Confronto';
import { nomeDaCategoria } from './textos';
import { VersusBloc } from './VersusBloc';

interface VersusPageProps {
  /** The logged-in user. */
  readonly daSessao: RankingItem;
  /**
   * Only the user id is taken from here, for the query. What appears on screen is the entry that
   * the query returns.
   */
  readonly outro: RankingItem;
  /**
   * Decides which categories get a card, in which order and under which name.
   */
  readonly categorias: CategoriasDoRanking;
}

/** Opens a comparison of two people, in each category and in all together. */
export const abrirVersus = (props: VersusPageProps): void =>
  void mostrar(<VersusConteudo {...props} />, { tipo: 'tela', rotulo: translate('duelo') });

/**
 * 'geral' is filtered out of the lower list because it already has the large card at the top. With
 * 'geral', 'antecedencia' and 'economia' there are one large and two small comparisons. A category
 * in which somebody has no place still gets its card, as the comparison can deal with that.
 */
function VersusConteudo({ daSessao, outro, categorias }: VersusPageProps) {
  // Built here and not from a shared recipe, because the bloc needs the two people from the props
  // besides the services from the scope.
  const bloc = useBlocDaTela(
    (ler) => new VersusBloc(ler(RankingRepository), ler(ConnectivityService), outro.usuario.id, daSessao),
  );
  // The person is checked before `caso`. If 'VersusCarregado' comes without a person, they weren't
  // found, and the screen shows the same failure as for a failed query. The initial and the
  // loading state are what remains for the waiting view.
  const [{ caso, rankingOutroUsuario }, enviar] = useEstado(bloc);
  const fechar = useFechar();
  const { bottom } = useSafeAreaInsets();
  // Shared by the opening and both retry buttons, so a retry runs exactly the same query.
  const carregar = () => enviar({ caso: 'CarregarVersusEvent' });
  useAoAbrir(carregar);
  return (
    <TelaComTitulo titulo={translate('duelo')} aoVoltar={fechar}>
      {rankingOutroUsuario ? (
        <ScrollView contentContainerStyle={[estilos.pagina, { paddingBottom: bottom + MARGEM_DOS_CARTOES }]}>
          <Cartao style={estilos.cartao}>
            <Confronto daSessao={daSessao} outro={rankingOutroUsuario} categoria="geral" geral />
          </Cartao>
          <Text role="heading" style={estilos.titulo}>
            {translate('por_categoria')}:
          </Text>
          {Object.entries(categorias.categorias)
            .filter(([chave]) => chave !== 'geral')
            .map(([chave, nome]) => (
              <Cartao key={chave} style={estilos.cartao}>
                <Text style={estilos.categoria}>{nomeDaCategoria(nome)}</Text>
                <Confronto daSessao={daSessao} outro={rankingOutroUsuario} categoria={chave} />
              </Cartao>
            ))}
        </ScrollView>
      ) : caso === 'VersusSemConexao' ? (
        <SemInternet aoRepetir={carregar} />
      ) : caso === 'FalhaAoCarregarVersus' || caso === 'VersusCarregado' ? (
        <FalhaAoCarregar texto={translate('falha_carregar_duelo')} aoRepetir={carregar} />
      ) : (
        <ListaEmEspera />
      )}
    </TelaComTitulo>
  );
}

const estilos = StyleSheet.create({
  pagina: { gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES },
  cartao: { gap: 8, padding: 14 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(700), marginTop: 8, color: AppPalette.preto87 },
  categoria: { ...estilosDeTexto.titleMedium, ...fonte(500), textAlign: 'center', color: AppPalette.preto87 },
});
