/*
 * Shows the outcome of the search that arrives as route parameters. The page creates a bloc for
 * that search, sends it a query on opening, and draws the legs in its state for the selected tab.
 * Opening, the sync action and the retry buttons share one function, so they all take the same
 * path. The bloc's case and the running query together decide between waiting, failure and an
 * empty result.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { type ReactElement, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoVoltar, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from '#/ui/listas/situacoes';
import type { Rotas } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { DisponibilidadeBloc } from './DisponibilidadeBloc';
import { voosParaExibir } from './dados/regrasDosTrechos';
import { TrechosRepository } from './dados/TrechosRepository';
import { VooDisponivelCard } from './VooDisponivelCard';

/**
 * The position is the index of the tab: 0 is the way there and 1 the way back. The labels and the
 * list both rely on this order.
 */
const SENTIDOS = ['ida', 'volta'] as const;

/** The flights that were found, with a tab for the way there and one for the way back. */
export function VoosDisponiveisPage() {
  const { params: busca } = useRoute<RouteProp<Rotas, '/voos_disponiveis'>>();
  const { origem, destino, dataIda, dataVolta } = busca;
  // The bloc gets the search and the user's id when it is created. Without a loaded user the id
  // sent along is 0.
  const bloc = useBlocDaTela(
    (ler) =>
      new DisponibilidadeBloc(
        {
          trechos: ler(TrechosRepository),
          conexao: ler(ConnectivityService),
          idUsuario: ler(UsuarioBloc).state.usuario?.id ?? 0,
        },
        busca,
      ),
  );
  const [{ caso, trechos }, enviar] = useEstado(bloc);
  const buscando = useEmCurso(bloc, ['ConsultarTrechosEvent']);
  const [aba, escolherAba] = useState(0);
  const { fundo, primaria } = usePaleta();
  const consultar = () => enviar({ caso: 'ConsultarTrechosEvent' });
  useAoAbrir(consultar);

  const semInternet = caso === 'DisponibilidadeSemConexao';
  // Having no connection counts as a failure too, which marks the sync action and shows the
  // warning that the flights may be out of date.
  const falhou = semInternet || caso === 'FalhaAoBuscarTrechosNoServidor';

  // The order of the checks matters. A running query comes first, so a retry shows waiting and not
  // the previous failure. The initial case also counts as waiting; otherwise "no flights found"
  // could appear before the first query starts. `semInternet` must come before `falhou`, which
  // includes it.
  function semVoos(): ReactElement {
    if (buscando || caso === 'DisponibilidadeInicial') return <ListaEmEspera />;
    if (semInternet) return <SemInternet aoRepetir={consultar} />;
    if (falhou) {
      return <FalhaAoCarregar texto={translate('passagens_sincronizadas_falha')} aoRepetir={consultar} />;
    }
    return <SemItens imagem="minhas_viagens_vazio" texto={translate('nenhum_voo_encontrado')} />;
  }

  // A one-way search has no `dataVolta` and gets a single tab; a round trip gets two. Changing
  // tabs sends no new query, since `voosParaExibir` picks the offers for either way from the same
  // `trechos`.
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <View style={{ backgroundColor: primaria }}>
        <BarraDoApp>
          <AcaoVoltar />
          <TituloDaBarra texto={`${origem.codAeroporto} - ${destino.codAeroporto}`} />
          <Sincronizar sincronizando={buscando} falhou={falhou} aoTocar={consultar} />
        </BarraDoApp>
        <BarraDeAbas
          abas={[dataIda, ...(dataVolta ? [dataVolta] : [])].map(
            (dia, indice) => `${translate(SENTIDOS[indice] ?? 'ida')} · ${formatarData(dia)}`,
          )}
          selecionada={aba}
          aoSelecionar={escolherAba}
        />
      </View>
      <DynamicListViewWidget
        // The key makes another list of each tab, so that it starts at its top.
        key={aba}
        emCartoes
        itens={voosParaExibir(trechos, busca, SENTIDOS[aba] ?? 'ida')}
        chave={({ chave }) => chave}
        desenhar={(oferta) => <VooDisponivelCard oferta={oferta} />}
        topo={
          falhou ? (
            <Text role="alert" style={estilos.aviso}>
              {translate('as_passagens_podem_estar_desatualizadas')}
            </Text>
          ) : undefined
        }
        vazio={semVoos()}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  aviso: { ...estilosDeTexto.bodyMedium, lineHeight: 18, paddingHorizontal: 4, color: AppPalette.textoCinza },
});
