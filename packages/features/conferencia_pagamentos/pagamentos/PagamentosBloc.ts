import { type Andamento, AndamentosBloc } from '#/base/AndamentosBloc';
import type { Execucao } from '#/base/Bloc';
import type { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { motivoDoBackend, origemDaFalha, statusDaFalha } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import {
  AcertoJaResolvidoException,
  AcertoMudouException,
  chaveDoAcerto,
  mesmoComprovante,
  mesmoStatus,
  PlanoPagamentosRepository,
  ValorDoAcertoMudouException,
} from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import { ArquivoDeImagem } from '#/models/despesas';
import type { Acerto, Devolucao, MudancaDoAcerto, Pagamento } from '#/models/pagamentos';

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

/** The ends of the keys of each action's texts. */
const TEXTOS = {
  ConfirmarPagamentoEvent: 'confirmou_pagamento',
  AgendarPagamentoEvent: 'agendou_pagamento',
  CancelarAgendamentoEvent: 'cancelou_agendamento',
  ConfirmarDevolucaoEvent: 'confirmou_devolucao',
  CancelarDevolucaoEvent: 'cancelou_devolucao',
  InserirComprovanteEvent: 'inseriu_comprovante',
  RemoverComprovanteEvent: 'removeu_comprovante',
} as const;

interface AcertoFeito extends NoPlano<Acerto> {
  readonly acao: PagamentosEvent['caso'];
  /** The day for which a payment was scheduled. */
  readonly dia?: DataHora | undefined;
  /** Whether it is settled, but its receipt couldn't be attached. The card is gone, so nobody can try that again. */
  readonly semComprovante: boolean;
}

/** The message on the result of an action. */
export function mensagemDoAcerto(
  andamento: Exclude<Andamento<PagamentosEvent, AcertoFeito>, { readonly caso: 'emCurso' }>,
): ChaveDeTraducao {
  if (andamento.caso === 'feito') {
    const { acao, semComprovante } = andamento.resultado;
    return semComprovante ? 'sucesso_sem_comprovante' : `sucesso_${TEXTOS[acao]}`;
  }
  if (andamento.caso === 'semConexao') return 'usuario_sem_internet';
  const origem = origemDaFalha(andamento.erro);
  if (origem instanceof AcertoJaResolvidoException) return 'acerto_ja_resolvido';
  if (origem instanceof ValorDoAcertoMudouException) return 'valor_do_acerto_mudou';
  if (origem instanceof AcertoMudouException) return 'acerto_mudou';
  if (statusDaFalha(origem) === 413) return 'foto_grande_demais';
  if (motivoDoBackend(origem)) return 'recusado';
  return mensagemDaDuvida(origem) ?? `falha_${TEXTOS[andamento.evento.caso]}`;
}

/** The text of this message on an action, with the back-end's reason if it has refused the action. */
export const textoDoAcerto = (
  mensagem: ChaveDeTraducao,
  andamento: Andamento<PagamentosEvent, AcertoFeito> | undefined,
): string =>
  preencherParametros(translate(mensagem), [
    (andamento?.caso === 'falha' && motivoDoBackend(andamento.erro)) || '',
  ]);

const MUDANCAS: ReadonlySet<ChaveDeTraducao> = new Set(['valor_do_acerto_mudou', 'acerto_mudou']);

/**
 * What a card says of a failed action, as long as it is true. If the card already shows another state, only that message
 * stays which says that somebody else has changed it. Being offline passes: of that, only a photo that waits stays.
 */
export function avisoDoAcerto(
  andamento: Andamento<PagamentosEvent, AcertoFeito> | undefined,
  atual: Acerto,
): ChaveDeTraducao | undefined {
  if (andamento?.caso !== 'falha' && andamento?.caso !== 'semConexao') return undefined;
  const { evento } = andamento;
  if (andamento.caso === 'semConexao' && evento.caso !== 'InserirComprovanteEvent') return undefined;
  const mensagem = andamento.caso === 'falha' ? mensagemDoAcerto(andamento) : 'falha_inseriu_comprovante';
  const continuaIgual = (ehDoComprovante(evento) ? mesmoComprovante : mesmoStatus)(atual, evento.acerto);
  return continuaIgual || MUDANCAS.has(mensagem) ? mensagem : undefined;
}

/** Finds the photos of receipts that couldn't be sent before the app was ended. */
interface RecuperarFotosEvent {
  readonly caso: 'RecuperarFotosEvent';
}

/** What is kept on the disk until the back-end has the receipt: its photo may exist only here. */
const rascunhoDe = (evento: PagamentosEvent): Objeto =>
  evento.caso === 'InserirComprovanteEvent'
    ? {
        foto: new ArquivoDeImagem({ name: 'comprovante', imagem: evento.imagem }),
        anterior: idDoComprovante(evento.acerto),
      }
    : {};
const ehDoComprovante = ({ caso }: PagamentosEvent): boolean =>
  caso === 'InserirComprovanteEvent' || caso === 'RemoverComprovanteEvent';
const nomeDoRascunho = (acerto: Acerto): string => `comprovante: ${chaveDoAcerto(acerto)}`;
const idDoComprovante = ({ comprovante }: Acerto): number => comprovante?.id ?? 0;

/** Carries out the actions on payments and repayments. */
export class PagamentosBloc extends AndamentosBloc<
  string,
  PagamentosEvent,
  AcertoFeito,
  RecuperarFotosEvent
> {
  static readonly receita = doLogin(
    (ler) => new PagamentosBloc(ler(PlanoPagamentosRepository), ler(ConnectivityService), ler(Rascunhos)),
  );

  constructor(
    private readonly pagamentos: PlanoPagamentosRepository,
    conexao: ConnectivityService,
    private readonly rascunhos: Rascunhos,
  ) {
    super(conexao);
    this.tratar({
      ConfirmarPagamentoEvent: this.acertar,
      AgendarPagamentoEvent: this.acertar,
      CancelarAgendamentoEvent: this.acertar,
      ConfirmarDevolucaoEvent: this.acertar,
      CancelarDevolucaoEvent: this.acertar,
      InserirComprovanteEvent: this.acertar,
      RemoverComprovanteEvent: this.acertar,
      RecuperarFotosEvent: this.recuperarFotos,
    });
    this.enviar({ caso: 'RecuperarFotosEvent' });
  }

  private async acertar(evento: PagamentosEvent, execucao: Execucao<PagamentosBloc['state']>): Promise<void> {
    const { idPlano, acerto } = evento;
    const doComprovante = ehDoComprovante(evento);
    if (doComprovante) this.guardarFoto(acerto, rascunhoDe(evento));
    let fotoEspera = false;
    const fim = await this.agirCom(chaveDoAcerto(acerto), evento, execucao, async () => {
      // A photo that couldn't be sent before goes along: the card of a settled payment disappears.
      if (!doComprovante) fotoEspera = !(await this.anexarFotoQueEspera(idPlano, acerto, execucao));
      const mudanca = await this.pedir(evento);
      // The photo may have arrived without an answer. The payment was fetched since.
      fotoEspera &&= await this.temOMesmoComprovante(idPlano, acerto).catch(() => true);
      // The payment counts, even if it can't be stored on the device.
      await this.pagamentos.guardar(idPlano, acerto, mudanca).catch(execucao.relatar);
      return {
        ...{ idPlano, acerto },
        acao: evento.caso,
        dia: 'dia' in evento ? evento.dia : undefined,
        semComprovante: fotoEspera && mudanca.status === 'Pago',
      };
    });
    if (fim === 'feito' && doComprovante) this.guardarFoto(acerto, {});
    if (fotoEspera) this.enviar({ caso: 'RecuperarFotosEvent' });
  }

  private guardarFoto(acerto: Acerto, valores: Objeto): void {
    this.rascunhos.guardar(nomeDoRascunho(acerto), () => valores, true);
  }

  private async fotoQueEspera(acerto: Acerto): Promise<Uint8Array | undefined> {
    const { foto, anterior } = await this.rascunhos.ler(nomeDoRascunho(acerto));
    // Another receipt means that this one has arrived, or that somebody else was faster.
    const falta = foto instanceof ArquivoDeImagem && anterior === idDoComprovante(acerto);
    return falta ? foto.imagem : undefined;
  }

  /** Gives whether no photo waits any more. */
  private async anexarFotoQueEspera(
    idPlano: number,
    acerto: Acerto,
    { relatar }: Execucao<PagamentosBloc['state']>,
  ): Promise<boolean> {
    const imagem = await this.fotoQueEspera(acerto);
    if (!imagem) return true;
    try {
      const mudanca = await this.pagamentos.inserirComprovante(idPlano, acerto, imagem);
      this.guardarFoto(acerto, {});
      await this.pagamentos.guardar(idPlano, acerto, mudanca).catch(relatar);
      return true;
    } catch (erro) {
      relatar(erro);
      return false;
    }
  }

  /** Whether the payment still has the receipt that people saw, or none, as far as the device knows. */
  private async temOMesmoComprovante(idPlano: number, visto: Acerto): Promise<boolean> {
    const { itens } = await this.pagamentos.consultar();
    const atual = itens.find(({ id }) => id === idPlano)?.acerto(visto);
    return !atual || mesmoComprovante(atual, visto);
  }

  /** People can try again with these photos, as if they had just failed. */
  private async recuperarFotos(_: unknown, { emitir }: Execucao<PagamentosBloc['state']>): Promise<void> {
    for (const { id: idPlano, pendentes } of (await this.pagamentos.consultar()).itens) {
      for (const acerto of pendentes) {
        const imagem = await this.fotoQueEspera(acerto);
        const { state } = this;
        const { andamentos } = state;
        const chave = chaveDoAcerto(acerto);
        if (!imagem || (andamentos.get(chave)?.caso ?? 'feito') !== 'feito') continue;
        const evento = { caso: 'InserirComprovanteEvent', idPlano, acerto, imagem } as const;
        // The latest action is still the one that it was.
        emitir({
          ...state,
          andamentos: new Map(andamentos).set(chave, { caso: 'falha', evento, erro: undefined }),
        });
      }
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
