import { doApp } from '#/base/Escopo';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';

/** The names under which the back-end has a licensee's logo: as it is, transparent, and white. */
export type NomeDoLogotipo = 'logotipo' | 'logotipoTransparente' | 'logotipoBranco';

export class LogotipoDataSource extends RemoteDataSource {
  static override readonly receita = doApp((ler) => new LogotipoDataSource(ler(ClienteAberto)));

  protected readonly recurso = '/api/core.1/licenciados';

  endereco(idLicenciado: number): string {
    return `${this.baseUrl}/${idLicenciado}/logotipo`;
  }

  async baixar(idLicenciado: number, nome: NomeDoLogotipo): Promise<Uint8Array> {
    return this.validarResposta(await this.executarGet({ path: `${idLicenciado}/${nome}`, headers: {} }))
      .bytes;
  }
}
