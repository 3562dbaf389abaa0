import { Bloc, type Execucao } from '#/base/Bloc';
import type { ImagemEmCacheRepository } from './ImagemEmCacheRepository';

type QuelvarImagemEvent = { readonly tipo: 'CarregarImagemEvent' };

interface ImagemState {
  readonly tipo:
    | 'ImagemInicial'
    | 'ImagemCarregando'
    | 'ImagemDoCache'
    | 'ImagemAtualizando'
    | 'ImagemAtualizada'
    | 'ImagemErro';
  readonly imagem?: Uint8Array | undefined;
}

/** Shows what is kept of a picture at once, and then what the network has. */
export class QuelvarImagemCubit extends Bloc<QuelvarImagemEvent, ImagemState> {
  constructor(
    private readonly url: string,
    private readonly imagens: ImagemEmCacheRepository,
  ) {
    super({ tipo: 'ImagemInicial' });
    this.on('CarregarImagemEvent', this.carregarImagem);
  }

  private async carregarImagem(_: QuelvarImagemEvent, { emitir }: Execucao<ImagemState>) {
    const lerCache = async () => (await this.imagens.consultarImagem(this.url))?.imagem;
    try {
      emitir({ tipo: 'ImagemCarregando' });
      emitir({ tipo: 'ImagemDoCache', imagem: await lerCache() });
      emitir({ ...this.state, tipo: 'ImagemAtualizando' });
      await this.imagens.baixarImagem(this.url);
      emitir({ tipo: 'ImagemAtualizada', imagem: await lerCache() });
    } catch {
      // Nothing to report: offline this happens to every picture.
      emitir({ ...this.state, tipo: 'ImagemErro' });
    }
  }
}
