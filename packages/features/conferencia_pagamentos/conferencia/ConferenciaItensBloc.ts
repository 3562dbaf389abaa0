import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { motivoDoBackend, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import { MudouException, mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { itensEmConferencia, semItens } from '#/features/conferencia_pagamentos/dados/itensEmConferencia';
import {
  esperaComoVisto,
  PlanoConferenciaRepository,
} from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import { rotuloDaFormaDePagamento } from '#/features/despesas/formasDePagamento';
import { quantiaDoItem } from '#/features/planos/cartoes/valorDoItem';
import { oQueSeVe } from '#/features/planos/dados/comoVisto';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { textoDoStatus } from '#/ui/status/status';
import { valorMonetarioInputFormatter } from '#/ui/valorMonetario';
import { comoConferido, precoUnitario, textoAConferir } from './valorConferido';

/** The auditor's decision: approve the item on the screen, return it, or approve all that wait. */
export type Decisao = 'conferir' | 'devolver' | 'conferirTodos';

type ConferenciaItensEvent =
  | {
      readonly caso:
        | 'CarregarConferenciaEvent'
        | 'IniciarConferenciaEvent'
        | 'VoltarAoResumoDaConferenciaEvent'
        | 'AtualizarPlanoEvent';
    }
  | { readonly caso: 'ExibirItemDaConferenciaEvent'; readonly idItem: number }
  | { readonly caso: 'DecidirEvent'; readonly decisao: Decisao };

/** What the auditor types for an item. */
export interface DadosDaConferencia {
  readonly valor: string;
  readonly observacoes: string;
}

interface Recusa {
  readonly decisao: Decisao;
  /** The items that it was about. */
  readonly ids: readonly number[];
  /** The name of the first one. */
  readonly nome: string;
  /** The back-end's message, if there is one. */
  readonly motivo: string | undefined;
  /** Whether there was no answer, so that the decision may have been accepted. */
  readonly semResposta: boolean;
  /** The app's own reason, if it has sent nothing or doesn't know what became of the decision. */
  readonly porque?: string | undefined;
}

interface ConferenciaItensState {
  readonly caso:
    | 'ConferenciaInicial'
    | 'CarregandoConferencia'
    | 'ConferenciaCarregada'
    | 'FalhaAoCarregarConferencia'
    | 'ConferenciaSemConexao'
    | 'ItemDaConferenciaExibido'
    | 'ResumoDaConferencia'
    | 'Decidindo'
    | 'Decidido'
    | 'FalhaAoDecidir'
    | 'DecisaoSemConexao'
    | 'PlanoAtualizado';
  readonly plano?: Plano;
  /** The items that wait, with the values that the auditor has typed for them. */
  readonly itens: readonly ItemDePlano[];
  /** How many items were decided since the plan was opened. */
  readonly decididos: number;
  /** The item on the screen. If undefined, the summary is shown. */
  readonly idItem?: number | undefined;
  /** The decision that is being sent. */
  readonly decisao?: Decisao | undefined;
  /** Why the last decision wasn't accepted. */
  readonly recusa?: Recusa | undefined;
}

const DECISAO = {
  fazendo: 'Decidindo',
  feito: 'Decidido',
  falha: 'FalhaAoDecidir',
  semConexao: 'DecisaoSemConexao',
} as const;

const camposDe = (item: ItemDePlano): Campos<DadosDaConferencia> => ({
  valor: {
    rotulo: precoUnitario(item) ? 'quantidade_conferida' : 'valor_conferido',
    tipo: 'numero',
    mascara: valorMonetarioInputFormatter,
    regra: preenchido,
  },
  observacoes: { rotulo: 'observacoes', tipo: 'paragrafo' },
});

/** What was typed for an item, as drafts keep it. */
interface Digitado extends DadosDaConferencia {
  /** The amount that was requested then. */
  readonly solicitado: string;
  /** The label of the field: it tells an amount from a number of units, such as kilometres. */
  readonly rotulo?: ChaveDeTraducao;
}

const digitadoEm = ({ campos, originais, valores }: Formulario<DadosDaConferencia>): Digitado => ({
  ...valores,
  solicitado: originais.valor,
  rotulo: campos.valor.rotulo,
});

/** Leads an auditor through the items of a plan that wait. */
export class ConferenciaItensBloc extends Bloc<ConferenciaItensEvent, ConferenciaItensState> {
  /** By the items' ids. */
  readonly #formularios = new Map<number, Formulario<DadosDaConferencia>>();
  /** What was typed before the plan was closed, or the app was ended. */
  #digitados: Readonly<Record<number, Digitado>> = {};

  constructor(
    private readonly idPlano: number,
    private readonly rascunhos: Rascunhos,
    private readonly planos: PlanoConferenciaRepository,
    private readonly conexao: ConnectivityService,
    private readonly falhasTardias: PlanoRepository['falhasTardias'],
    novidades: Pick<Novidades, 'ouvir'>,
  ) {
    super({ caso: 'ConferenciaInicial', itens: [], decididos: 0 });
    this.tratar({
      CarregarConferenciaEvent: [this.carregar, descartavel],
      IniciarConferenciaEvent: this.iniciar,
      ExibirItemDaConferenciaEvent: this.exibirItem,
      VoltarAoResumoDaConferenciaEvent: this.voltarAoResumo,
      // Only one decision at a time: nobody must approve an item while they return it.
      DecidirEvent: [this.decidir, descartavel],
      AtualizarPlanoEvent: [this.atualizarPlano, agrupavel],
    });
    this.aoFechar(novidades.ouvir(() => this.enviar({ caso: 'AtualizarPlanoEvent' })));
    this.aoFechar(() => {
      this.guardar();
      const { itens, decididos } = this.state;
      if (decididos > 0 && itens.length > 0) void planos.anunciar(idPlano);
    });
  }

  /** The form of an item that waits. */
  formularioDe(idItem: number): Formulario<DadosDaConferencia> {
    const formulario = this.#formularios.get(idItem);
    if (!formulario) throw new Error(`O item ${idItem} não espera conferência`);
    return formulario;
  }

  private async carregar(_: unknown, execucao: Execucao<ConferenciaItensState>): Promise<void> {
    this.mudar(execucao, 'CarregandoConferencia');
    try {
      const { planos, idPlano } = this;
      const plano = await planos.filas
        .de(idPlano)
        .naVez(() => planos.consultarPlanoConferenciaPorId(idPlano));
      this.#digitados = (await this.rascunhos.ler(this.nomeDoRascunho)) as Record<number, Digitado>;
      this.mudar(execucao, 'ConferenciaCarregada', this.comPlano(plano));
      // More items may wait than when the list was fetched.
      this.enviar({ caso: 'AtualizarPlanoEvent' });
    } catch (erro) {
      const conectado = await this.conexao.isConnected();
      this.mudar(execucao, conectado ? 'FalhaAoCarregarConferencia' : 'ConferenciaSemConexao');
      execucao.relatar(erro);
    }
  }

  private iniciar(_: unknown, execucao: Execucao<ConferenciaItensState>): void {
    this.ir(execucao, 'ItemDaConferenciaExibido', this.state.itens[0]?.id);
  }

  private exibirItem(
    { idItem }: { readonly idItem: number },
    execucao: Execucao<ConferenciaItensState>,
  ): void {
    this.ir(execucao, 'ItemDaConferenciaExibido', idItem);
  }

  private voltarAoResumo(_: unknown, execucao: Execucao<ConferenciaItensState>): void {
    this.ir(execucao, 'ResumoDaConferencia', undefined);
  }

  private ir(
    execucao: Execucao<ConferenciaItensState>,
    caso: ConferenciaItensState['caso'],
    idItem: number | undefined,
  ): void {
    const { plano } = this.state;
    this.mudar(execucao, caso, { ...(plano && this.comPlano(plano)), idItem, recusa: undefined });
  }

  private async decidir(
    { decisao }: { readonly decisao: Decisao },
    execucao: Execucao<ConferenciaItensState>,
  ): Promise<void> {
    const { plano, idItem } = this.state;
    if (!plano) return;
    const esperam = itensEmConferencia(plano);
    const decididos = decisao === 'conferirTodos' ? esperam : esperam.filter(({ id }) => id === idItem);
    const [primeiro] = decididos;
    if (!primeiro || (decisao === 'conferir' && !this.formularioDe(primeiro.id).conferir())) return;

    // If the back-end refuses the session, it is too late.
    this.guardar();
    const ids = decididos.map(({ id }) => id);
    const enviar = async () => {
      await this.enviarDecisao(decisao, plano, decididos);
      // The decision counts, even if it can't be stored on the device.
      await this.planos.retirar(plano, ids).catch(execucao.relatar);
      // If an item comes back later, its form must be empty.
      for (const id of ids) this.#formularios.get(id)?.recomecar();
      this.guardar();
      const depois = semItens(this.state.plano ?? plano, ids);
      if (this.fechado || itensEmConferencia(depois).length === 0) void this.planos.anunciar(plano.id);
      return { ...this.comPlano(depois), decididos: this.state.decididos + ids.length };
    };
    await this.agir(execucao, this.conexao, DECISAO, enviar, {
      inicio: { decisao, recusa: undefined },
      fim: () => ({ decisao: undefined }),
      aoFalhar: (erro) => {
        const semResposta = mensagemDaDuvida(erro) === 'sem_resposta';
        const porque = porqueNaoFoi(erro, decididos);
        const motivo = motivoDoBackend(erro);
        const recusa = { decisao, ids, nome: primeiro.nome, motivo, semResposta, porque };
        if (this.fechado) this.falhasTardias.emitir({ idPlano: plano.id, texto: textoDaRecusa(recusa) });
        return { recusa };
      },
      fila: this.planos.filas.de(plano.id),
    });
    // Others may have decided on items, too. Nobody waits for this.
    this.enviar({ caso: 'AtualizarPlanoEvent' });
  }

  private enviarDecisao(decisao: Decisao, plano: Plano, itens: readonly ItemDePlano[]): Promise<void> {
    const conferencias = itens.map((item) => {
      const { valor, observacoes } = this.formularioDe(item.id).valores;
      return {
        idItem: item.id,
        observacoes: observacoes.trim(),
        valorConferido: comoConferido(item, valor).valor.valorBase,
      };
    });
    if (decisao !== 'devolver') return this.planos.conferir(plano, conferencias);
    return this.planos.devolver(
      plano,
      conferencias.map(({ idItem, observacoes }) => ({ idItem, observacoes })),
    );
  }

  private async atualizarPlano(_: unknown, execucao: Execucao<ConferenciaItensState>): Promise<void> {
    if (!(await this.conexao.isConnected())) return;
    const plano = await this.planos.atualizar(this.idPlano);
    const { recusa, itens: antes } = this.state;
    const espera = itensEmConferencia(plano).some(({ id }) => recusa?.ids.includes(id));
    // If a decision had no answer, the plan now shows whether it was accepted.
    const aceita = recusa?.semResposta && !espera;
    this.mudar(execucao, 'PlanoAtualizado', { ...this.comPlano(plano), recusa: aceita ? undefined : recusa });
    // Others have decided on the last items, or the decision without an answer was accepted.
    if (antes.length > 0 && this.state.itens.length === 0) void this.planos.anunciar(this.idPlano);
  }

  /**
   * The parts of the state that depend on the plan. If the item on the screen doesn't wait any
   * more, the next one is shown.
   */
  private comPlano(plano: Plano): Partial<ConferenciaItensState> {
    const esperam = itensEmConferencia(plano);
    for (const item of esperam) this.prepararFormulario(item);
    const espera = ({ id }: ItemDePlano) => esperam.some((item) => item.id === id);
    const { itens: antes, idItem } = this.state;
    const posicao = antes.findIndex(({ id }) => id === idItem);
    return {
      plano,
      itens: esperam.map((item) => comoConferido(item, this.formularioDe(item.id).valores.valor)),
      idItem: idItem && (antes.slice(posicao).find(espera) ?? esperam[0])?.id,
    };
  }

  private prepararFormulario(item: ItemDePlano): void {
    const originais = { valor: textoAConferir(item), observacoes: '' };
    const campos = camposDe(item);
    let formulario = this.#formularios.get(item.id);
    if (formulario?.campos.valor.rotulo !== campos.valor.rotulo) {
      const digitado = formulario ? digitadoEm(formulario) : this.#digitados[item.id];
      formulario = this.novoFormulario(campos, originais, digitado);
      this.#formularios.set(item.id, formulario);
    }
    const { valor } = formulario.originais;
    formulario.atualizar(originais);
    // What was typed for another amount must not count unseen.
    if (valor !== originais.valor) formulario.alterar('valor', originais.valor);
  }

  private novoFormulario(
    campos: Campos<DadosDaConferencia>,
    originais: DadosDaConferencia,
    digitado: Digitado = { ...originais, solicitado: originais.valor },
  ): Formulario<DadosDaConferencia> {
    const { solicitado, valor, observacoes, rotulo = campos.valor.rotulo } = digitado;
    const formulario = new Formulario(campos, { ...originais, valor: solicitado });
    // 60 reais mustn't become 60 kilometres.
    if (rotulo === campos.valor.rotulo) formulario.alterar('valor', valor);
    formulario.alterar('observacoes', observacoes);
    formulario.ouvir(() => this.guardar(false));
    return formulario;
  }

  /** Keeps what is typed for an item until it is decided on. Writes at once, or soon. */
  private guardar(jaJa = true): void {
    // Without the plan, it isn't known yet what belongs there.
    if (!this.state.plano) return;
    const digitados = () =>
      Object.fromEntries(
        [...this.#formularios]
          .filter(([, { mudou }]) => mudou)
          .map(([id, formulario]) => [id, digitadoEm(formulario)]),
      );
    this.rascunhos.guardar(this.nomeDoRascunho, digitados, jaJa);
  }

  private get nomeDoRascunho(): string {
    return `conferência ${this.idPlano}`;
  }
}

const TEXTOS = {
  conferir: 'falha_conferir_item',
  devolver: 'falha_devolver_item',
  conferirTodos: 'falha_conferir_todos_itens',
} as const;

/** Says why a decision wasn't accepted. */
export function textoDaRecusa({ decisao, nome, motivo, porque }: Recusa): string {
  if (porque) return porque;
  const texto = preencherParametros(translate(TEXTOS[decisao]), [nome]);
  return motivo ? `${texto}: ${motivo}` : texto;
}

/** If nothing was sent, or if that isn't known, says why: such as what has become of the first item that has changed. */
function porqueNaoFoi(erro: unknown, vistos: readonly ItemDePlano[]): string | undefined {
  const duvida = mensagemDaDuvida(erro);
  if (duvida) return translate(duvida);
  const origem = origemDaFalha(erro);
  if (!(origem instanceof MudouException)) return undefined;
  const plano = origem.atual as Plano | undefined;
  const mudado = vistos.find((visto) => !esperaComoVisto(plano?.itemDoPlanoPorId(visto.id), visto));
  const atual = mudado && plano?.itemDoPlanoPorId(mudado.id);
  if (!atual) return preencherParametros(translate('item_nao_existe_mais'), [mudado?.nome ?? '']);
  const { formaDePagamento: forma } = oQueSeVe(atual);
  // The item's page shows all the rest.
  const pago = forma ? `${quantiaDoItem(atual)}, ${rotuloDaFormaDePagamento(forma)}` : quantiaDoItem(atual);
  return preencherParametros(translate('item_mudou'), [atual.nome, pago, textoDoStatus(atual.status)]);
}

export const criarConferenciaItensBloc = (ler: Ler, idPlano: number): ConferenciaItensBloc =>
  new ConferenciaItensBloc(
    idPlano,
    ler(Rascunhos),
    ler(PlanoConferenciaRepository),
    ler(ConnectivityService),
    ler(PlanoRepository).falhasTardias,
    ler(Novidades),
  );
