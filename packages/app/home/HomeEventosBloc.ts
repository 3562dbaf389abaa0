import { Bloc, type Execucao } from '#/base/Bloc';
import { motivoDoBackend } from '#/base/falhas';
import { comoAntes } from '#/base/igualdade';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import {
  DespesaEmAndamentoException,
  DespesaForaDoPlanoException,
  type PlanoRepository,
} from '#/features/planos/dados/PlanoRepository';
import { statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import { CapturaJaEnviadaException, type CapturasBloc } from '#/features/viagens/eventos/CapturasBloc';
import { type MapaDeObjetos, temObjeto } from '#/features/viagens/eventos/ObjetosDosEventos';
import {
  SINCRONIZACAO_DA_AGENDA,
  type TabelaDeEventosBloc,
  type TabelaDeEventosState,
} from '#/features/viagens/eventos/TabelaDeEventosBloc';
import type { Evento } from '#/models/assistencia';
import { Despesa } from '#/models/despesas';
import { Pedido } from '#/models/pedidos';

interface Filtro {
  /** Whether to show trips that are booked but not issued yet. */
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
  /** The events that have an object and pass the filter. If they are the same as before, so is the list. */
  readonly visiveis: readonly Evento[];
  readonly carregamentoCompleto: boolean;
  /** Whether people are searching. The agenda doesn't change meanwhile. */
  readonly pesquisando: boolean;
  readonly emExclusao: readonly Evento[];
  /** What people have deleted. The events table may still contain it for a while. */
  readonly excluidos: MapaDeObjetos;
  /** The message, if the last event couldn't be deleted. */
  readonly falha?: ChaveDeTraducao | undefined;
  /** The back-end's own reason, which belongs into that text. */
  readonly recusa?: string | undefined;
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
  excluidos: new Map(),
};

export const ehComprovante = ({ tipoEvento }: Evento): boolean => tipoEvento === 'EventoDeDespesaComprovante';

/**
 * The home's agenda: the events table together with the records that were captured on the device. It can be filtered,
 * and doesn't change during a search.
 */
export class HomeEventosBloc extends Bloc<HomeEventosEvent, HomeEventosState> {
  constructor(
    private readonly tabela: TabelaDeEventosBloc,
    private readonly capturas: Pick<CapturasBloc, 'state' | 'ouvir' | 'excluir'>,
    private readonly planos: Pick<PlanoRepository, 'excluirDespesa' | 'falhasTardias'>,
    abrirPesquisa = false,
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

  /** Compares by identity: there are thousands of events, and unchanged ones stay the same objects. */
  protected override mesmoEstado(a: HomeEventosState, b: HomeEventosState): boolean {
    return (Object.keys({ ...a, ...b }) as (keyof HomeEventosState)[]).every((nome) => a[nome] === b[nome]);
  }

  private acompanhar(_: unknown, { emitir }: Execucao<HomeEventosState>): void {
    // A search that was opened together with the home still needs an agenda below it.
    const parada = this.state.pesquisando && this.state.eventos.length > 0;
    if (!parada && !this.esperaOInicio()) emitir({ ...this.seguindo(), pesquisando: this.state.pesquisando });
  }

  /**
   * Whether to wait before showing the agenda. On the first visit, today's flights arrive last: the agenda would open
   * at another day and then jump. What is there when the screen opens shows at once.
   */
  private esperaOInicio(): boolean {
    const [carregar, ...buscar] = SINCRONIZACAO_DA_AGENDA;
    return (
      this.state.caso !== 'HomeEventosInicial' &&
      this.state.visiveis.length === 0 &&
      !this.tabela.emCurso(carregar) &&
      this.tabela.emCurso(...buscar)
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
    const item = this.state.objetos.get(evento);
    emitir({ ...this.state, caso: 'HomeEventosExcluindo', emExclusao: [...semEste(), evento] });
    try {
      if (item instanceof Despesa && item.status !== 'Criado') throw new DespesaEmAndamentoException();
      if (!(await this.capturas.excluir(evento))) {
        await this.planos.excluirDespesa(evento.idPai, evento.id);
      }
      const excluidos = new Map([...this.state.excluidos, [evento, item]]);
      emitir(comVisiveis({ ...this.state, caso: 'HomeEventosExcluido', emExclusao: semEste(), excluidos }));
    } catch (erro) {
      const recusa = motivoDoBackend(erro);
      const motivo = motivoDe(erro) ?? (recusa ? 'recusado' : undefined);
      const padrao = ehComprovante(evento) ? 'falha_excluir_foto_de_comprovante' : 'falha_excluir_despesa';
      const falha = motivo ?? padrao;
      // If people still look at the agenda, its own message comes next, and takes the place of this one.
      this.planos.falhasTardias.emitir({
        titulo:
          item instanceof Despesa ? item.nome : translate(ehComprovante(evento) ? 'comprovante' : 'despesa'),
        texto: preencherParametros(translate(falha === 'nao_conferido' ? padrao : falha), [recusa ?? '']),
      });
      emitir({ ...this.state, caso: 'HomeEventosFalhaAoExcluir', emExclusao: semEste(), falha, recusa });
      if (!motivo) relatar(erro);
    }
  }

  /** The state that follows from the present events table and the captured records. */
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

/** Why an expense wasn't deleted, if that is no fault of the app. */
function motivoDe(erro: unknown): ChaveDeTraducao | undefined {
  if (erro instanceof DespesaEmAndamentoException) return 'condicao_exclusao_de_despesa';
  if (erro instanceof DespesaForaDoPlanoException) return 'despesa_fora_do_plano';
  if (erro instanceof CapturaJaEnviadaException) return 'despesa_ja_enviada';
  return mensagemDaDuvida(erro);
}

const temEsteValor = (objeto: object | undefined, { valor }: Despesa): boolean =>
  objeto instanceof Despesa && objeto.valor.valorBase === valor.valorBase;

function comCapturas({ eventos, objetosDosEventos: objetos }: TabelaDeEventosState, capturas: MapaDeObjetos) {
  // Of thousands of events, only those of a captured record's own plan can be about it.
  const porPlano = new Map([...capturas.keys()].map(({ idPai }) => [idPai, [] as Evento[]]));
  for (const evento of eventos) porPlano.get(evento.idPai)?.push(evento);
  /**
   * The event for a captured record that the back-end has already, under the number that the device has given it. Another
   * phone may have given the same number, so more must be equal.
   */
  const noServidor = ({ id, idPai }: Evento, { nome }: Despesa) =>
    porPlano.get(idPai)?.find((evento) => {
      const objeto = objetos.get(evento);
      return objeto instanceof Despesa && objeto.idOffline === id && objeto.nome === nome;
    });
  const repetidos = new Set<Evento>();
  for (const [evento, captura] of capturas) {
    const outro = captura instanceof Despesa && noServidor(evento, captura);
    // The back-end's amount is an old one if people have typed another here since.
    if (outro) repetidos.add(temEsteValor(objetos.get(outro), captura) ? evento : outro);
  }
  const esperando = [...capturas].filter(([evento]) => !repetidos.has(evento));
  if (esperando.length === 0) return { eventos, objetos };
  const ficam = eventos.filter((evento) => !repetidos.has(evento));
  return {
    eventos: [...ficam, ...esperando.map(([evento]) => evento)].sort((um, outro) =>
      um.data.comparar(outro.data),
    ),
    objetos: new Map([...ficam.map((evento) => [evento, objetos.get(evento)] as const), ...esperando]),
  };
}

function passa({ pendentesDeEmissao, emitidos, objetos }: HomeEventosState, evento: Evento): boolean {
  if (!pendentesDeEmissao && !emitidos) return true;
  const objeto = objetos.get(evento);
  if (!(objeto instanceof Pedido)) return true;
  const status = statusDeExibicao(objeto).toLowerCase();
  return (pendentesDeEmissao && status === 'reservado') || (emitidos && status === 'emitido');
}

/**
 * Whether people have deleted this. An expense that was just sent is both in its plan and among the captured records,
 * until the outbox and the events table know better.
 */
const foiExcluido = ({ excluidos, objetos }: HomeEventosState, evento: Evento): boolean =>
  [...excluidos].some(([excluido, item]) => {
    if (excluido.igualA(evento)) return true;
    if (excluido.idPai !== evento.idPai || !(item instanceof Despesa) || !item.idOffline) return false;
    const objeto = objetos.get(evento);
    return objeto instanceof Despesa && objeto.idOffline === item.idOffline && objeto.status === 'Criado';
  });

function comVisiveis(state: HomeEventosState): HomeEventosState {
  const visiveis = state.eventos.filter(
    (evento) => temObjeto(state.objetos, evento) && !foiExcluido(state, evento) && passa(state, evento),
  );
  return { ...state, visiveis: comoAntes(visiveis, state.visiveis) };
}
