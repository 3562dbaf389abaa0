import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { AppException, comFalhasDe, foiRecusado, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { conferirAntes, EnviosSemResposta, enviarOuConferir, semResposta } from '#/core/http/decidirSobre';
import { enquantoHaMovimento } from '#/core/http/silencio';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { PaginaStore, PlanoPendenteParaPagamentoStore } from '#/core/store/caixas';
import { ComprovantesDataSource } from '#/features/despesas/dados/ComprovantesDataSource';
import { ArquivoDeImagem, type Comprovante } from '#/models/despesas';
import {
  type Acerto,
  type Devolucao,
  estaPendente,
  type MudancaDoAcerto,
  Pagamento,
  type PlanoPendenteParaPagamento,
} from '#/models/pagamentos';
import { PlanosPendentesParaPagamentoDataSource } from './PlanosPendentesParaPagamentoDataSource';

/** Somebody else has settled or cancelled the payment meanwhile. */
export class AcertoJaResolvidoException extends AppException {
  override name = 'AcertoJaResolvidoException';
}

/** The amount has changed since people saw it. */
export class ValorDoAcertoMudouException extends AppException {
  override name = 'ValorDoAcertoMudouException';
}

/** Somebody else has changed the payment since people saw it: its status, its day or its receipt. */
export class AcertoMudouException extends AppException {
  override name = 'AcertoMudouException';
}

/** Identifies a payment or a repayment. Both kinds are counted separately. */
export const chaveDoAcerto = (acerto: Acerto): string =>
  `${acerto instanceof Pagamento ? 'pagamento' : 'devolucao'} ${acerto.id}`;

/**
 * The plans with payments and repayments that the user settles. Each action resolves once the back-end has accepted it,
 * and gives the changed values. After that, call `guardar` to store them.
 */
export class PlanoPagamentosRepository extends ListaRepository<PlanoPendenteParaPagamento> {
  override readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de eros em plano Pagamentos Repository',
  };
  /** Receipts that were uploaded, but not attached yet. The next attempt doesn't upload them again. */
  readonly #enviados = new WeakMap<Uint8Array, Comprovante>();
  readonly #semResposta = new EnviosSemResposta();
  /** Emits the id of a plan after each change of its payments here. */
  readonly acertados = new Emissor<number>();

  static readonly receita = doLogin(
    (ler) =>
      new PlanoPagamentosRepository(
        ler(PlanosPendentesParaPagamentoDataSource),
        ler(ComprovantesDataSource),
        ler(PlanoPendenteParaPagamentoStore),
        ler(PaginaStore),
      ),
  );

  constructor(
    private readonly planos: PlanosPendentesParaPagamentoDataSource,
    private readonly comprovantes: ComprovantesDataSource,
    store: PlanoPendenteParaPagamentoStore,
    paginas: PaginaStore,
  ) {
    super(store, paginas, {
      nome: 'planosPendentesParaPagamento',
      ordem: (a, b) => a.id - b.id,
      pertence: ({ pendentes }) => pendentes.length > 0,
    });
  }

  protected override consultarPagina(
    idPagador: number,
    pagina: number,
  ): Promise<readonly PlanoPendenteParaPagamento[]> {
    return this.planos.consultarPendentesParaPagamento(idPagador, pagina);
  }

  agendarPagamento(idPlano: number, pagamento: Pagamento, dia: DataHora): Promise<MudancaDoAcerto> {
    return this.mudarStatus('agendarPagamento', idPlano, pagamento, 'Agendado', dia);
  }

  cancelarAgendamento(idPlano: number, pagamento: Pagamento): Promise<MudancaDoAcerto> {
    return this.mudarStatus('cancelarAgendamento', idPlano, pagamento, 'Pendente');
  }

  confirmarPagamento(idPlano: number, pagamento: Pagamento): Promise<MudancaDoAcerto> {
    return this.mudarStatus('confirmarPagamento', idPlano, pagamento, 'Pago');
  }

  confirmarDevolucao(idPlano: number, devolucao: Devolucao): Promise<MudancaDoAcerto> {
    return this.enviar('confirmarDevolucao', idPlano, devolucao, { status: 'Pago' }, () =>
      this.planos.confirmarDevolucao(idPlano, devolucao.id),
    );
  }

  cancelarDevolucao(idPlano: number, devolucao: Devolucao): Promise<MudancaDoAcerto> {
    return this.enviar('cancelarDevolucao', idPlano, devolucao, { status: 'Cancelado' }, () =>
      this.planos.cancelarDevolucao(idPlano, devolucao.id),
    );
  }

  /** Attaches a receipt. It replaces the present one. */
  async inserirComprovante(idPlano: number, acerto: Acerto, imagem: Uint8Array): Promise<MudancaDoAcerto> {
    const arquivo = new ArquivoDeImagem({ name: `comprovante_${idPlano}_${acerto.id}`, imagem });
    const comprovante =
      this.#enviados.get(imagem) ??
      (await comFalhasDe(this, 'inserirComprovante', () => this.comprovantes.enviarComprovante(arquivo)));
    this.#enviados.set(imagem, comprovante);
    return this.enviar('inserirComprovante', idPlano, acerto, { comprovante }, () =>
      this.planos.inserirComprovante(idPlano, acerto, comprovante.id),
    );
  }

  removerComprovante(idPlano: number, acerto: Acerto): Promise<MudancaDoAcerto> {
    return this.enviar('removerComprovante', idPlano, acerto, { comprovante: undefined }, async () => {
      if (acerto.comprovante) await this.comprovantes.removerComprovante(acerto.comprovante.id);
    });
  }

  /** Stores a change. Settled payments are deleted from the device, and so is a plan without any others. */
  async guardar(idPlano: number, acerto: Acerto, mudanca: MudancaDoAcerto): Promise<void> {
    await this.lista.mudar(idPlano, (plano) => plano.comAcertoMudado(acerto, mudanca));
    await this.lista.publicar();
    this.acertados.emitir(idPlano);
  }

  private mudarStatus(
    acao: string,
    idPlano: number,
    pagamento: Pagamento,
    status: 'Agendado' | 'Pendente' | 'Pago',
    dataPagamento = DataHora.agora(),
  ): Promise<MudancaDoAcerto> {
    return this.enviar(acao, idPlano, pagamento, { status, dataPagamento }, () =>
      this.planos.mudarStatusDoPagamento(idPlano, pagamento.id, status, dataPagamento),
    );
  }

  private enviar(
    acao: string,
    idPlano: number,
    acerto: Acerto,
    mudanca: MudancaDoAcerto,
    pedir: () => Promise<void>,
  ): Promise<MudancaDoAcerto> {
    const pedirUmaVez = async () => {
      if (await this.jaFicouAssim(idPlano, acerto, mudanca)) return mudanca;
      let atual: Acerto | undefined;
      const ficou = async () => {
        atual = await this.atualizar(idPlano, acerto);
        return atual ? ficouAssim(atual, acerto, mudanca) : semResposta();
      };
      await enviarOuConferir(pedir, ficou).catch(async (erro: unknown) => {
        // Perhaps somebody else was faster. Fetching the plan will show that.
        if (foiRecusado(erro)) await enquantoHaMovimento(ficou()).catch(() => undefined);
        throw atual && !estaPendente(atual) ? new AcertoJaResolvidoException() : erro;
      });
      return mudanca;
    };
    return comFalhasDe(this, acao, () => this.#semResposta.durante(chaveDoAcerto(acerto), pedirUmaVez));
  }

  /**
   * Whether an earlier attempt without an answer was successful. Throws if somebody else has settled or changed the
   * payment since people saw it: the back-end would pay once more, or an amount to which nobody has agreed.
   */
  private async jaFicouAssim(idPlano: number, visto: Acerto, mudanca: MudancaDoAcerto): Promise<boolean> {
    const atual = await conferirAntes(() => this.atualizar(idPlano, visto));
    if (this.#semResposta.tem(chaveDoAcerto(visto)) && atual && ficouAssim(atual, visto, mudanca))
      return true;
    if (!atual || (mudanca.status && !estaPendente(atual))) throw new AcertoJaResolvidoException();
    if (!mesmaQuantia(atual, visto)) throw new ValorDoAcertoMudouException();
    const igual = mudanca.status ? mesmoStatus(atual, visto) : mesmoComprovante(atual, visto);
    if (!igual) throw new AcertoMudouException();
    return false;
  }

  /** Fetches the payment, which also updates the list. Gives nothing if it doesn't exist any more. */
  private async atualizar(idPlano: number, acerto: Acerto): Promise<Acerto | undefined> {
    const plano = await seExistir(this.lista.atualizar(() => this.planos.consultarPorId(idPlano)));
    if (!plano) await this.lista.excluir(idPlano);
    await this.lista.publicar();
    return plano?.acerto(acerto);
  }
}

const mesmaQuantia = (a: Acerto, b: Acerto): boolean => a.valor === b.valor && a.moeda === b.moeda;

/** Whether the payment that people saw was changed like this. If it is another amount by now, it wasn't theirs. */
const ficouAssim = (atual: Acerto, visto: Acerto, mudanca: MudancaDoAcerto): boolean =>
  mesmaQuantia(atual, visto) &&
  (mudanca.status ? mesmoStatus(atual, mudanca) : mesmoComprovante(atual, mudanca));

export const mesmoComprovante = (a: MudancaDoAcerto, b: MudancaDoAcerto): boolean =>
  a.comprovante?.id === b.comprovante?.id;

/** Whether two payments have the same status. For scheduled ones, the day must be the same, too. */
export function mesmoStatus(a: MudancaDoAcerto, b: MudancaDoAcerto): boolean {
  if (a.status !== b.status) return false;
  const [diaDeA, diaDeB] = [a.dataPagamento, b.dataPagamento];
  return a.status !== 'Agendado' || (diaDeA && diaDeB ? diaDeA.mesmoDia(diaDeB) : diaDeA === diaDeB);
}
