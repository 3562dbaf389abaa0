import { Subject } from 'rxjs';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { UsuarioStore } from '#/core/store/caixas';
import type { Usuario } from '#/models/usuarios';
import type { PerfisAcessoDataSource } from './PerfisAcessoDataSource';
import type { UsuarioDataSource } from './UsuarioDataSource';

/** The person who is logged in. */
export class UsuarioRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro ao tratar erros em usuario',
  };
  /** Tells that the person must change their password. */
  readonly senhasExpiradas = new Subject<void>();

  constructor(
    private readonly usuarios: UsuarioDataSource,
    private readonly perfisAcesso: PerfisAcessoDataSource,
    private readonly store: UsuarioStore,
  ) {}

  /** The user with all their permissions; kept on the device. */
  consultarPeloId(id: number): Promise<Usuario> {
    return comFalhasDe(this, 'consultar Pelo ID', async () => {
      const usuario = await this.comPermissoes(await this.usuarios.consultar(id));
      await this.store.put(usuario);
      if (usuario.senhaExpirada) this.senhasExpiradas.next();
      return usuario;
    });
  }

  alterarSenha(usuario: Usuario, idLicenciado: number, atual: string, nova: string): Promise<void> {
    return comFalhasDe(this, 'alterarSenha', () =>
      this.usuarios.alterarSenha(usuario, idLicenciado, atual, nova),
    );
  }

  /** Users without an access profile of their own have their company's. Its permissions come separately. */
  private async comPermissoes(usuario: Usuario): Promise<Usuario> {
    const perfil = usuario.perfilAcesso ?? usuario.empresa?.perfilAcessoDefault;
    if (!perfil) return usuario;
    const { permissoes } = await this.perfisAcesso.consultar(perfil.id);
    return usuario.copyWith({
      perfilAcesso: perfil.copyWith({ permissoes: [...perfil.permissoes, ...permissoes] }),
    });
  }
}
