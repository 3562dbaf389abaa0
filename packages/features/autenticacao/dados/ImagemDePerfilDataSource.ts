import { comoJpeg } from '#/core/http/multipart';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { ArquivoDeImagem } from '#/models/despesas';
import { ImagemDePerfil } from '#/models/usuarios';

/** The requests for people's photos, which the back-end stores among the receipts. */
export class ImagemDePerfilDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes';

  /** Uploads a JPEG. It becomes a user's photo only when their profile refers to it. */
  async enviarImagemDePerfil(imagem: ArquivoDeImagem): Promise<ImagemDePerfil> {
    const resposta = await this.enviarMultipart(comoJpeg(imagem));
    return this.converterObjeto(ImagemDePerfil, this.validarResposta(resposta));
  }

  async removerPorId(id: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: id }));
  }
}
