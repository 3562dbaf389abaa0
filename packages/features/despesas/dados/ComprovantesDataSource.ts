import { type AppException, HttpStatusException } from '#/base/falhas';
import { comoJpeg } from '#/core/http/multipart';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import { type ArquivoDeImagem, Comprovante, type Despesa } from '#/models/despesas';

/** The back-end refuses the picture, such as because it is too large. Only another picture helps. */
export class FotoRecusadaException extends HttpStatusException {
  override name = 'FotoRecusadaException';

  get motivo(): ChaveDeTraducao {
    return this.status === 413 ? 'foto_grande_demais' : 'foto_nao_aceita';
  }
}

/** The message for a refused picture that waits in the outbox. Earlier versions kept the back-end's own words there. */
export const motivoDaFotoRecusada = ({ comprovante }: Despesa): ChaveDeTraducao =>
  comprovante?.motivoFalhaUltimaSincronizacao === 'foto_grande_demais'
    ? 'foto_grande_demais'
    : 'foto_nao_aceita';

/** Recognises that refusal. Some servers answer with an error page instead of a message. */
const recusaDaFoto = ({ status, message = '' }: Resposta): AppException | undefined =>
  [400, 412, 413, 415, 422].includes(status) ? new FotoRecusadaException(message, status, '', '') : undefined;

export class ComprovantesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes';

  async enviarComprovante(imagem: ArquivoDeImagem): Promise<Comprovante> {
    const resposta = await this.enviarMultipart(comoJpeg(imagem));
    return this.converterObjeto(Comprovante, this.validarResposta(resposta, recusaDaFoto));
  }

  /** Lets the back-end read the text on a receipt. There is no result for the app. */
  async iniciarLeituraDoComprovante(id: number): Promise<void> {
    const uri = `${this.cliente.enderecoDoBackend}/api/fastscan/comprovantes/${id}`;
    this.validarResposta(await this.executarPost({ uri }));
  }

  /** Deletes a receipt. Its expense, payment or repayment has none afterwards. */
  async removerComprovante(id: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: id }));
  }
}
