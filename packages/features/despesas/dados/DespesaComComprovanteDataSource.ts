import type { DataHora } from '#/base/DataHora';
import { type AppException, HttpStatusException } from '#/base/falhas';
import type { AoProgredir } from '#/core/http/ClienteHttp';
import { comoJpeg } from '#/core/http/multipart';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import type { ArquivoDeImagem } from '#/models/despesas';

/** The back-end can't read the date on the receipt, so people must give it. */
export class DataDoComprovanteIlegivelException extends HttpStatusException {
  override name = 'DataDoComprovanteIlegivelException';
}
/** None of the traveller's plans accepts the expense. */
export class PlanoValidoInexistenteException extends HttpStatusException {
  override name = 'PlanoValidoInexistenteException';
}

function recusaDoComprovante({ status, message }: Resposta): AppException | undefined {
  // An error page counts as a refusal, too: servers send one for pictures that are too large.
  if (message === undefined && status !== 401) return new HttpStatusException('', status, '', '');
  if (status !== 412 || message === undefined) return undefined;
  // Both refusals have the same status. Only the word "data" (date) distinguishes them.
  const Recusa = /data/i.test(message) ? DataDoComprovanteIlegivelException : PlanoValidoInexistenteException;
  return new Recusa(message, status, '', '');
}

interface DadosDaDespesa {
  /** The date of the expense. When not given, the back-end reads it on the receipt. */
  readonly data?: DataHora | undefined;
  readonly idTipo?: number | undefined;
  readonly aoProgredir?: AoProgredir | undefined;
}

export class DespesaComComprovanteDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes/CriarDespesaComComprovante';

  /**
   * Makes an expense from the picture of a receipt. The back-end chooses the plan. What it answers doesn't matter: once
   * accepted, the picture must not be sent again.
   */
  async enviarCriarDespesaComComprovante(
    imagem: ArquivoDeImagem,
    { data, idTipo, aoProgredir }: DadosDaDespesa = {},
  ): Promise<void> {
    const resposta = await this.enviarMultipart(comoJpeg(imagem), {
      query: {
        ehDespesaComComprovante: true,
        val: 2,
        usarDataDeHoje: false,
        dataDespesa: data?.toJSON(),
        idTipo,
      },
      aoProgredir,
    });
    this.validarResposta(resposta, recusaDoComprovante);
  }
}
