import { comPaciencia } from '#/base/comPrazo';
import { doLogin } from '#/base/Escopo';
import { AppException, foiRecusado } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { ArquivoDeImagem, Despesa } from '#/models/despesas';
import { DespesaOfflineRepository } from './DespesaOfflineRepository';
import { PlanoInvalidoException } from './DespesasDataSource';

/** An expense that has left the device: it is changed in its plan, where it has another number. */
export class DespesaJaEnviadaException extends AppException {
  override name = 'DespesaJaEnviadaException';
}

type Mudancas = Partial<
  Pick<Despesa, 'nome' | 'valor' | 'moeda' | 'cambio' | 'formaDePagamento' | 'data' | 'dataFim' | 'tipo'>
>;

/** Its number in the outbox, as long as its plan doesn't have it. The first one is 0. */
export const numeroNoAparelho = ({ id, idOffline }: Despesa): number | undefined =>
  id === 0 ? idOffline : undefined;

/** Changes expenses where they are: on the device, or in their plan. */
export class DespesaRepository {
  static readonly receita = doLogin(
    (ler) =>
      new DespesaRepository(ler(PlanoRepository), ler(DespesaOfflineRepository), ler(ConnectivityService)),
  );

  constructor(
    private readonly planos: PlanoRepository,
    private readonly offline: DespesaOfflineRepository,
    private readonly connectivity: ConnectivityService,
  ) {}

  /** Whether its plan doesn't have it yet. */
  async estaNoAparelho(despesa: Despesa): Promise<boolean> {
    const numero = numeroNoAparelho(despesa);
    if (numero === undefined) return false;
    return (await this.offline.consultar()).some(({ idOffline }) => idOffline === numero);
  }

  /** Those on the device as they are now. */
  async consultarNoAparelho(numero: number): Promise<Despesa> {
    const guardada = (await this.offline.consultar()).find(({ idOffline }) => idOffline === numero);
    if (!guardada) throw new DespesaJaEnviadaException();
    return guardada;
  }

  /**
   * Sends an expense with its changes to this plan, its own or another one, and throws when it is refused. On the device
   * the changes are kept first: whatever else goes wrong, also a back-end that keeps quiet, they leave later.
   */
  async alterar(
    despesa: Despesa,
    idPlano: number,
    { valor, tipo, ...mudancas }: Mudancas,
    foto: ArquivoDeImagem | undefined,
  ): Promise<Despesa> {
    const numero = numeroNoAparelho(despesa);
    if (numero === undefined) {
      const comprovante = foto ? await this.planos.enviarImagemDoComprovante(foto) : despesa.comprovante;
      const valorSolicitado = valor ?? despesa.valorSolicitado;
      return this.enviar(idPlano, despesa, { ...mudancas, tipo, comprovante, valorSolicitado });
    }
    const alterada = await this.guardar(numero, {
      ...mudancas,
      ...(valor && { valor }),
      idPlano,
      imagemComprovante: foto?.imagem,
    });
    if (await this.connectivity.isConnected()) {
      await comPaciencia(this.offline.enviarUm(numero)).catch((erro: unknown) => {
        if (erro instanceof PlanoInvalidoException || foiRecusado(erro)) throw erro;
      });
      this.planos.buscarTotais(idPlano);
    }
    return alterada;
  }

  /** An expense that waits on the device goes on waiting. */
  async trocarComprovante(despesa: Despesa, idPlano: number, foto: ArquivoDeImagem): Promise<Despesa> {
    const numero = numeroNoAparelho(despesa);
    if (numero !== undefined) return this.guardar(numero, { imagemComprovante: foto.imagem });
    return this.enviar(idPlano, despesa, { comprovante: await this.planos.enviarImagemDoComprovante(foto) });
  }

  private async guardar(
    numero: number,
    mudancas: Parameters<DespesaOfflineRepository['alterarDespesaOffline']>[1],
  ): Promise<Despesa> {
    const alterada = await this.offline.alterarDespesaOffline(numero, mudancas);
    if (!alterada) throw new DespesaJaEnviadaException();
    return alterada;
  }

  /** What was checked of it counts no more. */
  private async enviar(idPlano: number, despesa: Despesa, mudancas: Partial<Despesa>): Promise<Despesa> {
    const alterada = despesa.copyWith({ ...mudancas, valorConferido: undefined });
    try {
      return await this.planos.adicionarDespesaAoPlano(idPlano, alterada);
    } finally {
      // Also after a failure: if only the answer got lost, the plans have changed.
      this.planos.buscarTotais(idPlano, despesa.idPlano ?? idPlano);
    }
  }
}
