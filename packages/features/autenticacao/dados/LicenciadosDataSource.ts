import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Licenciado } from '#/models/licenciado';

export class LicenciadosDataSource extends RemoteDataSource<Licenciado> {
  protected readonly modelo = Licenciado;

  enderecoDoLogotipoBranco(id: number): string {
    return `${this.enderecoBase}/${id}/logotipoBranco`;
  }

  async consultar(id: number): Promise<Licenciado> {
    const resposta = await this.executarGet(String(id), { usaLicenciadoSimples: true });
    this.validarResposta(resposta);
    return this.converterObjeto(resposta);
  }
}
