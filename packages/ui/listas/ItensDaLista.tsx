import { useIsFocused } from '@react-navigation/native';
import { type ReactElement, useEffect } from 'react';
import { useEmCurso, useEstado } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { ComId, ListaBloc, ListaState } from '#/core/paginacao/ListaBloc';
import type { NomeDaImagem } from '#/ui/avatares/ImagemAsset';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { DynamicListViewWidget } from './DynamicListViewWidget';
import { FalhaAoCarregar, ListaEmEspera, SemInternet, SemItens } from './situacoes';

interface Vazia {
  readonly imagem: NomeDaImagem;
  readonly texto: ChaveDeTraducao;
}

export interface ItensDaListaProps<T extends ComId> {
  readonly bloc: ListaBloc<T>;
  /** Gives those that shall be seen. */
  readonly filtrar?: ((itens: readonly T[]) => readonly T[]) | undefined;
  /** People look for something, which may be on any page. */
  readonly emPesquisa?: boolean;
  readonly desenhar: (item: T) => ReactElement;
  /** Above the items that are shown. */
  readonly topo?: ((itens: readonly T[]) => ReactElement) | undefined;
  /** Says that nothing waits. */
  readonly vazia: Vazia;
  /** Says that the filter leaves nothing. */
  readonly semAchados?: Vazia | undefined;
  readonly falha: ChaveDeTraducao;
}

/** The cards of a list that waits for somebody, or what there is to say in their place. */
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
    // Also when people come back: they may have decided on a web page.
    if (naFrente) enviar({ caso: 'AbrirListaEvent' });
  }, [naFrente, enviar]);
  const { caso, ehPaginaFinal } = state;
  const carregando = useEmCurso(bloc, ['CarregarMaisEvent']);
  const parou = caso === 'FalhaAoCarregarMais' || caso === 'ListaSemConexao';
  const itens = filtrar ? filtrar(state.itens) : state.itens;
  // A filter that leaves nothing may leave something of the next page.
  const procurando = (emPesquisa || itens.length === 0) && state.itens.length > 0 && !ehPaginaFinal && !parou;
  useEffect(() => {
    if (procurando && !carregando) enviar({ caso: 'CarregarMaisEvent' });
  }, [procurando, carregando, enviar]);
  // An empty list says it itself.
  const seHouver =
    <M,>(mensagem: M) =>
    ({ itens }: ListaState<T>) =>
      itens.length > 0 ? mensagem : undefined;
  useMensagens(
    bloc,
    {
      FalhaAoSincronizarLista: seHouver(['falha', falha] as const),
      ListaSemConexao: seHouver(['aviso', 'usuario_sem_internet'] as const),
      ListaSincronizada: null,
    },
    { FalhaAoCarregarMais: ['falha', 'falha_carregar_mais'], MaisCarregados: null },
  );

  const repetir = () => enviar({ caso: 'SincronizarListaEvent' });

  function semItens(): ReactElement {
    if (procurando || (emPesquisa && esperando)) return <ListaEmEspera />;
    if (state.itens.length > 0) {
      return <SemItens imagem={semAchados.imagem} texto={translate(semAchados.texto)} />;
    }
    if (esperando || caso === 'ListaInicial') return <ListaEmEspera />;
    // Without a first answer nobody knows whether something waits.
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
