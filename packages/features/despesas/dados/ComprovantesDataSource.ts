import { type AppException, HttpStatusException } from '#/base/falhas';
import { comoJpeg } from '#/core/http/multipart';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { type ArquivoDeImagem, Comprovante } from '#/models/despesas';

/** The picture is too large, or none that the back-end can use: only another one helps. */
export class FotoRecusadaException extends HttpStatusException {
  override name = 'FotoRecusadaException';
}

/** Servers may write an error page instead of a message. */
const recusaDaFoto = ({ status, message = '' }: Resposta): AppException | undefined =>
  [400, 412, 413, 415, 422].includes(status) ? new FotoRecusadaException(message, status, '', '') : undefined;

export class ComprovantesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes';

  async enviarComprovante(imagem: ArquivoDeImagem): Promise<Comprovante> {
    const resposta = await this.enviarMultipart(comoJpeg(imagem));
    return this.converterObjeto(Comprovante, this.validarResposta(resposta, recusaDaFoto));
  }

  /** The back-end reads the receipt's text in its own time, and keeps it to itself. */
  async iniciarLeituraDoComprovante(id: number): Promise<void> {
    const uri = `${this.cliente.enderecoDoBackend}/api/fastscan/comprovantes/${id}`;
    this.validarResposta(await this.executarPost({ uri }));
  }

  /** Whatever it belonged to, an expense, a payment or a return, is without a receipt from then on. */
  async removerComprovante(id: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: id }));
  }
}
