import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { doLogin, type Ler } from '#/base/Escopo';
import { foiRecusado, HttpStatusException, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import { SemRespostaException } from '#/core/http/enviarOuConferir';
import { itensEmConferencia, semItens } from '#/features/conferencia_pagamentos/dados/itensEmConferencia';
import { PlanoConferenciaRepository } from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { valorMonetarioInputFormatter } from '#/ui/valorMonetario';
import { comoConferido, precoUnitario, textoAConferir } from './valorConferido';

/** What an auditor says of the item on screen, or of all that wait. */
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

/** What an auditor types about one item. */
export interface DadosDaConferencia {
  readonly valor: string;
  readonly observacoes: string;
}

interface Recusa {
  readonly decisao: Decisao;
  /** The item's name. */
  readonly nome: string;
  /** In the back-end's words, if it said something. */
  readonly motivo: string | undefined;
  /** It may be taken all the same: the answer got lost. */
  readonly semResposta: boolean;
}

export interface ConferenciaItensState {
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
  /** Those that wait, with what has been typed for them. */
  readonly itens: readonly ItemDePlano[];
  /** How many have been decided here. */
  readonly decididos: number;
  /** The item on screen; without one it is the summary. */
  readonly idItem?: number | undefined;
  /** On its way to the back-end. */
  readonly decisao?: Decisao | undefined;
  /** Why the latest decision wasn't taken. */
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

/** What is typed belongs to one item, by its id. It is there again when an auditor comes back to the plan. */
class FormulariosDaConferencia extends Map<number, Formulario<DadosDaConferencia>> {
  static readonly receita = doLogin(() => new FormulariosDaConferencia());
}

/** Leads an auditor through what waits in a plan, item by item. */
export class ConferenciaItensBloc extends Bloc<ConferenciaItensEvent, ConferenciaItensState> {
  constructor(
    private readonly idPlano: number,
    private readonly formularios: FormulariosDaConferencia,
    private readonly planos: PlanoConferenciaRepository,
    private readonly connectivity: ConnectivityService,
  ) {
    super({ caso: 'ConferenciaInicial', itens: [], decididos: 0 });
    this.tratar({
      CarregarConferenciaEvent: [this.carregar, descartavel],
      IniciarConferenciaEvent: this.iniciar,
      ExibirItemDaConferenciaEvent: this.exibirItem,
      VoltarAoResumoDaConferenciaEvent: this.voltarAoResumo,
      // One at a time, whichever it is: nobody can check what they are just giving back.
      DecidirEvent: [this.decidir, descartavel],
      AtualizarPlanoEvent: [this.atualizarPlano, agrupavel],
    });
    this.aoFechar(() => {
      const { itens, decididos } = this.state;
      if (decididos > 0 && itens.length > 0) void planos.anunciar(idPlano);
    });
  }

  /** Of an item that waits. */
  formularioDe(idItem: number): Formulario<DadosDaConferencia> {
    const formulario = this.formularios.get(idItem);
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
      this.mudar(execucao, 'ConferenciaCarregada', this.comPlano(plano));
      // More may wait by now than when the list was fetched.
      this.enviar({ caso: 'AtualizarPlanoEvent' });
    } catch (erro) {
      const conectado = await this.connectivity.isConnected();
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

    const enviar = async () => {
      await this.enviarDecisao(decisao, plano.id, decididos);
      const ids = decididos.map(({ id }) => id);
      // It is taken, whatever the device makes of it.
      await this.planos.retirar(plano, ids).catch(execucao.relatar);
      const depois = semItens(this.state.plano ?? plano, ids);
      if (this.fechado || itensEmConferencia(depois).length === 0) void this.planos.anunciar(plano.id);
      return { ...this.comPlano(depois), decididos: this.state.decididos + ids.length };
    };
    const aceita = await this.agir(execucao, this.connectivity, DECISAO, enviar, {
      inicio: { decisao, recusa: undefined },
      fim: () => ({ decisao: undefined }),
      aoFalhar: (erro) => ({
        recusa: {
          decisao,
          nome: primeiro.nome,
          motivo: motivoDe(erro),
          semResposta: origemDaFalha(erro) instanceof SemRespostaException,
        },
      }),
      fila: this.planos.filas.de(plano.id),
    });
    // Whatever comes back one day is new.
    if (aceita) for (const { id } of decididos) this.formularios.delete(id);
    // Others may have decided, too. Nobody waits for it.
    this.enviar({ caso: 'AtualizarPlanoEvent' });
  }

  private enviarDecisao(decisao: Decisao, idPlano: number, itens: readonly ItemDePlano[]): Promise<void> {
    const conferencias = itens.map((item) => {
      const { valor, observacoes } = this.formularioDe(item.id).valores;
      return {
        idItem: item.id,
        observacoes: observacoes.trim(),
        valorConferido: comoConferido(item, valor).valor.valorBase,
      };
    });
    if (decisao !== 'devolver') return this.planos.conferir(idPlano, conferencias);
    return this.planos.devolver(
      idPlano,
      conferencias.map(({ idItem, observacoes }) => ({ idItem, observacoes })),
    );
  }

  private async atualizarPlano(_: unknown, execucao: Execucao<ConferenciaItensState>): Promise<void> {
    if (!(await this.connectivity.isConnected())) return;
    const plano = await this.planos.atualizar(this.idPlano);
    const { recusa } = this.state;
    // By now it is known what was taken.
    this.mudar(execucao, 'PlanoAtualizado', {
      ...this.comPlano(plano),
      recusa: recusa?.semResposta ? undefined : recusa,
    });
  }

  /** What follows from a plan. Who looks at an item that waits no more goes on to the next one. */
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
    const formulario = this.formularios.get(item.id);
    if (formulario) formulario.atualizar(originais);
    else this.formularios.set(item.id, new Formulario(camposDe(item), originais));
  }
}

function motivoDe(erro: unknown): string | undefined {
  const origem = origemDaFalha(erro);
  return foiRecusado(erro) && origem instanceof HttpStatusException ? origem.message : undefined;
}

export const criarConferenciaItensBloc = (ler: Ler, idPlano: number): ConferenciaItensBloc =>
  new ConferenciaItensBloc(
    idPlano,
    ler(FormulariosDaConferencia),
    ler(PlanoConferenciaRepository),
    ler(ConnectivityService),
  );
