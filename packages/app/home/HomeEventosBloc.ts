import { Bloc, type Execucao } from '#/base/Bloc';
import { AppException } from '#/base/falhas';
import { statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import {
  esperaNovidades,
  type TabelaDeEventosBloc,
  type TabelaDeEventosState,
} from '#/features/viagens/eventos/TabelaDeEventosBloc';
import type { Evento } from '#/models/assistencia';
import { Despesa } from '#/models/despesas';
import { Pedido } from '#/models/pedidos';

interface Filtro {
  /** Trips that are booked and not yet issued. */
  readonly pendentesDeEmissao: boolean;
  readonly emitidos: boolean;
}

type HomeEventosEvent =
  | { readonly caso: 'AbrirPesquisaEvent' | 'FecharPesquisaEvent' | 'TabelaDeEventosAlteradaEvent' }
  | ({ readonly caso: 'FiltrarEventosEvent' } & Partial<Filtro>)
  | { readonly caso: 'ExcluirDespesaDaLinhaDoTempoEvent'; readonly evento: Evento };

interface HomeEventosState extends Filtro {
  readonly caso:
    | 'HomeEventosInicial'
    | 'HomeEventosAguardando'
    | 'HomeEventosFalha'
    | 'HomeEventosAtualizado'
    | 'HomeEventosPesquisando'
    | 'HomeEventosFiltrado'
    | 'HomeEventosExcluindo'
    | 'HomeEventosExcluido'
    | 'HomeEventosFalhaAoExcluir';
  readonly eventos: readonly Evento[];
  readonly objetos: MapaDeObjetos;
  readonly carregamentoCompleto: boolean;
  /** The agenda rests while people search. */
  readonly pesquisando: boolean;
  readonly emExclusao: readonly Evento[];
  /** The events table may still hold them for a while. */
  readonly excluidos: readonly Evento[];
  /** Why the last expense could not be deleted. */
  readonly falha?: 'condicao_exclusao_de_despesa' | 'falha_excluir_despesa' | undefined;
}

const INICIAL: HomeEventosState = {
  caso: 'HomeEventosInicial',
  eventos: [],
  objetos: new Map(),
  carregamentoCompleto: false,
  pesquisando: false,
  pendentesDeEmissao: false,
  emitidos: false,
  emExclusao: [],
  excluidos: [],
};

/** Only expenses that nobody has been asked to approve can go. */
class DespesaEmAndamentoException extends AppException {
  override name = 'DespesaEmAndamentoException';
}

interface ExclusaoDeDespesas {
  excluirDespesa(idPlano: number, idDespesa: number): Promise<unknown>;
}

/** What the home agenda shows of the events table, and how: filtered, or at rest during a search. */
export class HomeEventosBloc extends Bloc<HomeEventosEvent, HomeEventosState> {
  constructor(
    private readonly tabela: TabelaDeEventosBloc,
    private readonly planos: ExclusaoDeDespesas,
    { abrirPesquisa = false } = {},
  ) {
    super(INICIAL);
    this.tratar({
      TabelaDeEventosAlteradaEvent: this.acompanhar,
      AbrirPesquisaEvent: this.abrirPesquisa,
      FecharPesquisaEvent: this.fecharPesquisa,
      FiltrarEventosEvent: this.filtrar,
      ExcluirDespesaDaLinhaDoTempoEvent: this.excluir,
    });
    this.aoFechar(tabela.ouvir(() => this.enviar({ caso: 'TabelaDeEventosAlteradaEvent' })));
    this.enviar({ caso: 'TabelaDeEventosAlteradaEvent' });
    if (abrirPesquisa) this.enviar({ caso: 'AbrirPesquisaEvent' });
  }

  private acompanhar(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    if (this.state.pesquisando) return;
    const novo = seguindo(this.state, this.tabela.state);
    // What is only being fetched anew stays under people's eyes until it is there.
    const faltam = eventosVisiveis(novo).length < eventosVisiveis(this.state).length;
    if (!faltam || !esperaNovidades(this.tabela.state)) emitir(novo);
  }

  private abrirPesquisa(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    emitir({ ...this.state, caso: 'HomeEventosPesquisando', pesquisando: true });
  }

  private fecharPesquisa(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    emitir({ ...seguindo(this.state, this.tabela.state), pesquisando: false });
  }

  private filtrar(
    { pendentesDeEmissao, emitidos }: Partial<Filtro>,
    { emitir }: Execucao<HomeEventosState>,
  ): void {
    emitir({
      ...this.state,
      caso: 'HomeEventosFiltrado',
      pendentesDeEmissao: pendentesDeEmissao ?? this.state.pendentesDeEmissao,
      emitidos: emitidos ?? this.state.emitidos,
    });
  }

  private async excluir(
    { evento }: { readonly evento: Evento },
    { emitir, relatar }: Execucao<HomeEventosState>,
  ): Promise<void> {
    const semEste = () => this.state.emExclusao.filter((outro) => !outro.igualA(evento));
    emitir({ ...this.state, caso: 'HomeEventosExcluindo', emExclusao: [...semEste(), evento] });
    try {
      const item = this.state.objetos.get(evento);
      if (item instanceof Despesa && item.status !== 'Criado') throw new DespesaEmAndamentoException();
      await this.planos.excluirDespesa(evento.idPai, evento.id);
      const excluidos = [...this.state.excluidos, evento];
      emitir({ ...this.state, caso: 'HomeEventosExcluido', emExclusao: semEste(), excluidos });
    } catch (erro) {
      const emAndamento = erro instanceof DespesaEmAndamentoException;
      emitir({
        ...this.state,
        caso: 'HomeEventosFalhaAoExcluir',
        emExclusao: semEste(),
        falha: emAndamento ? 'condicao_exclusao_de_despesa' : 'falha_excluir_despesa',
      });
      if (!emAndamento) relatar(erro);
    }
  }
}

/** The agenda as the events table is now. */
function seguindo(state: HomeEventosState, tabela: TabelaDeEventosState): HomeEventosState {
  switch (tabela.caso) {
    case 'TabelaDeEventosInicial':
    case 'CarregandoTabelaDeEventos':
      return { ...INICIAL, caso: 'HomeEventosAguardando' };
    case 'FalhaAoCarregarTabelaDeEventos':
      return { ...INICIAL, caso: 'HomeEventosFalha' };
    default:
      return {
        ...state,
        caso: 'HomeEventosAtualizado',
        eventos: tabela.eventos,
        objetos: tabela.objetosDosEventos,
        carregamentoCompleto: tabela.carregamentoCompleto,
      };
  }
}

function passa({ pendentesDeEmissao, emitidos }: Filtro, objeto: object): boolean {
  if (!(objeto instanceof Pedido) || (!pendentesDeEmissao && !emitidos)) return true;
  const status = statusDeExibicao(objeto).toLowerCase();
  return (pendentesDeEmissao && status === 'reservado') || (emitidos && status === 'emitido');
}

/** Events whose objects are there and pass the filter. */
export const eventosVisiveis = (state: HomeEventosState): readonly Evento[] =>
  state.eventos.filter((evento) => {
    const objeto = state.objetos.get(evento);
    if (!objeto || state.excluidos.some((excluido) => excluido.igualA(evento))) return false;
    return passa(state, objeto);
  });
