import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { AutorizadorDelegado } from '#/models/usuarios';

/** Searches for other people. For the logged-in user there is `UsuarioDataSource`. */
export class UsuariosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/usuarios';

  /** People of a company who can approve in this user's place now. Without a company there are none. */
  async pesquisar(
    nome: string,
    idEmpresa: number | undefined,
    idUsuario: number | undefined,
  ): Promise<readonly AutorizadorDelegado[]> {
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
    const achados = this.converterLista(AutorizadorDelegado, this.validarResposta(resposta));
    return achados.filter(({ id }) => id !== idUsuario);
  }
}
