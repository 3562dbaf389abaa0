/*
 * Keeps two things in step: the image on the back-end and the reference to it in the user's
 * profile. Images go through ImagemDePerfilDataSource, and the profile is changed through
 * UsuarioRepository.
 */
import { doLogin } from '#/base/Escopo';
import { comFalhasDe } from '#/base/falhas';
import type { ArquivoDeImagem } from '#/models/despesas';
import type { Usuario } from '#/models/usuarios';
import { ImagemDePerfilDataSource } from './ImagemDePerfilDataSource';
import { UsuarioRepository } from './UsuarioRepository';

/** Changes the photo of the logged-in user. Each change gives the changed user. */
export class FotoDePerfilRepository {
  static readonly receita = doLogin(
    (ler) => new FotoDePerfilRepository(ler(ImagemDePerfilDataSource), ler(UsuarioRepository)),
  );

  constructor(
    private readonly fotos: ImagemDePerfilDataSource,
    private readonly usuarios: UsuarioRepository,
  ) {}

  /**
   * Photo failures carry the same names as those of the user repository.
   */
  get falhas() {
    return this.usuarios.falhas;
  }

  async enviar(imagem: ArquivoDeImagem): Promise<Usuario> {
    const imagemPerfil = await comFalhasDe(this, 'enviar imagem de perfil', () =>
      this.fotos.enviarImagemDePerfil(imagem),
    );
    // The upload has to come first, because the profile refers to the image that it returns.
    return this.usuarios.alterar((usuario) => usuario.copyWith({ imagemPerfil }));
  }

  async remover({ imagemPerfil }: Usuario): Promise<Usuario> {
    // Without a photo there is nothing to delete, but the profile is still written. If the
    // deletion fails, the profile keeps its reference.
    if (imagemPerfil) {
      await comFalhasDe(this, 'removerFotoDePerfil', () => this.fotos.removerPorId(imagemPerfil.id));
    }
    return this.usuarios.alterar((usuario) => usuario.copyWith({ imagemPerfil: undefined }));
  }
}
