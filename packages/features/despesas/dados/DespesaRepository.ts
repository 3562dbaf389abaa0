import { comPaciencia } from '#/base/comPrazo';
import { doLogin } from '#/base/Escopo';
import { AppException, foiRecusado } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { MudancaTardiaException } from '#/core/saida/CaixaDeSaida';
import { DespesaEmAndamentoException, PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { ArquivoDeImagem, Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { DespesaOfflineRepository } from './DespesaOfflineRepository';

/** The expense was sent meanwhile. It must be changed in its plan, where it has another id. */
export class DespesaJaEnviadaException extends AppException {
  override name = 'DespesaJaEnviadaException';
}

type Mudancas = Partial<
  Pick<Despesa, 'nome' | 'valor' | 'moeda' | 'cambio' | 'formaDePagamento' | 'data' | 'dataFim' | 'tipo'>
>;

/** The number of an expense in the outbox. Undefined if its plan has it already. It may be 0. */
export const numeroNoAparelho = ({ id, idOffline }: Despesa): number | undefined =>
  id === 0 ? idOffline : undefined;

/** Changes expenses wherever they are: in the outbox or in their plan. */
export class DespesaRepository {
  static readonly receita = doLogin(
    (ler) =>
      new DespesaRepository(ler(PlanoRepository), ler(DespesaOfflineRepository), ler(ConnectivityService)),
  );

  constructor(
    private readonly planos: PlanoRepository,
    private readonly offline: DespesaOfflineRepository,
    private readonly conexao: ConnectivityService,
  ) {}

  /** Whether the expense is still in the outbox. */
  async estaNoAparelho(despesa: Despesa): Promise<boolean> {
    const numero = numeroNoAparelho(despesa);
    if (numero === undefined) return false;
    return (await this.offline.consultar()).some(({ idOffline }) => idOffline === numero);
  }

  /** The present state of an expense in the outbox. Fails if it was sent meanwhile. */
  async consultarNoAparelho(numero: number): Promise<Despesa> {
    const guardada = (await this.offline.consultar()).find(({ idOffline }) => idOffline === numero);
    if (!guardada) throw new DespesaJaEnviadaException();
    return guardada;
  }

  /**
   * Changes an expense, and moves it if `plano` isn't its own plan. `mudar` gives the changes of the expense as it is by
   * now. Throws if that is refused. If the expense is still in the outbox, the change is stored first, so that it will
   * be sent later if there is no answer now.
   */
  async alterar(
    despesa: Despesa,
    { id: idPlano, moeda: moedaDoPlano }: Pick<Plano, 'id' | 'moeda'>,
    mudar: (atual: Despesa) => Mudancas,
    foto: ArquivoDeImagem | undefined,
  ): Promise<Despesa> {
    const numero = numeroNoAparelho(despesa);
    if (numero === undefined) {
      const { idPlano: origem = idPlano, id } = despesa;
      return this.planos.mudancasDasDespesas.de(id).naVez(async () => {
        const comprovante = foto && (await this.planos.enviarImagemDoComprovante(foto));
        const atual = await this.planos.consultarDespesaParaMudar(origem, id, idPlano);
        const { valor, ...mudancas } = mudar(atual);
        // The auditor's amount was for the old expense. Where it was before, the device may still have it.
        return this.enviar(idPlano, atual.copyWith({ valorConferido: undefined, idPlano: origem }), {
          ...mudancas,
          ...(valor && { valorSolicitado: valor }),
          ...(comprovante && { comprovante }),
        });
      });
    }
    const { valor, tipo: _, ...mudancas } = mudar(despesa);
    const alterada = await this.guardar(numero, {
      ...mudancas,
      ...(valor && { valor }),
      ...{ idPlano, moedaDoPlano },
      imagemComprovante: foto?.imagem,
    });
    if (await this.conexao.isConnected()) {
      await comPaciencia(this.offline.enviarUm(numero)).catch((erro: unknown) => {
        if (erro instanceof MudancaTardiaException) throw new DespesaEmAndamentoException();
        if (foiRecusado(erro)) throw erro;
      });
      this.planos.buscarTotais(idPlano);
    }
    return alterada;
  }

  /** Replaces the picture of the receipt. An expense in the outbox isn't sent because of that. */
  async trocarComprovante(despesa: Despesa, idPlano: number, foto: ArquivoDeImagem): Promise<Despesa> {
    const numero = numeroNoAparelho(despesa);
    if (numero !== undefined) return this.guardar(numero, { imagemComprovante: foto.imagem });
    return this.planos.mudancasDasDespesas.de(despesa.id).naVez(async () => {
      const comprovante = await this.planos.enviarImagemDoComprovante(foto);
      return this.enviar(idPlano, await this.planos.consultarDespesa(idPlano, despesa.id), { comprovante });
    });
  }

  private async guardar(
    numero: number,
    mudancas: Parameters<DespesaOfflineRepository['alterarDespesaOffline']>[1],
  ): Promise<Despesa> {
    const alterada = await this.offline.alterarDespesaOffline(numero, mudancas);
    if (!alterada) throw new DespesaJaEnviadaException();
    return alterada;
  }

  private async enviar(idPlano: number, atual: Despesa, mudancas: Partial<Despesa>): Promise<Despesa> {
    try {
      return await this.planos.adicionarDespesaAoPlano(idPlano, atual, mudancas);
    } finally {
      // Also after a failure: if only the answer got lost, the plans have changed.
      this.planos.buscarTotais(idPlano, atual.idPlano ?? idPlano);
    }
  }
}
