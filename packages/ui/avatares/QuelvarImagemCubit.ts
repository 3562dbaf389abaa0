/*
 * Loads one picture in two steps, from the device and then from the network, and keeps the picture
 * in its state while the case changes.
 */
import { Bloc, type Execucao } from '#/base/Bloc';
import type { ImagemEmCacheRepository } from './ImagemEmCacheRepository';

type QuelvarImagemEvent = { readonly caso: 'CarregarImagemEvent' };

interface ImagemState {
  readonly caso:
    | 'ImagemInicial'
    | 'ImagemCarregando'
    | 'ImagemDoCache'
    | 'ImagemAtualizando'
    | 'ImagemAtualizada'
    | 'ImagemErro';
  readonly imagem?: Uint8Array | undefined;
}

/** Shows the stored picture at once, and then the one that the network has. */
export class QuelvarImagemCubit extends Bloc<QuelvarImagemEvent, ImagemState> {
  constructor(
    private readonly url: string,
    private readonly imagens: ImagemEmCacheRepository,
  ) {
    super({ caso: 'ImagemInicial' });
    this.tratar({
      CarregarImagemEvent: this.carregarImagem,
    });
  }

  private async carregarImagem(_: QuelvarImagemEvent, { emitir }: Execucao<ImagemState>) {
    try {
      emitir({ caso: 'ImagemCarregando' });
      // A failed read gives undefined here rather than an error, so the network is still asked.
      emitir({ caso: 'ImagemDoCache', imagem: await this.imagens.consultarImagem(this.url) });
      emitir({ ...this.state, caso: 'ImagemAtualizando' });
      // Without a picture from either source this still ends in ImagemAtualizada, which
      // ImagemDeBytes treats as a failure.
      emitir({ caso: 'ImagemAtualizada', imagem: await this.imagens.baixarImagem(this.url) });
    } catch {
      // Not reported: offline this happens to every picture.
      emitir({ ...this.state, caso: 'ImagemErro' });
    }
  }
}
