import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { AutorizadorDelegado } from '#/models/usuarios';

/** Other people, where `UsuarioDataSource` is about who is logged in. */
export class UsuariosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/usuarios';

  /** Those of a company who can approve in somebody's place now; nobody where there is no company. */
  async pesquisar(nome: string, idEmpresa: number | undefined): Promise<readonly AutorizadorDelegado[]> {
    if (idEmpresa === undefined) return [];
    const resposta = await this.executarGet({
      query: {
        nome,
        estaAusente: false,
        estaSuspenso: false,
        usuarioEmpresa: true,
        autorizador: true,
        idempresa: idEmpresa,
        $select: 'id,nome',
        $top: 30,
      },
    });
    return this.converterLista(AutorizadorDelegado, this.validarResposta(resposta));
  }
}
