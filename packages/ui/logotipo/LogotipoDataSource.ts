import { doApp } from '#/base/Escopo';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';

/** The back-end's names for a licensee's logos: the plain one, the transparent one and the white one. */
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
