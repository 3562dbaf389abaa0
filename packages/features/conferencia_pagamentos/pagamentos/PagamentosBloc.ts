import { Bloc, type Execucao } from '#/base/Bloc';
import type { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import {
  AcertoJaResolvidoException,
  PlanoPagamentosRepository,
} from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import { type Acerto, type Devolucao, type MudancaDoAcerto, Pagamento } from '#/models/pagamentos';

interface NoPlano<A extends Acerto> {
  readonly idPlano: number;
  readonly acerto: A;
}

type PagamentosEvent =
  | (NoPlano<Pagamento> & { readonly caso: 'ConfirmarPagamentoEvent' | 'CancelarAgendamentoEvent' })
  | (NoPlano<Pagamento> & { readonly caso: 'AgendarPagamentoEvent'; readonly dia: DataHora })
  | (NoPlano<Devolucao> & { readonly caso: 'ConfirmarDevolucaoEvent' | 'CancelarDevolucaoEvent' })
  | (NoPlano<Acerto> & { readonly caso: 'InserirComprovanteEvent'; readonly imagem: Uint8Array })
  | (NoPlano<Acerto> & { readonly caso: 'RemoverComprovanteEvent' });

/** How the texts of each action end. */
const TEXTOS = {
  ConfirmarPagamentoEvent: 'confirmou_pagamento',
  AgendarPagamentoEvent: 'agendou_pagamento',
  CancelarAgendamentoEvent: 'cancelou_agendamento',
  ConfirmarDevolucaoEvent: 'confirmou_devolucao',
  CancelarDevolucaoEvent: 'cancelou_devolucao',
  InserirComprovanteEvent: 'inseriu_comprovante',
  RemoverComprovanteEvent: 'removeu_comprovante',
} as const;

interface Andamento {
  readonly caso: 'PagamentosInicial' | 'AcertoEmCurso' | 'AcertoFeito' | 'FalhaNoAcerto' | 'AcertoSemConexao';
  readonly mensagem?: ChaveDeTraducao;
  /** The day that the message speaks of. */
  readonly dia?: DataHora | undefined;
}

/** What happened last, and what happened last to each payment and return. */
interface PagamentosState extends Andamento {
  readonly andamentos: ReadonlyMap<string, Andamento>;
}

/** Payments and returns have numbers of their own. */
export const chaveDoAcerto = (acerto: Acerto): string =>
  `${acerto instanceof Pagamento ? 'pagamento' : 'devolucao'} ${acerto.id}`;

/** Deals with payments and returns: with many side by side, with each in one way at a time. */
export class PagamentosBloc extends Bloc<PagamentosEvent, PagamentosState> {
  static readonly receita = doLogin(
    (ler) => new PagamentosBloc(ler(PlanoPagamentosRepository), ler(ConnectivityService)),
  );

  constructor(
    private readonly pagamentos: PlanoPagamentosRepository,
    private readonly connectivity: ConnectivityService,
  ) {
    super({ caso: 'PagamentosInicial', andamentos: new Map() });
    this.tratar({
      ConfirmarPagamentoEvent: this.acertar,
      AgendarPagamentoEvent: this.acertar,
      CancelarAgendamentoEvent: this.acertar,
      ConfirmarDevolucaoEvent: this.acertar,
      CancelarDevolucaoEvent: this.acertar,
      InserirComprovanteEvent: this.acertar,
      RemoverComprovanteEvent: this.acertar,
    });
  }

  private async acertar(evento: PagamentosEvent, execucao: Execucao<PagamentosState>): Promise<void> {
    const { idPlano, acerto } = evento;
    const chave = chaveDoAcerto(acerto);
    if (this.state.andamentos.get(chave)?.caso === 'AcertoEmCurso') return;
    const contar = (andamento: Andamento) =>
      execucao.emitir({ ...andamento, andamentos: new Map(this.state.andamentos).set(chave, andamento) });
    contar({ caso: 'AcertoEmCurso' });
    try {
      if (!(await this.connectivity.isConnected())) {
        return contar({ caso: 'AcertoSemConexao', mensagem: 'usuario_sem_internet' });
      }
      const mudanca = await this.pedir(evento);
      // It is done, whatever the device makes of it.
      await this.pagamentos.guardar(idPlano, acerto, mudanca).catch(execucao.relatar);
      const dia = 'dia' in evento ? evento.dia : undefined;
      contar({ caso: 'AcertoFeito', mensagem: `sucesso_${TEXTOS[evento.caso]}`, dia });
    } catch (erro) {
      const jaResolvido = origemDaFalha(erro) instanceof AcertoJaResolvidoException;
      const mensagem = jaResolvido ? 'acerto_ja_resolvido' : (`falha_${TEXTOS[evento.caso]}` as const);
      contar({ caso: 'FalhaNoAcerto', mensagem });
      execucao.relatar(erro);
    }
  }

  private pedir(evento: PagamentosEvent): Promise<MudancaDoAcerto> {
    const { pagamentos } = this;
    const { idPlano } = evento;
    switch (evento.caso) {
      case 'ConfirmarPagamentoEvent':
        return pagamentos.confirmarPagamento(idPlano, evento.acerto);
      case 'AgendarPagamentoEvent':
        return pagamentos.agendarPagamento(idPlano, evento.acerto, evento.dia);
      case 'CancelarAgendamentoEvent':
        return pagamentos.cancelarAgendamento(idPlano, evento.acerto);
      case 'ConfirmarDevolucaoEvent':
        return pagamentos.confirmarDevolucao(idPlano, evento.acerto);
      case 'CancelarDevolucaoEvent':
        return pagamentos.cancelarDevolucao(idPlano, evento.acerto);
      case 'InserirComprovanteEvent':
        return pagamentos.inserirComprovante(idPlano, evento.acerto, evento.imagem);
      case 'RemoverComprovanteEvent':
        return pagamentos.removerComprovante(idPlano, evento.acerto);
    }
  }
}
