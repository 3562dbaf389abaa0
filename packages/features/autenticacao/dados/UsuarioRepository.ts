import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas, SemSessaoException } from '#/base/falhas';
import { UsuarioStore } from '#/core/store/caixas';
import type { Usuario } from '#/models/usuarios';
import { relatarFalha } from '#/platform/relatarFalha';
import { PerfisAcessoDataSource } from './PerfisAcessoDataSource';
import { UsuarioDataSource } from './UsuarioDataSource';

/** Fetches, stores and changes the data of the logged-in user. */
export class UsuarioRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro ao tratar erros em usuario',
  };
  /** Emits when the user's password has expired. */
  readonly senhasExpiradas = new Emissor();
  readonly #fila = new Fila();
  #alteracoes = 0;
  /** The user as the back-end has them. A full phone can't store that. */
  #atual: Usuario | undefined;

  static readonly receita = doApp(
    (ler) => new UsuarioRepository(ler(UsuarioDataSource), ler(PerfisAcessoDataSource), ler(UsuarioStore)),
  );

  constructor(
    private readonly usuarios: UsuarioDataSource,
    private readonly perfisAcesso: PerfisAcessoDataSource,
    private readonly store: UsuarioStore,
  ) {}

  /** Fetches the user with all their permissions, and stores them. */
  consultarPeloId(id: number): Promise<Usuario> {
    return comFalhasDe(this, 'consultar Pelo ID', async () => {
      const alteracoes = this.#alteracoes;
      const usuario = await this.comPermissoes(await this.usuarios.consultar(id));
      // If the user was changed during the request, the answer may be older than the change: ask again.
      if (alteracoes !== this.#alteracoes) return this.consultarPeloId(id);
      await this.guardar(usuario);
      if (usuario.senhaExpirada) this.senhasExpiradas.emitir();
      return usuario;
    });
  }

  /**
   * Changes the user, sends the differences and gives the changed user. Changes run one after the other, each on the
   * result of the one before.
   */
  alterar(mudar: (usuario: Usuario) => Usuario): Promise<Usuario> {
    return comFalhasDe(this, 'atualizar usuario', async () => {
      const quem = await this.consultarAtual();
      return this.#fila.naVez(async () => {
        const antes = await this.consultarAtual();
        // Somebody else may have logged in while this change waited.
        if (!antes || antes.id !== quem?.id) throw new SemSessaoException();
        const agora = mudar(antes);
        await this.usuarios.atualizarUsuario(antes, agora);
        this.#alteracoes++;
        await this.guardar(agora);
        return agora;
      });
    });
  }

  alterarSenha(usuario: Usuario, idLicenciado: number, atual: string, nova: string): Promise<void> {
    return comFalhasDe(this, 'alterarSenha', () =>
      this.usuarios.alterarSenha(usuario, idLicenciado, atual, nova),
    );
  }

  /** What the back-end has counts, even if the phone has no room for it. */
  private async guardar(usuario: Usuario): Promise<void> {
    this.#atual = usuario;
    await this.store.put(usuario).catch(relatarFalha);
  }

  /** The logged-in user. After a logout none is stored. */
  private async consultarAtual(): Promise<Usuario | undefined> {
    const guardado = await this.store.fetch();
    return guardado && guardado.id === this.#atual?.id ? this.#atual : guardado;
  }

  /**
   * Adds the permissions of the user's access profile, which come in a separate request. Users without a profile of
   * their own have their company's.
   */
  private async comPermissoes(usuario: Usuario): Promise<Usuario> {
    const perfil = usuario.perfilAcesso ?? usuario.empresa?.perfilAcessoDefault;
    if (!perfil) return usuario;
    const { permissoes } = await this.perfisAcesso.consultar(perfil.id);
    return usuario.copyWith({
      perfilAcesso: perfil.copyWith({ permissoes: [...perfil.permissoes, ...permissoes] }),
    });
  }
}
