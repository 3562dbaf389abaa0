import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';

export class AcessosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/acesso';

  /** Tells the back-end that the user has opened the app, with the app's version and the phone's system. */
  async registrar(info: InformacoesDoApp): Promise<void> {
    const resposta = await this.executarPost({
      path: 'ultimoAcesso',
      body: {
        packageName: info.pacote,
        versaoAppCliente: VersaoAppLabel(info),
        sistemaOperacional: info.sistema,
        versaoSistemaOperacional: info.versaoDoSistema,
      },
    });
    this.validarResposta(resposta);
  }
}
