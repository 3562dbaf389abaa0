import { comoJpeg } from '#/core/http/multipart';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { ArquivoDeImagem } from '#/models/despesas';
import { ImagemDePerfil } from '#/models/usuarios';

/** People's photos. The back-end keeps them among the receipts. */
export class ImagemDePerfilDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/comprovantes';

  /** Takes a JPEG. It is nobody's photo until a user names it as theirs. */
  async enviarImagemDePerfil(imagem: ArquivoDeImagem): Promise<ImagemDePerfil> {
    const resposta = await this.enviarMultipart(comoJpeg(imagem));
    return this.converterObjeto(ImagemDePerfil, this.validarResposta(resposta));
  }

  async removerPorId(id: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: id }));
  }
}
