import { Bloc, type Execucao } from '#/base/Bloc';
import type { FotoUsuarioRepository } from './FotoUsuarioRepository';

type FotoUsuarioEvent = { readonly tipo: 'CarregarFotoEvent' };

/** All but one show the initials. */
type AvatarIniciais =
  | { readonly tipo: 'AvatarInicial' | 'AvatarCarregando' | 'AvatarErro' }
  | { readonly tipo: 'AvatarComFoto'; readonly foto: Uint8Array };

/** Brings one person's photo. */
export class FotoUsuarioCubit extends Bloc<FotoUsuarioEvent, AvatarIniciais> {
  constructor(
    private readonly url: string,
    private readonly fotos: FotoUsuarioRepository,
  ) {
    const foto = fotos.fotoPronta(url);
    super(foto ? { tipo: 'AvatarComFoto', foto } : { tipo: 'AvatarInicial' });
    this.on('CarregarFotoEvent', this.carregarFoto);
  }

  private async carregarFoto(_: FotoUsuarioEvent, { emitir }: Execucao<AvatarIniciais>) {
    if (this.state.tipo === 'AvatarComFoto') return;
    emitir({ tipo: 'AvatarCarregando' });
    try {
      emitir({ tipo: 'AvatarComFoto', foto: await this.fotos.consultarFoto(this.url) });
    } catch {
      // Nothing to report: offline this happens to every photo that was never seen.
      emitir({ tipo: 'AvatarErro' });
    }
  }
}
