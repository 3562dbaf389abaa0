import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { Fila } from '#/base/Fila';
import { motivoDoBackend, origemDaFalha } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import type { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import type { Novidades } from '#/core/sincronizacao/Novidades';
import { type CampoExtraRepository, comCamposDaEmpresa } from '#/features/planos/dados/CampoExtraRepository';
import type { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import {
  CancelamentoImpedidoException,
  type PlanoAcoesRepository,
} from '#/features/planos/dados/PlanoAcoesRepository';
import {
  DespesaEmAndamentoException,
  DespesaForaDoPlanoException,
  type PlanoRepository,
} from '#/features/planos/dados/PlanoRepository';
import type { Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import type { Justificativa, PoliticaAplicada, PoliticaDoPlano } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import type { UsuarioExpense } from '#/models/usuarios';
import {
  chaveDasJustificativas,
  consultarJustificativasDasReservas,
  justificativasPara,
} from './justificativas';
import { listasDoPlano } from './listasDoPlano';
import type { MomentoDoPlano, PlanoAberto, PlanoState } from './PlanoState';

interface CarregarPlanoEvent {
  readonly caso: 'CarregarPlanoEvent';
  readonly idPlano: number;
  /** The plan itself, if the caller has it. */
  readonly plano?: Plano | undefined;
}
interface SincronizarPlanoEvent {
  readonly caso: 'SincronizarPlanoEvent';
  /** People have asked for it: they hear of a failure. */
  readonly aPedido?: boolean;
  /** Leaves out what the list of plans has fetched with it. */
  readonly soOPlano?: boolean;
  /** The agenda is being fetched for the same reason. */
  readonly comAgenda?: boolean;
}
interface RecarregarPlanoEvent {
  readonly caso: 'RecarregarPlanoEvent';
  readonly plano: Plano;
}
interface ExcluirDespesaDoPlanoEvent {
  readonly caso: 'ExcluirDespesaDoPlanoEvent';
  readonly despesa: Despesa;
}
interface AlterarDespesaSemFormaDePagamentoEvent {
  readonly caso: 'AlterarDespesaSemFormaDePagamentoEvent';
  readonly despesa: Despesa;
}
interface JustificarPoliticaEvent {
  readonly caso: 'JustificarPoliticaEvent';
  readonly politica: PoliticaAplicada;
  /**
   * A justification from the list, or a typed one: `new Justificativa({ descricao, isDigitada: true })`. Without
   * one, the old one is removed.
   */
  readonly justificativa?: Justificativa | undefined;
}
interface DesbloquearPoliticaEvent {
  readonly caso: 'DesbloquearPoliticaEvent';
  readonly politica: PoliticaDoPlano;
}

export type PlanoEvent =
  | {
      readonly caso:
        | 'CompletarPlanoEvent'
        | 'FecharPlanoEvent'
        | 'ReabrirPlanoEvent'
        | 'SalvarDespesasSemFormaDePagamentoEvent'
        /** Before and after a web page that changes plans. */
        | 'PausarSincronizacaoDoPlanoEvent'
        | 'RetomarSincronizacaoDoPlanoEvent';
    }
  | SincronizarPlanoEvent
  | { readonly caso: 'CancelarPlanoEvent'; readonly usuario: UsuarioExpense }
  | CarregarPlanoEvent
  | RecarregarPlanoEvent
  | ExcluirDespesaDoPlanoEvent
  | AlterarDespesaSemFormaDePagamentoEvent
  | JustificarPoliticaEvent
  | DesbloquearPoliticaEvent;

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly acoes: PlanoAcoesRepository;
  readonly justificativas: JustificativasRepository;
  readonly camposExtras: CampoExtraRepository;
  readonly conexao: ConnectivityService;
  readonly auxiliar: AuxiliarDeSincronizacao;
  readonly novidades: Pick<Novidades, 'ouvir'>;
}

/**
 * The user's part in the bloc. Only the plan's own screen gives it. Then the plan is also fetched by itself,
 * with all additional data.
 */
export interface UsuarioDoPlano {
  /** Fetches the user again: their permissions for plans may have changed. */
  readonly atualizar: () => void;
  /** Calls the listener when the user has changed. */
  readonly ouvir: (aoMudar: () => void) => () => void;
}

type Executando = Execucao<PlanoState>;

/** The cases of the state during an action, after it, and after a failure, with the text that says only this. */
type Momentos = readonly [
  fazendo: MomentoDoPlano,
  feito: MomentoDoPlano,
  falha: MomentoDoPlano,
  texto: ChaveDeTraducao,
];

interface MarcasDaAcao {
  /** What the state says only during the action. */
  readonly inicio?: Partial<PlanoAberto>;
  readonly fim?: () => Partial<PlanoAberto>;
  /** What it is about, if that isn't the plan: people read it if they see something else before a failure. */
  readonly titulo?: string;
}

/** An open plan, and all that people do with it. */
export class PlanoBloc extends Bloc<PlanoEvent, PlanoState> {
  #pausada = false;
  /** The event that has opened the plan, to repeat it after a failure. */
  #pedido: CarregarPlanoEvent | undefined;
  #ultimaSincronizacao: DataHora | undefined;
  /** Whether the plan must be fetched again, however short ago that was done. */
  #desatualizado = false;
  /** Changes run one after the other. Refreshes need no turn: the repository repeats changes on answers that are older. */
  readonly #fila = new Fila();

  constructor(
    private readonly com: Colaboradores,
    private readonly usuario?: UsuarioDoPlano,
  ) {
    super({ caso: 'PlanoInicial' });
    this.tratar({
      CarregarPlanoEvent: this.carregar,
      CompletarPlanoEvent: this.completar,
      RecarregarPlanoEvent: this.recarregar,
      SincronizarPlanoEvent: [this.sincronizar, agrupavel],
      PausarSincronizacaoDoPlanoEvent: this.pausar,
      RetomarSincronizacaoDoPlanoEvent: this.retomar,
      FecharPlanoEvent: [this.fecharPlano, descartavel],
      ReabrirPlanoEvent: [this.reabrirPlano, descartavel],
      CancelarPlanoEvent: [this.cancelarPlano, descartavel],
      ExcluirDespesaDoPlanoEvent: this.excluirDespesa,
      AlterarDespesaSemFormaDePagamentoEvent: this.alterarDespesa,
      SalvarDespesasSemFormaDePagamentoEvent: [this.salvarDespesas, descartavel],
      DesbloquearPoliticaEvent: this.desbloquearPolitica,
      JustificarPoliticaEvent: [this.justificarPolitica, descartavel],
    });

    this.aoFechar(
      com.planos.planosAtualizados.ouvir(({ itens }) => {
        const plano = itens.find(({ id }) => id === this.state.plano?.id);
        if (plano) this.enviar({ caso: 'RecarregarPlanoEvent', plano });
      }),
    );
    this.aoFechar(
      com.planos.sincronizacaoPausada.ouvir((pausada) =>
        this.enviar({
          caso: pausada ? 'PausarSincronizacaoDoPlanoEvent' : 'RetomarSincronizacaoDoPlanoEvent',
        }),
      ),
    );
    if (!usuario) return;
    this.aoFechar(
      com.novidades.ouvir(({ conectado, urgente }) => {
        if (!conectado) return;
        this.#desatualizado ||= urgente;
        if (this.state.caso === 'PlanoFalhaAoCarregar' && this.#pedido) this.enviar(this.#pedido);
        else this.enviar({ caso: 'SincronizarPlanoEvent', comAgenda: true });
      }),
    );
    this.aoFechar(usuario.ouvir(() => this.enviar({ caso: 'SincronizarPlanoEvent' })));
  }

  /** Shows the stored plan at once. Data that only the back-end has come later. */
  private async carregar(pedido: CarregarPlanoEvent, { emitir, relatar }: Executando): Promise<void> {
    this.#pedido = pedido;
    const { idPlano, plano } = pedido;
    emitir({ caso: 'PlanoCarregando' });
    try {
      const justificativas = await this.justificativasDoPlano(idPlano);
      // Read the plan last: nobody tells this bloc of changes before it has one.
      emitir({
        ...listasDoPlano(plano ?? (await this.com.planos.consultarPlanoPorId(idPlano))),
        caso: 'PlanoCarregado',
        justificativas,
        justificativasDasReservas: new Map(),
        despesasEmExclusao: [],
        cancelado: false,
      });
    } catch (erro) {
      emitir({ caso: 'PlanoFalhaAoCarregar' });
      return relatar(erro);
    }
    if (!this.usuario) return;
    this.enviar({ caso: 'CompletarPlanoEvent' });
    // Others may have decided on its expenses since it was stored.
    if (await this.com.conexao.isConnected()) {
      this.enviar({ caso: 'SincronizarPlanoEvent', soOPlano: true });
    }
  }

  /**
   * Fetches data that don't come with the plan: additional fields and justifications. The plan
   * can be shown without them.
   */
  private async completar(_: unknown, execucao: Executando): Promise<void> {
    const { plano } = this.state;
    if (!plano || !(await this.com.conexao.isConnected())) return;
    await Promise.all([
      this.completarCamposExtras(plano, execucao).catch(execucao.relatar),
      this.completarJustificativas(plano, execucao),
    ]);
  }

  private async completarCamposExtras(plano: Plano, execucao: Executando): Promise<void> {
    const daEmpresa = await this.com.camposExtras.consultarNoServidor(plano.empresa);
    // Others may have filled some of them in meanwhile.
    const completar = (atual: Plano) => comCamposDaEmpresa(atual, daEmpresa);
    await this.#fila.naVez(async () => {
      const { state } = this;
      if (!state.plano || state.cancelado || completar(state.plano) === state.plano) return;
      const completo = await this.com.planos.mudarPlano(state.plano, completar);
      this.mudar(execucao, 'PlanoRecarregado', listasDoPlano(completo));
    });
  }

  private async completarJustificativas(plano: Plano, execucao: Executando): Promise<void> {
    const { justificativas } = this.com;
    const { relatar } = execucao;
    const justificativasDasReservas = await consultarJustificativasDasReservas(
      plano,
      justificativas,
      relatar,
    );
    // After the first login they may not be stored yet.
    if ((await this.justificativasDoPlano(plano.id)).length === 0) {
      await justificativas.sincronizarJustificativasDePlano().catch(relatar);
    }
    this.mudar(execucao, 'PlanoRecarregado', {
      justificativasDasReservas,
      justificativas: await this.justificativasDoPlano(plano.id),
    });
  }

  private recarregar({ plano }: RecarregarPlanoEvent, execucao: Executando): void {
    this.mudar(execucao, 'PlanoRecarregado', listasDoPlano(plano));
  }

  private async sincronizar(
    { aPedido = false, soOPlano = false, comAgenda = false }: Omit<SincronizarPlanoEvent, 'caso'>,
    execucao: Executando,
  ): Promise<void> {
    const { planos, justificativas, conexao, auxiliar } = this.com;
    const id = this.idParaMudar;
    if (id === undefined || this.#pausada) return;
    if (!this.#desatualizado && auxiliar.consultadoHaMenosDe(this.#ultimaSincronizacao)) return;
    this.#desatualizado = false;
    this.mudar(execucao, 'PlanoSincronizando');
    if (!(await conexao.isConnected())) return this.mudar(execucao, 'PlanoSemConexao');
    if (!soOPlano) this.usuario?.atualizar();
    const oResto = [
      () => justificativas.sincronizarJustificativasDePlano(),
      () => justificativas.sincronizarJustificativasDePlanoDigitadas(),
      () => this.completar(undefined, execucao),
    ];
    try {
      const parou = await auxiliar.executarPassosSincronizacao(
        () => this.#pausada,
        [() => this.buscarPlano(id, comAgenda, execucao), ...(soOPlano ? [] : oResto)],
      );
      // If something has changed meanwhile, the plan is fetched once more.
      if (parou || this.#desatualizado) return;
      this.#ultimaSincronizacao = DataHora.agora();
      this.mudar(execucao, 'PlanoSincronizado', { justificativas: await this.justificativasDoPlano(id) });
    } catch (erro) {
      if (planos.foiCancelado(id)) {
        // People who cancel it here hear of that anyway.
        const daqui = this.idParaMudar === undefined || this.emCurso('CancelarPlanoEvent');
        return daqui ? undefined : this.mudar(execucao, 'PlanoInexistente', { cancelado: true });
      }
      if (aPedido) this.mudar(execucao, 'PlanoFalhaAoSincronizar');
      execucao.relatar(erro);
    }
  }

  private async buscarPlano(id: number, comAgenda: boolean, execucao: Executando): Promise<void> {
    const { planos } = this.com;
    const novo = await planos.sincronizarPlanoPorId(id);
    const { plano: antes } = this.state;
    // People may have cancelled it meanwhile.
    if (!antes || this.idParaMudar === undefined) return;
    this.mudar(execucao, 'PlanoRecarregado', listasDoPlano(novo));
    if (iguais(emOutrasTelas(antes), emOutrasTelas(novo))) return;
    await planos.publicarPlanos({ buscarEventos: !comAgenda });
  }

  private pausar(_: unknown, execucao: Executando): void {
    this.#pausada = true;
    this.mudar(execucao, 'PlanoSincronizacaoPausada');
  }

  /** Fetches the plan after a web page was open, however short ago that was done. */
  private retomar(_: unknown, execucao: Executando): void {
    this.#pausada = false;
    this.mudar(execucao, 'PlanoSincronizacaoRetomada');
    this.sincronizarJa(true);
  }

  private fecharPlano(_: unknown, execucao: Executando): Promise<void> {
    return this.agirNoPlano(
      execucao,
      ['PlanoFechando', 'PlanoFechado', 'PlanoFalhaAoFechar', 'fechar_plano_falha'],
      async (plano) => listasDoPlano(await this.com.acoes.fecharPlano(plano)),
    );
  }

  private reabrirPlano(_: unknown, execucao: Executando): Promise<void> {
    return this.agirNoPlano(
      execucao,
      ['PlanoReabrindo', 'PlanoReaberto', 'PlanoFalhaAoReabrir', 'reabrir_plano_falha'],
      async (plano) => listasDoPlano(await this.com.acoes.reabrirPlano(plano)),
    );
  }

  private cancelarPlano(
    { usuario }: { readonly usuario: UsuarioExpense },
    execucao: Executando,
  ): Promise<void> {
    return this.agirNoPlano(
      execucao,
      ['PlanoCancelando', 'PlanoCancelado', 'PlanoFalhaAoCancelar', 'cancelar_plano_falha'],
      async (plano) => ({
        ...listasDoPlano(await this.com.acoes.cancelarPlano(plano, usuario)),
        cancelado: true,
      }),
    );
  }

  /** Deletes an expense. That is only possible as long as nobody was asked to approve it. */
  private async excluirDespesa(
    { despesa: { id, nome, status } }: ExcluirDespesaDoPlanoEvent,
    execucao: Executando,
  ): Promise<void> {
    if (status !== 'Criado') return this.mudar(execucao, 'PlanoDespesaNaoExcluivel');
    const outras = () => this.despesasEmExclusao.filter((outra) => outra !== id);
    await this.agirNoPlano(
      execucao,
      [
        'PlanoExcluindoDespesa',
        'PlanoDespesaExcluida',
        'PlanoFalhaAoExcluirDespesa',
        'falha_excluir_despesa',
      ],
      async (plano) => {
        await this.com.planos.excluirDespesa(plano.id, id);
        const atual = this.state.plano ?? plano;
        return listasDoPlano(
          atual.copyWith({ despesas: atual.despesas.filter((despesa) => despesa.id !== id) }),
        );
      },
      {
        inicio: { despesasEmExclusao: [...outras(), id] },
        fim: () => ({ despesasEmExclusao: outras() }),
        titulo: nome,
      },
    );
  }

  private alterarDespesa({ despesa }: AlterarDespesaSemFormaDePagamentoEvent, execucao: Executando): void {
    const outras = this.despesasAlteradas.filter(({ id }) => id !== despesa.id);
    this.mudar(execucao, 'PlanoDespesaSemFormaDePagamentoAlterada', {
      despesasAlteradas: [...outras, despesa],
    });
  }

  /** Saves all expenses that lacked a way of payment. After a failure, those that were saved aren't sent again. */
  private async salvarDespesas(_: unknown, execucao: Executando): Promise<void> {
    const faltam = this.state.plano?.despesasSemFormaDePagamento ?? [];
    const alteradas = this.despesasAlteradas;
    if (!faltam.every(({ id }) => alteradas.some((despesa) => despesa.id === id))) {
      return this.mudar(execucao, 'PlanoFalhaAoSalvarDespesasSemFormaDePagamento', { motivo: undefined });
    }
    await this.agirNoPlano(
      execucao,
      [
        'PlanoSalvandoDespesasSemFormaDePagamento',
        'PlanoDespesasSemFormaDePagamentoSalvas',
        'PlanoFalhaAoSalvarDespesasSemFormaDePagamento',
        'falha_ao_editar_despesas_sem_forma_de_pagamento',
      ],
      async ({ id }) => {
        const jaEnviadas = await this.com.acoes.atualizarDespesasSemFormaDePagamento(id, alteradas);
        return {
          ...listasDoPlano(await this.com.planos.consultarPlanoPorId(id)),
          despesasAlteradas: undefined,
          despesasJaEnviadas: jaEnviadas.map(({ nome }) => nome).join(', '),
        };
      },
    );
  }

  private desbloquearPolitica({ politica }: DesbloquearPoliticaEvent, execucao: Executando): Promise<void> {
    const outras = () => this.politicasEmDesbloqueio.filter((outra) => outra !== politica);
    return this.agirNoPlano(
      execucao,
      [
        'PlanoDesbloqueandoPolitica',
        'PlanoPoliticaDesbloqueada',
        'PlanoFalhaAoDesbloquearPolitica',
        'falha_desbloquear_politica',
      ],
      async (plano) => listasDoPlano(await this.com.acoes.desbloquearPolitica(plano, politica)),
      {
        inicio: { politicasEmDesbloqueio: [...outras(), politica] },
        fim: () => ({ politicasEmDesbloqueio: outras() }),
      },
    );
  }

  private justificarPolitica(
    { politica, justificativa }: JustificarPoliticaEvent,
    execucao: Executando,
  ): Promise<void> {
    const { acoes, justificativas } = this.com;
    const feito = justificativa ? 'PlanoPoliticaJustificada' : 'PlanoJustificativaRemovida';
    return this.agirNoPlano(
      execucao,
      ['PlanoJustificandoPolitica', feito, 'PlanoFalhaAoJustificarPolitica', 'falha_justificar_politica'],
      async (plano) => {
        const listas = listasDoPlano(await acoes.justificarPolitica(plano, politica, justificativa));
        if (politica instanceof PoliticaDaReserva)
          return { ...listas, ...this.comDigitada(politica, justificativa) };
        // The justification counts, even if the device can't keep it for the next policy.
        await justificativas.sincronizarJustificativasDePlanoDigitadas().catch(execucao.relatar);
        return { ...listas, justificativas: await this.justificativasDoPlano(plano.id) };
      },
      { inicio: { politicaEmJustificativa: politica }, fim: () => ({ politicaEmJustificativa: undefined }) },
    );
  }

  /**
   * Adds a typed justification to those that people can choose. For bookings, it stays only as
   * long as the plan is open.
   */
  private comDigitada(politica: PoliticaDaReserva, justificativa?: Justificativa): Partial<PlanoAberto> {
    const { state } = this;
    if (!state.plano || !justificativa?.isDigitada) return {};
    const oferecidas = justificativasPara(state, politica).filter(({ isDigitada }) => !isDigitada);
    const justificativasDasReservas = new Map(state.justificativasDasReservas);
    justificativasDasReservas.set(chaveDasJustificativas(politica), [...oferecidas, justificativa]);
    return { justificativasDasReservas };
  }

  private async agirNoPlano(
    execucao: Executando,
    [fazendo, feito, falha, texto]: Momentos,
    acao: (plano: Plano) => Promise<Partial<PlanoAberto>>,
    { titulo, ...marcas }: MarcasDaAcao = {},
  ): Promise<void> {
    const idPlano = this.idParaMudar;
    if (idPlano === undefined) return;
    const andamento = { fazendo, feito, falha, semConexao: 'PlanoSemConexao' } as const;
    const agir = async () => {
      try {
        return this.state.plano && (await acao(this.state.plano));
      } catch (erro) {
        // Perhaps others have closed or cancelled the plan, or only the answer was lost: fetching it will show that.
        this.sincronizarJa();
        throw erro;
      }
    };
    await this.agir(execucao, this.com.conexao, andamento, agir, {
      ...marcas,
      aoFalhar: (erro) => {
        const recusa = motivoDoBackend(erro);
        const motivo = motivoDe(erro) ?? (recusa ? 'recusado' : texto);
        const origem = origemDaFalha(erro);
        const impedimentos = origem instanceof CancelamentoImpedidoException ? origem.motivos : undefined;
        // If people still look at the plan, its own message comes next, and takes the place of this one.
        if (this.fechado || !impedimentos) {
          // On another screen, nobody knows what "nothing was done" is about.
          const dito = preencherParametros(translate(motivo === 'nao_conferido' ? texto : motivo), [
            recusa ?? '',
          ]);
          this.com.planos.falhasTardias.emitir({ idPlano, ...(titulo && { titulo }), texto: dito });
        }
        return { motivo, recusa, impedimentos };
      },
      fila: this.#fila,
    });
  }

  private sincronizarJa(comAgenda = false): void {
    this.#desatualizado = true;
    this.enviar({ caso: 'SincronizarPlanoEvent', comAgenda });
  }

  protected override mudar(
    execucao: Executando,
    caso: MomentoDoPlano,
    mudancas?: Partial<PlanoAberto>,
  ): void {
    if (this.state.plano) super.mudar(execucao, caso, mudancas);
  }

  private get idParaMudar(): number | undefined {
    return this.state.plano && !this.state.cancelado ? this.state.plano.id : undefined;
  }

  private get despesasEmExclusao(): readonly number[] {
    return this.state.plano ? this.state.despesasEmExclusao : [];
  }

  private get politicasEmDesbloqueio(): readonly PoliticaAplicada[] {
    return (this.state.plano && this.state.politicasEmDesbloqueio) || [];
  }

  private get despesasAlteradas(): readonly Despesa[] {
    return (this.state.plano && this.state.despesasAlteradas) || [];
  }

  private async justificativasDoPlano(id: number): Promise<readonly Justificativa[]> {
    const todas = await this.com.justificativas.consultarJustificativasDePlano();
    return todas.filter(({ idPlano }) => idPlano === undefined || idPlano === id);
  }
}

function motivoDe(erro: unknown): ChaveDeTraducao | undefined {
  const origem = origemDaFalha(erro);
  if (origem instanceof DespesaEmAndamentoException) return 'condicao_exclusao_de_despesa';
  if (origem instanceof DespesaForaDoPlanoException) return 'despesa_fora_do_plano';
  return mensagemDaDuvida(erro);
}

/** The values of a plan that lists and the agenda show. If they change, those must be updated. */
const emOutrasTelas = (plano: Plano): readonly unknown[] => [
  plano.titulo,
  plano.inicio,
  plano.fim,
  plano.totalPlanejamento,
  plano.totalDespesas,
  plano.despesas,
  plano.planejamento,
  plano.pagamentos,
  plano.devolucoes,
];
