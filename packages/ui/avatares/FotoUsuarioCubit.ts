import { Bloc, type Execucao } from '#/base/Bloc';
import type { ImagemEmCacheRepository } from './ImagemEmCacheRepository';

type FotoUsuarioEvent = { readonly caso: 'CarregarFotoEvent' };

/** All but one show the initials. */
type AvatarIniciais =
  | { readonly caso: 'AvatarInicial' | 'AvatarCarregando' | 'AvatarErro' }
  | { readonly caso: 'AvatarComFoto'; readonly foto: Uint8Array };

/** Brings one person's photo. */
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
      // Nothing to report: offline this happens to every photo that was never seen.
      emitir({ caso: 'AvatarErro' });
    }
  }
}
