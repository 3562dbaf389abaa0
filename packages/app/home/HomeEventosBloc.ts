import { Bloc, type Execucao } from '#/base/Bloc';
import { AppException } from '#/base/falhas';
import { comoAntes } from '#/base/igualdade';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import { statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import type { CapturasBloc } from '#/features/viagens/eventos/CapturasBloc';
import type { MapaDeObjetos } from '#/features/viagens/eventos/ObjetosDosEventos';
import {
  SINCRONIZACAO_DA_AGENDA,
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
  /** Events whose objects are there and pass the filter. The same list as before, if they are the same. */
  readonly visiveis: readonly Evento[];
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
  visiveis: [],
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
    this.aoFechar(tabela.ouvirExecucoes(acompanhar));
    this.aoFechar(capturas.ouvir(acompanhar));
    acompanhar();
    if (abrirPesquisa) this.enviar({ caso: 'AbrirPesquisaEvent' });
  }

  /** There are thousands of events, and the blocs before keep what hasn't changed: here another object counts. */
  protected override mesmoEstado(a: HomeEventosState, b: HomeEventosState): boolean {
    return (Object.keys({ ...a, ...b }) as (keyof HomeEventosState)[]).every((nome) => a[nome] === b[nome]);
  }

  private acompanhar(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    if (!this.state.pesquisando && !this.esperaOInicio()) emitir(this.seguindo());
  }

  /**
   * On a first visit today's flights are the last to arrive. The agenda waits for them, instead of opening at another
   * day and jumping.
   */
  private esperaOInicio(): boolean {
    const [carregar, ...buscar] = SINCRONIZACAO_DA_AGENDA;
    return (
      this.state.visiveis.length === 0 && !this.tabela.emCurso(carregar) && this.tabela.emCurso(...buscar)
    );
  }

  private abrirPesquisa(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    emitir({ ...this.state, caso: 'HomeEventosPesquisando', pesquisando: true });
  }

  private fecharPesquisa(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    emitir({ ...this.seguindo(), pesquisando: false });
  }

  private filtrar(
    { pendentesDeEmissao, emitidos }: Partial<Filtro>,
    { emitir }: Execucao<HomeEventosState>,
  ): void {
    emitir(
      comVisiveis({
        ...this.state,
        caso: 'HomeEventosFiltrado',
        pendentesDeEmissao: pendentesDeEmissao ?? this.state.pendentesDeEmissao,
        emitidos: emitidos ?? this.state.emitidos,
      }),
    );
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
      emitir(comVisiveis({ ...this.state, caso: 'HomeEventosExcluido', emExclusao: semEste(), excluidos }));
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

  /** The agenda as the events table and the device are now. */
  private seguindo(): HomeEventosState {
    const { state: tabela } = this.tabela;
    switch (tabela.caso) {
      case 'TabelaDeEventosInicial':
      case 'CarregandoTabelaDeEventos':
        return { ...INICIAL, caso: 'HomeEventosAguardando' };
      case 'FalhaAoCarregarTabelaDeEventos':
        return { ...INICIAL, caso: 'HomeEventosFalha' };
      default:
        return comVisiveis({
          ...this.state,
          caso: 'HomeEventosAtualizado',
          ...comCapturas(tabela, this.capturas.state.objetos),
          carregamentoCompleto: tabela.carregamentoCompleto,
        });
    }
  }
}

function comCapturas({ eventos, objetosDosEventos: objetos }: TabelaDeEventosState, capturas: MapaDeObjetos) {
  /** The back-end keeps the number that the device gave it; another phone may have given the same. */
  const jaTem = ({ id, idPai }: Evento, captura: object | undefined) =>
    captura instanceof Despesa &&
    eventos.some((evento) => {
      const objeto = evento.idPai === idPai && objetos.get(evento);
      return objeto instanceof Despesa && objeto.idOffline === id && objeto.nome === captura.nome;
    });
  const esperando = [...capturas].filter(([evento, captura]) => !jaTem(evento, captura));
  if (esperando.length === 0) return { eventos, objetos };
  return {
    eventos: [...eventos, ...esperando.map(([evento]) => evento)].sort((um, outro) =>
      um.data.comparar(outro.data),
    ),
    objetos: new Map([...objetos, ...esperando]),
  };
}

function passa({ pendentesDeEmissao, emitidos }: Filtro, objeto: object): boolean {
  if (!(objeto instanceof Pedido) || (!pendentesDeEmissao && !emitidos)) return true;
  const status = statusDeExibicao(objeto).toLowerCase();
  return (pendentesDeEmissao && status === 'reservado') || (emitidos && status === 'emitido');
}

function comVisiveis(state: HomeEventosState): HomeEventosState {
  const visiveis = state.eventos.filter((evento) => {
    const objeto = state.objetos.get(evento);
    if (!objeto || state.excluidos.some((excluido) => excluido.igualA(evento))) return false;
    return passa(state, objeto);
  });
  return { ...state, visiveis: comoAntes(visiveis, state.visiveis) };
}
