import { Bloc, type Execucao } from '#/base/Bloc';
import { AppException } from '#/base/falhas';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import { statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import type { CapturasBloc } from '#/features/viagens/eventos/CapturasBloc';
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
  | { readonly caso: 'AbrirPesquisaEvent' | 'FecharPesquisaEvent' | 'EventosAlteradosEvent' }
  | ({ readonly caso: 'FiltrarEventosEvent' } & Partial<Filtro>)
  | { readonly caso: 'ExcluirDaLinhaDoTempoEvent'; readonly evento: Evento };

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
  /** Why the last one could not be deleted. */
  readonly falha?: ChaveDeTraducao | undefined;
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

export const ehComprovante = ({ tipoEvento }: Evento): boolean => tipoEvento === 'EventoDeDespesaComprovante';

/** Only expenses that nobody has been asked to approve can go. */
class DespesaEmAndamentoException extends AppException {
  override name = 'DespesaEmAndamentoException';
}

interface ExclusaoDeDespesas {
  excluirDespesa(idPlano: number, idDespesa: number): Promise<unknown>;
}

/**
 * What the home agenda shows, and how: filtered, or at rest during a search. Beside the events table stands what the
 * device has captured.
 */
export class HomeEventosBloc extends Bloc<HomeEventosEvent, HomeEventosState> {
  constructor(
    private readonly tabela: TabelaDeEventosBloc,
    private readonly capturas: Pick<CapturasBloc, 'state' | 'ouvir' | 'excluir'>,
    private readonly planos: ExclusaoDeDespesas,
    { abrirPesquisa = false } = {},
  ) {
    super(INICIAL);
    this.tratar({
      EventosAlteradosEvent: this.acompanhar,
      AbrirPesquisaEvent: this.abrirPesquisa,
      FecharPesquisaEvent: this.fecharPesquisa,
      FiltrarEventosEvent: this.filtrar,
      ExcluirDaLinhaDoTempoEvent: this.excluir,
    });
    const acompanhar = () => this.enviar({ caso: 'EventosAlteradosEvent' });
    this.aoFechar(tabela.ouvir(acompanhar));
    this.aoFechar(capturas.ouvir(acompanhar));
    acompanhar();
    if (abrirPesquisa) this.enviar({ caso: 'AbrirPesquisaEvent' });
  }

  private acompanhar(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    if (this.state.pesquisando) return;
    const novo = seguindo(this.state, this.tabela.state, this.capturas.state.objetos);
    // What is only being fetched anew stays under people's eyes until it is there.
    const faltam = eventosVisiveis(novo).length < eventosVisiveis(this.state).length;
    if (!faltam || !esperaNovidades(this.tabela.state)) emitir(novo);
  }

  private abrirPesquisa(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    emitir({ ...this.state, caso: 'HomeEventosPesquisando', pesquisando: true });
  }

  private fecharPesquisa(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    emitir({ ...seguindo(this.state, this.tabela.state, this.capturas.state.objetos), pesquisando: false });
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
      if (!(await this.capturas.excluir(evento))) {
        await this.planos.excluirDespesa(evento.idPai, evento.id);
      }
      const excluidos = [...this.state.excluidos, evento];
      emitir({ ...this.state, caso: 'HomeEventosExcluido', emExclusao: semEste(), excluidos });
    } catch (erro) {
      const emAndamento = erro instanceof DespesaEmAndamentoException;
      const falha = ehComprovante(evento) ? 'falha_excluir_foto_de_comprovante' : 'falha_excluir_despesa';
      emitir({
        ...this.state,
        caso: 'HomeEventosFalhaAoExcluir',
        emExclusao: semEste(),
        falha: emAndamento ? 'condicao_exclusao_de_despesa' : falha,
      });
      if (!emAndamento) relatar(erro);
    }
  }
}

/** The agenda as the events table and the device are now. */
function seguindo(
  state: HomeEventosState,
  tabela: TabelaDeEventosState,
  capturas: MapaDeObjetos,
): HomeEventosState {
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
        ...comCapturas(tabela, capturas),
        carregamentoCompleto: tabela.carregamentoCompleto,
      };
  }
}

function comCapturas({ eventos, objetosDosEventos: objetos }: TabelaDeEventosState, capturas: MapaDeObjetos) {
  if (capturas.size === 0) return { eventos, objetos };
  return {
    eventos: [...eventos, ...capturas.keys()].sort((um, outro) => um.data.comparar(outro.data)),
    objetos: new Map([...objetos, ...capturas]),
  };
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
