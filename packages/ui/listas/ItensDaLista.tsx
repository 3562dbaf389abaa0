import { useIsFocused } from '@react-navigation/native';
import { type ReactElement, useEffect } from 'react';
import { useEmCurso, useEstado } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { ComId, ListaBloc } from '#/core/paginacao/ListaBloc';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { avisoDaLista, useMensagens } from '#/ui/mensagens/mensagens';
import { DynamicListViewWidget } from './DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from './situacoes';

interface Vazia {
  readonly imagem: NomeDaImagem;
  readonly texto: ChaveDeTraducao;
}

export interface ItensDaListaProps<T extends ComId> {
  readonly bloc: ListaBloc<T>;
  /** Gives the items to show. */
  readonly filtrar?: ((itens: readonly T[]) => readonly T[]) | undefined;
  /** Whether people are searching: then all pages are loaded, since any of them may have what they look for. */
  readonly emPesquisa?: boolean;
  readonly desenhar: (item: T) => ReactElement;
  /** Content above the items; it is given those that are shown. */
  readonly topo?: ((itens: readonly T[]) => ReactElement) | undefined;
  /** What to show if the list is empty. */
  readonly vazia: Vazia;
  /** What to show if the filter leaves nothing. */
  readonly semAchados?: Vazia | undefined;
  readonly falha: ChaveDeTraducao;
}

/** The cards of a `ListaBloc`, or what to show instead: that it loads, is empty or has failed. */
export function ItensDaLista<T extends ComId>({
  bloc,
  filtrar,
  emPesquisa = false,
  desenhar,
  topo,
  vazia,
  semAchados = { imagem: 'busca_empty', texto: 'busca_universal_empty_state_titulo' },
  falha,
}: ItensDaListaProps<T>) {
  const [state, enviar] = useEstado(bloc);
  const esperando = useEmCurso(bloc, ['AbrirListaEvent', 'SincronizarListaEvent']);
  const naFrente = useIsFocused();
  useEffect(() => {
    if (naFrente) enviar({ caso: 'AbrirListaEvent' });
  }, [naFrente, enviar]);
  useEffect(() => () => enviar({ caso: 'FecharListaEvent' }), [enviar]);
  const { caso, ehPaginaFinal } = state;
  const carregando = useEmCurso(bloc, ['CarregarMaisEvent']);
  const parou = caso === 'FalhaAoCarregarMais' || caso === 'ListaSemConexao';
  const itens = filtrar ? filtrar(state.itens) : state.itens;
  // If the filter leaves nothing of this page, the next one may still have something.
  const procurando = (emPesquisa || itens.length === 0) && state.itens.length > 0 && !ehPaginaFinal && !parou;
  useEffect(() => {
    if (procurando && !carregando) enviar({ caso: 'CarregarMaisEvent' });
  }, [procurando, carregando, enviar]);
  useMensagens(
    bloc,
    {
      FalhaAoSincronizarLista: (lista) => avisoDaLista(lista.itens, 'falha', falha),
      ListaSemConexao: (lista) => avisoDaLista(lista.itens, 'aviso', 'aplicativo_sem_conexao'),
      ListaSincronizada: null,
    },
    { FalhaAoCarregarMais: ['falha', 'falha_carregar_mais'], MaisCarregados: null },
  );

  const repetir = () => enviar({ caso: 'SincronizarListaEvent' });

  function semItens(): ReactElement {
    if (procurando || (emPesquisa && esperando)) return <ListaEmEspera />;
    if (state.itens.length > 0 && !ehPaginaFinal) {
      // The filter leaves nothing of what is there, and more can't be fetched now.
      const buscarMais = () => enviar({ caso: 'CarregarMaisEvent' });
      return caso === 'ListaSemConexao' ? (
        <SemInternet aoRepetir={buscarMais} />
      ) : (
        <FalhaAoCarregar texto={translate('falha_carregar_mais')} aoRepetir={buscarMais} />
      );
    }
    if (state.itens.length > 0) {
      return <SemItens imagem={semAchados.imagem} texto={translate(semAchados.texto)} />;
    }
    if (esperando || caso === 'ListaInicial') return <ListaEmEspera />;
    // Without any answer from the back-end, nobody knows whether the list is empty.
    if (caso === 'ListaSemConexao' && !ehPaginaFinal) return <SemInternet aoRepetir={repetir} />;
    if (caso === 'FalhaAoSincronizarLista' || caso === 'FalhaAoCarregarLista') {
      return <FalhaAoCarregar texto={translate(falha)} aoRepetir={repetir} />;
    }
    return (
      <SemItens
        imagem={vazia.imagem}
        texto={translate(vazia.texto)}
        acao={{ rotulo: translate('sincronizar'), aoTocar: repetir }}
      />
    );
  }

  return (
    <DynamicListViewWidget
      // The key makes another list of what people search for, so that it starts at its top.
      key={String(emPesquisa)}
      emCartoes
      itens={itens}
      chave={({ id }) => String(id)}
      desenhar={desenhar}
      topo={topo && itens.length > 0 ? topo(itens) : undefined}
      carregando={carregando}
      temMais={state.itens.length > 0 && !ehPaginaFinal}
      aoCarregarMais={() => enviar({ caso: 'CarregarMaisEvent' })}
      vazio={semItens()}
    />
  );
}
