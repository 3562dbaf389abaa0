/*
 * Changes the stored user and the back-end's copy together. Every change ends in `#alterar`, which
 * runs in a queue: it reads the stored user, sends the difference and stores the result. Photos
 * are uploaded or deleted before that, outside the queue.
 */
import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas, SemSessaoException } from '#/base/falhas';
import { UsuarioStore } from '#/core/store/caixas';
import type { ArquivoDeImagem } from '#/models/despesas';
import type { Usuario } from '#/models/usuarios';
import { ImagemDePerfilDataSource } from './ImagemDePerfilDataSource';
import { UsuarioDataSource } from './UsuarioDataSource';

/** What people change about themselves. Each change finds what the one before it has left. */
export class PerfilRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'autenticacao',
    texto: 'Erro ao tratar erros em usuario',
  };
  /**
   * Without the queue, two changes at once could start from the same user, and the later write
   * would undo the earlier one.
   */
  readonly #fila = new Fila();

  static readonly receita = doLogin(
    (ler) => new PerfilRepository(ler(UsuarioDataSource), ler(ImagemDePerfilDataSource), ler(UsuarioStore)),
  );

  constructor(
    private readonly usuarios: UsuarioDataSource,
    private readonly fotos: ImagemDePerfilDataSource,
    private readonly store: UsuarioStore,
  ) {}

  /** Sends what is different afterwards, and gives the new user. */
  alterar(mudar: (usuario: Usuario) => Usuario): Promise<Usuario> {
    return comFalhasDe(this, 'atualizar usuario', () => this.#alterar(mudar));
  }

  enviarFoto(imagem: ArquivoDeImagem): Promise<Usuario> {
    // Calls `#alterar` and not `alterar`, so that a failure is named after the photo's action.
    return comFalhasDe(this, 'enviar imagem de perfil', async () => {
      const imagemPerfil = await this.fotos.enviar(imagem);
      return this.#alterar((usuario) => usuario.copyWith({ imagemPerfil }));
    });
  }

  removerFoto(): Promise<Usuario> {
    return comFalhasDe(this, 'removerFotoDePerfil', async () => {
      const foto = (await this.store.fetch())?.imagemPerfil;
      if (foto) await this.fotos.removerPorId(foto.id);
      return this.#alterar((usuario) => usuario.copyWith({ imagemPerfil: undefined }));
    });
  }

  #alterar(mudar: (usuario: Usuario) => Usuario): Promise<Usuario> {
    return this.#fila.naVez(async () => {
      const antes = await this.store.fetch();
      // Without a stored user there is nothing to change, so nothing is sent.
      if (!antes) throw new SemSessaoException();
      const agora = mudar(antes);
      // The request comes before the store: if it fails, the device keeps the former user.
      await this.usuarios.atualizarUsuario(antes, agora);
      await this.store.put(agora);
      return agora;
    });
  }
}
