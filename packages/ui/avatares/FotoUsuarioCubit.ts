import { Bloc, type Execucao } from '#/base/Bloc';
import type { ImagemEmCacheRepository } from './ImagemEmCacheRepository';

type FotoUsuarioEvent = { readonly caso: 'CarregarFotoEvent' };

/** In all states but the one with the photo, the avatar shows the initials. */
type AvatarIniciais =
  | { readonly caso: 'AvatarInicial' | 'AvatarCarregando' | 'AvatarErro' }
  | { readonly caso: 'AvatarComFoto'; readonly foto: Uint8Array };

/** Loads one person's photo. */
export class FotoUsuarioCubit extends Bloc<FotoUsuarioEvent, AvatarIniciais> {
  constructor(
    private readonly url: string,
    private readonly imagens: ImagemEmCacheRepository,
  ) {
    const foto = imagens.fotoPronta(url);
    super(foto ? { caso: 'AvatarComFoto', foto } : { caso: 'AvatarInicial' });
    this.tratar({
      CarregarFotoEvent: this.carregarFoto,
    });
  }

  private async carregarFoto(_: FotoUsuarioEvent, { emitir }: Execucao<AvatarIniciais>) {
    if (this.state.caso === 'AvatarComFoto') return;
    emitir({ caso: 'AvatarCarregando' });
    try {
      emitir({ caso: 'AvatarComFoto', foto: await this.imagens.consultarFoto(this.url) });
    } catch {
      // Not reported: offline, every photo fails that wasn't stored before.
      emitir({ caso: 'AvatarErro' });
    }
  }
}
