import { Subject } from 'rxjs';
import { doApp } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { UsuarioStore } from '#/core/store/caixas';
import type { Usuario } from '#/models/usuarios';
import { PerfisAcessoDataSource } from './PerfisAcessoDataSource';
import { UsuarioDataSource } from './UsuarioDataSource';

/** The person who is logged in. */
export class UsuarioRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro ao tratar erros em usuario',
  };
  /** Tells that the person must change their password. */
  readonly senhasExpiradas = new Subject<void>();

  static readonly receita = doApp(
    (ler) => new UsuarioRepository(ler(UsuarioDataSource), ler(PerfisAcessoDataSource), ler(UsuarioStore)),
  );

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
